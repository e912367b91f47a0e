using Mirevo.Core.Errors;
using Mirevo.Sessions.Steps;
using Mirevo.StepGraph;

namespace Mirevo.App.Tests.StepGraph;

/// <summary>A sequencer with a launch graph whose only step waits, for tests that put a graph on top.</summary>
public sealed class StepApp : IDisposable
{
    public StepApp()
    {
        var managers = new SceneObject("Managers");
        managers.Add<ErrorHandlingManager>();
        managers.Add<ScenarioManager>();
        Sequencer = managers.Add<StepSequencer>();
        App.RunFrame();
        Menu = Sample.Graph("launch", new WaitingStep(), new WaitingStep());
        Sequencer.ClearStackAndPlay(Menu, "");
    }

    public TestApp App { get; } = new();

    public StepSequencer Sequencer { get; }

    public MVNodeGraph Menu { get; }

    public string? CurrentStep => Sequencer.CurrentStep?.Name;

    public void Dispose() => App.Dispose();
}

/// <summary>Graphs made in code.</summary>
public static class Sample
{
    /// <summary>Steps "1", "2", ... that lead to each other through "exit"; an end node comes last.</summary>
    public static MVNodeGraph Graph(string name, params StepNode[] steps)
    {
        var graph = new MVNodeGraph(name);
        MVNode before = graph.Add("start", new StartNode());
        for (int i = 0; i < steps.Length; i++)
        {
            graph.Connect(before, "exit", graph.Add($"{name} {i + 1}", steps[i]));
            before = steps[i];
        }
        if (before is not EndNode)
            graph.Connect(before, "exit", graph.Add("end", new EndNode()));
        return graph;
    }
}

/// <summary>Stays until the test leaves it.</summary>
public sealed class WaitingStep : StepNode;

/// <summary>Leaves at once.</summary>
public sealed class DecidingStep : StepNode
{
    public int Entries { get; private set; }

    public override void OnEnter()
    {
        base.OnEnter();
        Entries++;
        OnExit("exit");
    }
}
