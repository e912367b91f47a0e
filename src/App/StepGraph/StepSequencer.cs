using Mirevo.StepGraph.Nodes;

namespace Mirevo.StepGraph;

/// <summary>
/// Plays the step graphs. They lie on a stack: the launch graph at the bottom, a unit's graph on it, graphs inside
/// graphs on top. Steps put their objects below this one's.
/// </summary>
public sealed class StepSequencer : Singleton<StepSequencer>
{
    private readonly Stack<Level> _levels = new();
    private EntryChain? _entries;

    /// <summary>The stack changed; a unit may have begun or ended.</summary>
    public event Action? OnGraphCountChange;

    /// <summary>The graph on top.</summary>
    public MVNodeGraph? CurrentGraph => _levels.TryPeek(out var level) ? level.Graph : null;

    /// <summary>The graph on top, or the one that follows a graph that was popped: such a graph is not on the stack.</summary>
    public MVNodeGraph? PlayingGraph { get; private set; }

    public StepNode? CurrentStep => PlayingGraph?.Current;

    /// <summary>A unit is playing, or whatever else covers the launch graph.</summary>
    public bool InsideContent => _levels.Count > 1 || (_levels.Count == 1 && PlayingGraph != CurrentGraph);

    public void ClearStackAndPlay(MVNodeGraph graph, string startNodeID)
    {
        MVLogger.Log($"Starting to play the graph {graph.Name}", LogClassification.Step);
        _levels.Clear();
        SwitchTo(null);
        PushStackAndPlay(graph, graph.FindEntryPoint(startNodeID));
    }

    public void PushStackAndPlay(MVNodeGraph graph, StepNode? startNode = null)
    {
        _levels.Push(new Level(graph, PlayingGraph));
        SwitchTo(graph);
        if (startNode is not null)
            graph.Enter(startNode);
        else
            graph.Play();
        OnGraphCountChange?.Invoke();
    }

    /// <summary>Ends the graph that plays and goes on with the given one, or with the one that waits for it.</summary>
    public void PopStackAndPlay(MVNodeGraph? graph = null)
    {
        var waiting = CurrentGraph;
        if (PlayingGraph == waiting && _levels.TryPop(out var level))
            waiting = level.Caller;
        SwitchTo(graph ?? waiting);
        PlayingGraph?.Continue();
        OnGraphCountChange?.Invoke();
    }

    /// <summary>Ends all graphs but the launch graph, and goes on with it or puts another one on top.</summary>
    public void PopToTopOfStackAndPlay(MVNodeGraph? graph = null, StepNode? entryNode = null)
    {
        while (_levels.Count > 1)
            _levels.Pop();
        SwitchTo(CurrentGraph);
        if (graph is not null)
            PushStackAndPlay(graph, entryNode);
        else
            PlayingGraph?.Continue();
        OnGraphCountChange?.Invoke();
    }

    /// <summary>
    /// Destroys what the step shows, which then keeps no menu closed any longer, and what steps before it left there. Its
    /// node is not left.
    /// </summary>
    public void AbortCurrentSequence()
    {
        Scenegraph.DestroyImmediateChildren(Object);
        if (World.Scenes.FindObject(ControllerSpawnerNode.Controllers) is { } controllers)
            Scenegraph.DestroyImmediateChildren(controllers);
        (AppSettings.SoftPauseAllowed, AppSettings.HardPauseAllowed) = (true, true);
    }

    /// <summary>Starts the playing graph again.</summary>
    public void ReloadCurrentSequence()
    {
        AbortCurrentSequence();
        PlayingGraph?.Play();
        OnGraphCountChange?.Invoke();
    }

    public void HideUI() => Transform.LocalScale = Vector3.Zero;

    public void ShowUI() => Transform.LocalScale = Vector3.One;

    internal void Enter(StepVisit visit) => _entries!.Enter(visit);

    protected override void OnCreate() => _entries = new EntryChain(World);

    protected override void OnStart()
    {
        var console = World.Services.Get<DeveloperConsole>();
        console.Register("HIDEUI", "Hide the UI for screenshots", HideUI);
        console.Register("SHOWUI", "Show the UI", ShowUI);
    }

    protected override void OnDestroy()
    {
        SwitchTo(null);
        base.OnDestroy();
    }

    private void SwitchTo(MVNodeGraph? graph)
    {
        PlayingGraph?.Visit?.End();
        PlayingGraph = graph;
        if (graph is not null)
            graph.Sequencer = this;
    }

    /// <param name="Caller">What played when the graph was put on the stack, and goes on when it ends.</param>
    private sealed record Level(MVNodeGraph Graph, MVNodeGraph? Caller);
}
