/*
 * Plays one step at a time in a tiny graph of its own and reports the port through which it was
 * left. The constructor launches the application and puts a waiting graph at the bottom of the
 * sequencer's stack, and Enter plays the node's graph on top of that.
 */
using Mirevo.App.Tests.StepGraph;
using Mirevo.StepGraph;

namespace Mirevo.App.Tests.Sessions;

/// <summary>Enters single steps of a unit, and tells how they are left.</summary>
public sealed class NodeApp : IDisposable
{
    /// <summary>
    /// Keyed by node, so entering the same node again reuses its graph, and whatever the node
    /// remembers carries over between entries.
    /// </summary>
    private readonly Dictionary<StepNode, MVNodeGraph> _graphs = [];

    public NodeApp()
    {
        App.Launch();
        App.RunFrame();
        StepSequencer.Instance!.ClearStackAndPlay(Sample.Graph("launch", new WaitingStep()), "");
        ScenarioManager.Instance!.CurrentSession = Session;
    }

    public TestApp App { get; } = new();

    public Session Session { get; } = new() { ScenarioID = "unit" };

    /// <summary>Something waits behind each way out.</summary>
    /// <returns>The port through which the node was left.</returns>
    public string Enter(StepNode node)
    {
        if (!_graphs.TryGetValue(node, out var graph))
            _graphs[node] = graph = MakeGraph(node);
        StepSequencer.Instance!.PopToTopOfStackAndPlay(graph);
        // The waiting steps bear the names of their ports, so the current step's name is the
        // answer. A node that has not been left yet gives "node".
        return StepSequencer.Instance.CurrentStep!.Name;
    }

    public List<string> Enter(StepNode node, int times) => [.. Enumerable.Range(0, times).Select(_ => Enter(node))];

    public void Dispose() => App.Dispose();

    private static MVNodeGraph MakeGraph(StepNode node)
    {
        var graph = new MVNodeGraph("unit");
        graph.Connect(graph.Add("start", new StartNode()), "exit", graph.Add("node", node));
        foreach (string port in node.Outputs)
            graph.Connect(node, port, graph.Add(port, new WaitingStep()));
        return graph;
    }
}
