/*
 * Checks that controllers put up by a ControllerSpawnerNode stay when their step is over, until a
 * destroying node, the end of the sequence or a reset removes them. Play lines steps up as "unit
 * 1", "unit 2" and so on; spawning and destroying steps pass by themselves, and a WaitingStep
 * holds the graph so that the test can count. Leave then moves on to the next waiting step. Both
 * run a frame afterwards, so that objects added or destroyed have settled before the count.
 */
using Mirevo.Dialogs.Conversations.Addons;
using Mirevo.SceneStaging.Steps;
using Mirevo.StartUp;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;

namespace Mirevo.App.Tests.StepGraph;

public sealed class ControllerSpawnerTests : IDisposable
{
    private readonly StepApp _steps = new();

    public void Dispose() => _steps.Dispose();

    [Fact]
    public void ControllersOutliveTheirStepsUntilTheyAreTakenAwayOneByOne()
    {
        // The spawner looks for an object of this name to put its controllers under, so it has to
        // exist before the graph plays.
        new SceneObject(ControllerSpawnerNode.Controllers);
        // Units 1 to 3 spawn, so unit 4 waits with three controllers. Unit 5 takes one away and
        // unit 6 waits with two. Units 7 to 9 destroy three times although only two are left; the
        // surplus one does nothing, and unit 10 waits with none.
        Play(
            Spawn(), Spawn(), Spawn(), new WaitingStep(),
            Destroy(), new WaitingStep(),
            Destroy(), Destroy(), Destroy(), new WaitingStep());
        Assert.Equal(("unit 4", 3), (_steps.CurrentStep, Count()));
        Leave();
        Assert.Equal(("unit 6", 2), (_steps.CurrentStep, Count()));
        Leave();
        Assert.Equal(("unit 10", 0), (_steps.CurrentStep, Count()));
    }

    /// <summary>What an answer has come to shows when its step is over.</summary>
    [Fact]
    public void AScoreScreenStaysUntilItIsTakenAway()
    {
        new SceneObject(ControllerSpawnerNode.Controllers);
        Play(new ControllerSpawnerNode { ControllerPrefab = new ScoreScreenTemplate() }, new WaitingStep(), new WaitingStep(), Destroy(), new WaitingStep());
        // Goes from unit 2 to unit 3, two steps after the one that made the screen, and the screen
        // must still be there.
        Leave();
        Assert.Equal(("unit 3", true), (_steps.CurrentStep, IsThere()));
        Leave();
        Assert.Equal(("unit 5", false), (_steps.CurrentStep, IsThere()));

        bool IsThere() => _steps.App.World.Scenes.FindObject("Scores") is not null;
    }

    [Fact]
    public void WhoeverLeavesOrJumpsToAnotherPartLeavesThemBehind()
    {
        new SceneObject(ControllerSpawnerNode.Controllers);
        Play(Spawn(), new WaitingStep(), Destroy());
        // The destroying step is never reached here, so the abort itself has to clear the
        // controller away.
        _steps.Sequencer.AbortCurrentSequence();
        Assert.Equal(0, Count());
    }

    [Fact]
    public void WhatAUnitHasForgottenDoesNotLieOverTheCourseBehindIt()
    {
        new SceneObject(ControllerSpawnerNode.Controllers);
        // Makes the reset node leave through "courseOverview", the only one of its exits that is
        // connected here. The unit has no destroying step, so the reset has to remove the
        // controller.
        ContentTracker.Current.OpenCourseOverview = true;
        var graph = new MVNodeGraph("launch");
        var unit = graph.Add("unit", Spawn());
        var reset = graph.Add("begin anew", new ResetNode());
        graph.Connect(graph.Add("start", new StartNode()), "exit", unit);
        graph.Connect(unit, "exit", reset);
        graph.Connect(reset, "courseOverview", graph.Add("menu", new WaitingStep()));
        _steps.Sequencer.ClearStackAndPlay(graph, "");
        _steps.App.RunFrame();
        Assert.Equal(("menu", 0), (_steps.CurrentStep, Count()));
    }

    [Fact]
    public void WithoutAHeadsetNobodyExplainsControllers()
    {
        // The tutorial passes at once without a headset, so the first step to hold is the second.
        Play(new ControllerTutorialNode(), new WaitingStep());
        Assert.Equal("unit 2", _steps.CurrentStep);
    }

    private static ControllerSpawnerNode Spawn() => new() { ControllerPrefab = new ChatTemplate() };

    private static ControllerSpawnerNode Destroy() => new() { ControlType = ControllerSpawnerNode.ControlMode.Destroy };

    private void Play(params StepNode[] steps)
    {
        _steps.Sequencer.ClearStackAndPlay(Sample.Graph("unit", steps), "");
        _steps.App.RunFrame();
    }

    private void Leave()
    {
        _steps.Sequencer.CurrentStep!.OnExit("exit");
        _steps.App.RunFrame();
    }

    private int Count() => _steps.App.World.Scenes.FindAll<Controller>().Count;

    private sealed class Chat : Controller;

    private sealed class ChatTemplate : StepTemplate
    {
        public override void Build(SceneObject root) => root.Add<Chat>();
    }
}
