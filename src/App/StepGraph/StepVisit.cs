using Mirevo.Engine;

namespace Mirevo.StepGraph;

/// <summary>
/// One stay at a node, from its entry until its graph goes on, ends or starts again. What its sequence, a service or a
/// timer reports after that is dropped.
/// </summary>
public sealed class StepVisit(StepNode node) : IStepManager
{
    private readonly CancellationTokenSource _end = new();

    public StepNode Node => node;

    public CancellationToken Token => _end.Token;

    /// <summary>Graphs that wait below the playing one go on by themselves when it has ended.</summary>
    public bool IsOver => _end.IsCancellationRequested;

    /// <summary>
    /// Runs work that takes time and belongs to the step: it passes <see cref="Token"/> on to what it waits for, and leaves
    /// by <see cref="OnExit"/>. If it fails, the learner is told and may leave the unit.
    /// </summary>
    public async void Run(Func<StepVisit, Task> work)
    {
        try
        {
            await work(this);
        }
        catch (Exception error) when (IsOver)
        {
            if (error is not OperationCanceledException)
                Log.Warning("Steps", $"{node} was left, and then its work failed: {error.Message}");
        }
        catch (Exception error) when (!World.Current.StopsOnErrors)
        {
            node.Halt($"failed: {error}");
        }
    }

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

    /// <summary>Menus may open again, whatever the step has forbidden.</summary>
    internal void End()
    {
        _end.Cancel();
        (AppSettings.SoftPauseAllowed, AppSettings.HardPauseAllowed) = (true, true);
    }
}
