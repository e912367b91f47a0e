/*
 * Builds one chain of 10,000 fades between a start and a pause, then gives the median of 100
 * samples. A sample clears the logs, runs a frame and plays the same graph again from its start,
 * replacing whatever the sequencer still held.
 */
using Mirevo.Core;
using Mirevo.Core.Launching;
using Mirevo.Engine;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;
using Mirevo.Launch;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;

namespace Mirevo.Benchmarks;

/// <summary>Playing a graph of 10,000 steps that all decide at once.</summary>
public sealed class Graph10000 : Benchmark
{
    public override string Name => "graph-10000";

    public override double Measure()
    {
        string folder = Directory.CreateTempSubdirectory("mirevo-bench-").FullName;
        var time = new ManualTime();
        using var world = new World(time);
        Log.Sink = static _ => { };
        ApplicationCore.AddTo(world, ApplicationFolders.Below(folder), new LaunchContext { Arguments = [] });
        var sequencer = new SceneObject("Sequencer").Add<StepSequencer>();
        var graph = MakeGraph();
        double median = Median.Of(100, () =>
        {
            // Without this, whatever earlier samples logged would pile up and could slow the later
            // ones.
            MVLogger.ClearAllLogs();
            time.Advance(1 / 60.0);
            world.RunFrame();
            sequencer.ClearStackAndPlay(graph, "");
        });
        Directory.Delete(folder, recursive: true);
        return median;
    }

    private static MVNodeGraph MakeGraph()
    {
        var graph = new MVNodeGraph("Long");
        MVNode before = graph.Add("start", new StartNode());
        for (int i = 0; i < 10_000; i++)
        {
            // Without waiting for its end, a fade leaves at once.
            var step = graph.Add($"step {i}", new FadeNode());
            graph.Connect(before, "exit", step);
            // The new step becomes the tail: "step 0" follows "start", "step 1" follows "step 0",
            // and so on to "step 9999".
            before = step;
        }
        graph.Connect(before, "exit", graph.Add("end", new PauseNode()));
        return graph;
    }
}
