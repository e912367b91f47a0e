using Mirevo.Engine;

namespace Mirevo.StepGraph;

/// <summary>Steps and how they lead to each other. <see cref="StepSequencer"/> plays it.</summary>
public sealed class MVNodeGraph(string name)
{
    private readonly List<MVNode> _nodes = [];

    public string Name => name;

    public IReadOnlyList<MVNode> Nodes => _nodes;

    /// <summary>Menus offer to skip the rest of it.</summary>
    public bool AllowToSkipGraph { get; init; }

    /// <summary>Where it starts instead of at its start node, such as a chosen checkpoint.</summary>
    public StepNode? EntryPoint { get; set; }

    /// <summary>The step entered last. It stays when the graph is over, so that the graph can go on behind it.</summary>
    public StepNode? Current { get; internal set; }

    /// <summary>The stay at the node that the graph has reached.</summary>
    internal StepVisit? Visit { get; private set; }

    /// <summary>Plays the graph, or did so last.</summary>
    internal StepSequencer? Sequencer { get; set; }

    public T Add<T>(string nodeName, T node) where T : MVNode
    {
        node.Attach(this, nodeName);
        _nodes.Add(node);
        return node;
    }

    public void Connect(MVNode from, string output, MVNode to, string input = "enter")
    {
        from.AddLink(output, to, input);
        to.AddLink(input, from, output);
    }

    /// <summary>The step behind the first start node with this id.</summary>
    public StepNode? FindEntryPoint(string startNodeID) =>
        _nodes.OfType<StartNode>().FirstOrDefault(node => node.ID == startNodeID)?.ExitNode;

    /// <summary>Starts at the entry point, or behind the start node without an id.</summary>
    internal void Play()
    {
        if ((EntryPoint ?? FindEntryPoint("")) is { } entry)
            Enter(entry);
        else
            Log.Error("Steps", $"Playing without a current stepnode: graph \"{name}\" has no start");
    }

    /// <summary>Leaves the current step through "exit"; a graph that has none starts.</summary>
    internal void Continue()
    {
        if (Current is null)
        {
            Play();
            return;
        }
        Begin(Current);
        Current.OnExit("exit");
    }

    internal void Enter(StepNode node, string port = "enter")
    {
        node.InputPortName = port;
        Sequencer!.Enter(Begin(node));
    }

    private StepVisit Begin(StepNode node)
    {
        Visit?.End();
        return Visit = new StepVisit(node);
    }
}
