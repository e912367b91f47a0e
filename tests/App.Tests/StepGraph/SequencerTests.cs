/*
 * Checks how StepSequencer moves through graphs: nested, chained, left early, started again, faded
 * and broken ones. StepApp has a launch graph waiting at "launch 1"; a test pushes a unit on top,
 * and when the unit ends, the launch graph goes on at "launch 2". That name is the usual sign that
 * a unit was left properly. Steps are named after their graph and their place in it, so "unit 2"
 * is the second step of "unit".
 */
using Mirevo.Sessions.Steps;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;

namespace Mirevo.App.Tests.StepGraph;

public sealed class SequencerTests : IDisposable
{
    private readonly StepApp _app = new();

    private StepSequencer Sequencer => _app.Sequencer;

    public void Dispose() => _app.Dispose();

    [Fact]
    public void ASubGraphReturnsToTheOuterGraph()
    {
        var inner = Sample.Graph("inner", new WaitingStep());
        // The unit's first step is the inner graph, so "inner 1" is current at once. Its end leads
        // back to the unit's second step, and the unit's end to the launch graph.
        Sequencer.PushStackAndPlay(Sample.Graph("unit", new SubGraphNode { SubGraph = new(inner) }, new WaitingStep()));
        Assert.Equal("inner 1", _app.CurrentStep);

        Sequencer.CurrentStep!.OnExit("exit");
        Assert.Equal("unit 2", _app.CurrentStep);

        Sequencer.CurrentStep!.OnExit("exit");
        Assert.Equal("launch 2", _app.CurrentStep);
        Assert.False(Sequencer.InsideContent);
    }

    [Fact]
    public void AChainedGraphPlaysBesideTheStackAndThenTheOneOnTopGoesOn()
    {
        var inner = Sample.Graph("inner", new WaitingStep());
        var next = Sample.Graph("next", new WaitingStep(), new SubGraphNode { SubGraph = new(inner) }, new WaitingStep());
        // When the unit ends, it leaves the stack before the next graph plays, so the current
        // graph is "launch" although the steps come from "next". InsideContent has to stay true
        // until the chain is over. A graph nested in the chain does go on the stack and returns to
        // "next 3".
        Sequencer.PushStackAndPlay(Sample.Graph("unit", new WaitingStep(), new EndNode { NextGraph = new(next) }));

        var steps = new List<string?>();
        for (int i = 0; i < 4; i++)
        {
            Sequencer.CurrentStep!.OnExit("exit");
            steps.Add($"{_app.CurrentStep} on {Sequencer.CurrentGraph!.Name}, {(Sequencer.InsideContent ? "in" : "out of")} a unit");
        }
        Assert.Equal(
            ["next 1 on launch, in a unit", "inner 1 on inner, in a unit", "next 3 on launch, in a unit", "launch 2 on launch, out of a unit"], steps);
    }

    [Fact]
    public void AChainedGraphStartsAnewEachTime()
    {
        var next = Sample.Graph("next", new WaitingStep(), new WaitingStep());
        var unit = Sample.Graph("unit", new EndNode { NextGraph = new(next) });
        // The unit consists of an end alone, so its next graph begins immediately. Played again,
        // it must not resume at "next 2", where it was left.
        Sequencer.PushStackAndPlay(unit);
        Sequencer.CurrentStep!.OnExit("exit");
        Assert.Equal("next 2", _app.CurrentStep);

        Sequencer.PopToTopOfStackAndPlay(unit);
        Assert.Equal("next 1", _app.CurrentStep);
    }

    [Fact]
    public void AnEndThatFadesOutDoesNotEndTheGraphThatCameInBetween()
    {
        var unit = Sample.Graph("unit", new WaitingStep(), new EndNode { FadeOut = true });
        Sequencer.PushStackAndPlay(unit);
        Sequencer.CurrentStep!.OnExit("exit");
        // The end is still fading when the unit is started again. Its fade would be over within
        // the following second, and must not end the new run.
        _app.App.Run(0.2);

        Sequencer.PopToTopOfStackAndPlay(unit);
        _app.App.Run(1);
        Assert.Equal("unit 1", _app.CurrentStep);

        Sequencer.CurrentStep!.OnExit("exit");
        _app.App.Run(0.6);
        Assert.Equal("launch 2", _app.CurrentStep);
    }

    [Fact]
    public void LeavingAUnitDuringAPauseStartsNothingAfterwards()
    {
        var late = new DecidingStep();
        Sequencer.PushStackAndPlay(Sample.Graph("unit", new PauseNode { Duration = 1 }, late));
        // Leaves the pause halfway. Two more seconds go well beyond its end, and the step behind
        // it must not have been entered.
        _app.App.Run(0.5);

        Sequencer.AbortCurrentSequence();
        Sequencer.PopToTopOfStackAndPlay();
        _app.App.Run(2);
        Assert.Equal("launch 2", _app.CurrentStep);
        Assert.Equal(0, late.Entries);
    }

    [Fact]
    public void AStepThatWasStartedAgainLastsItsWholeTime()
    {
        Sequencer.PushStackAndPlay(
            Sample.Graph("unit", new FadeNode { Duration = 1, WaitForFade = true }, new WaitingStep()));
        // The step restarts after 0.7 of its 1 second. At 1.4 seconds in all the first run would
        // be over, but the second has had only 0.7; another 0.4 brings it to 1.1 and so to the
        // next step.
        _app.App.Run(0.7);

        Sequencer.ReloadCurrentSequence();
        _app.App.Run(0.7);
        Assert.Equal("unit 1", _app.CurrentStep);
        _app.App.Run(0.4);
        Assert.Equal("unit 2", _app.CurrentStep);
    }

    [Fact]
    public void StepsBehindAFadeBeginInTheDarkHoweverLongAPauseHoldsIt()
    {
        var fade = new SceneObject("View").Add(new ScreenFade { FadeOnStart = false });
        var unit = Sample.Graph(
            "unit", new FadeNode { FadeMode = FadeNode.Mode.FadeOut, WaitForFade = true }, new EndNode { FadeOut = true });
        Sequencer.PushStackAndPlay(unit);
        HoldAt("unit 1");
        Assert.Equal(1, fade.Amount, tolerance: 0.001f);

        // Made clear again, so that the darkness checked below can come only from the end's own
        // fade.
        fade.Amount = 0;
        HoldAt("unit 1"); // An end does not become the current step.
        Assert.Equal("launch 2", _app.CurrentStep);
        Assert.Equal(1, fade.Amount, tolerance: 0.001f);

        // Stops scaled time 0.3 seconds into a fade, lets ten seconds pass and expects no
        // progress, then gives the fade its last 0.22 seconds. A fade that ran on unscaled time
        // would move on during the pause.
        void HoldAt(string step)
        {
            _app.App.Run(0.3);
            _app.App.World.Clock.TimeScale = 0;
            _app.App.Run(10);
            Assert.Equal(step, _app.CurrentStep);
            _app.App.World.Clock.TimeScale = 1;
            _app.App.Run(0.22);
        }
    }

    [Fact]
    public void ThousandsOfDecisionsPassInOneFrame()
    {
        // Each of these steps leaves from within its own OnEnter. If the sequencer entered the
        // next step inside that call, 50,000 nested calls would exhaust the stack, so it has to
        // work through them in a loop.
        var steps = Enumerable.Range(0, 50_000).Select(static _ => new DecidingStep()).ToArray();
        Sequencer.PushStackAndPlay(Sample.Graph("unit", [.. steps, new WaitingStep()]));
        Assert.Equal("unit 50001", _app.CurrentStep);
        Assert.All(steps, static step => Assert.Equal(1, step.Entries));
    }

    [Fact]
    public void ACircleOfDecisionsStopsWithAnError()
    {
        var graph = new MVNodeGraph("unit");
        var step = graph.Add("step", new DecidingStep());
        graph.Connect(graph.Add("start", new StartNode()), "exit", step);
        // The step leads to itself and never waits. Without a limit, the push below would not
        // return.
        graph.Connect(step, "exit", step);

        Sequencer.PushStackAndPlay(graph);
        Assert.Contains("E022", Assert.Single(_app.App.Errors).Message);
    }

    /// <summary>
    /// In turn: an exit without a link, a step without a template, a sub-graph step without a
    /// graph, and an exception from OnEnter.
    /// </summary>
    [Theory]
    [InlineData(typeof(DecidingStep), "Node step in graph unit port exit isn't connected.")]
    [InlineData(typeof(GenericStepNode), "Node step in graph unit has no template.")]
    [InlineData(typeof(SubGraphNode), "Node step in graph unit has no graph to play.")]
    [InlineData(typeof(FailingStep), "Node step in graph unit failed")]
    public void AStepThatCannotGoOnOffersToLeaveTheUnit(Type kind, string problem)
    {
        _app.App.World.StopsOnErrors = false; // As in the released application.
        var graph = new MVNodeGraph("unit");
        // Created by reflection, so each kind in the rows needs a constructor without parameters.
        var step = graph.Add("step", (StepNode)Activator.CreateInstance(kind)!);
        graph.Connect(graph.Add("start", new StartNode()), "exit", step);
        Sequencer.PushStackAndPlay(graph);
        // The broken step stays current until the learner answers the error; the first button then
        // leaves the unit.
        Assert.Equal("step", _app.CurrentStep);
        Assert.Contains(_app.App.Lines, line => line.Text.StartsWith(problem));

        Assert.Single(_app.App.Errors).Pressed(0);
        Assert.Equal("launch 2", _app.CurrentStep);
    }

    private sealed class FailingStep : StepNode
    {
        public override void OnEnter()
        {
            base.OnEnter();
            throw new InvalidOperationException("Invalid evaluation");
        }
    }
}
