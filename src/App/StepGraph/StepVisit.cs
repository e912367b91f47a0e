namespace Mirevo.StepGraph;

/// <summary>
/// One stay at a node, from its entry until its graph goes on, ends or starts again. What its sequence, a service or a
/// timer reports after that is dropped.
/// </summary>
public sealed class StepVisit(StepNode node) : IStepManager
{
    public StepNode Node => node;

    /// <summary>Graphs that wait below the playing one go on by themselves when it has ended.</summary>
    public bool IsOver => node.Graph.Visit != this || node.Graph.Sequencer?.PlayingGraph != node.Graph;

    public bool Leads(string port) => node.FindLink(port)?.Other is StepNode;

    public void OnExit(string port)
    {
        if (Counts())
            node.OnExit(port);
    }

    public void OnBack()
    {
        if (Counts())
            node.OnBack();
    }

    public void OnSkip()
    {
        if (Counts())
            node.OnSkip();
    }

    /// <summary>Whether it may still change the flow; if not, the log says so.</summary>
    public bool Counts()
    {
        if (IsOver)
            node.WarnOfLateExit();
        return !IsOver;
    }
}
