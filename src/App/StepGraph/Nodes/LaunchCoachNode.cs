namespace Mirevo.StepGraph.Nodes;

/// <summary>Lets a coach step in: plays the coach's graph as one step.</summary>
public sealed class LaunchCoachNode : SubGraphNode
{
    public Lazy<MVNodeGraph>? CoachNodeSystem
    {
        get => SubGraph;
        set => SubGraph = value;
    }
}
