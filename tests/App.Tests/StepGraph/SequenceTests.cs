/*
 * Checks how a Sequence, the timed part of a step, leaves its step: finished, skipped, sent back
 * or failed. The constructor builds a graph in which "step" has a waiting step before it and a
 * different one behind each exit, so the name of the current step tells which way was taken.
 * TestTemplate keeps the sequence that it builds, and the tests steer it through the properties of
 * TestSequence.
 */
using System.Collections;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;

namespace Mirevo.App.Tests.StepGraph;

public sealed class SequenceTests : IDisposable
{
    private readonly StepApp _app = new();
    private readonly MVNodeGraph _graph = new("unit");
    private readonly TestTemplate _template = new();

    public SequenceTests()
    {
        var before = _graph.Add("before", new WaitingStep());
        var step = _graph.Add("step", new GenericStepNode { Prefab = _template });
        _graph.Connect(_graph.Add("start", new StartNode()), "exit", before);
        _graph.Connect(before, "exit", step);
        _graph.Connect(step, "exit", _graph.Add("after", new WaitingStep()));
        _graph.Connect(step, "skip", _graph.Add("skipped", new WaitingStep()));
        _app.Sequencer.PushStackAndPlay(_graph);
        // Enters "step" and builds its sequence, but no frame has run yet. Each test therefore
        // begins before the timeline does.
        before.OnExit("exit");
    }

    public void Dispose() => _app.Dispose();

    [Theory]
    [InlineData("finish", "after")]
    [InlineData("skip", "skipped")]
    [InlineData("back", "before")]
    public void TheWayOutFollowsWhatTheLearnerDid(string action, string next)
    {
        _app.App.Run(0.1);
        var shown = _template.Sequence;
        switch (action)
        {
            case "finish":
                shown.IsFinished = true;
                break;
            case "skip":
                _app.Sequencer.CurrentStep!.SendInterrupt();
                break;
            // The graph has no link for going back; the sequencer has to return to the step that
            // was played before.
            case "back":
                shown.Back();
                break;
        }
        _app.App.Run(0.1);
        Assert.Equal(next, _app.CurrentStep);
        Assert.False(shown.Exists());
    }

    [Fact]
    public void ASkipIsIgnoredOnceTheStepIsClosing()
    {
        _template.Sequence.IsFinished = true;
        // Runs just until the closing part has begun, so that the skip comes in the middle of it.
        _app.App.RunUntil(() => _template.Sequence.IsClosing);
        _template.Sequence.RequestSkip();
        _app.App.Run(0.1);
        Assert.Equal("after", _app.CurrentStep);
        // Closing has to allow both kinds of pause again, even if a skip arrives on the way.
        Assert.True(AppSettings.SoftPauseAllowed && AppSettings.HardPauseAllowed);
    }

    [Fact]
    public void AStepSkippedInItsFirstFrameNeverBegins()
    {
        // No frame has passed since the step was entered, so the skip comes before the timeline's
        // first line.
        _template.Sequence.RequestSkip();
        _app.App.Run(0.1);
        Assert.Equal("skipped", _app.CurrentStep);
        Assert.False(_template.Sequence.HasBegun);
    }

    /// <summary>
    /// The failure comes from the timeline itself, from a task that the timeline waits for, or from
    /// a task handed to Run. All three have to end in the same single error.
    /// </summary>
    [Theory]
    [InlineData("timeline")]
    [InlineData("request")]
    [InlineData("button")]
    public void AStepThatFailsOffersAWayOut(string what)
    {
        _app.App.World.StopsOnErrors = false;
        if (what == "timeline")
            _template.Sequence.Fails = true;
        else if (what == "request")
            _template.Sequence.Request = Task.FromException(new IOException());
        else
            _template.Sequence.Run(Task.FromException(new IOException()));
        _app.App.Run(0.1);
        Assert.Contains("E022", Assert.Single(_app.App.Errors).Message);
    }

    private sealed class TestTemplate : StepTemplate
    {
        public TestSequence Sequence { get; private set; } = null!;

        public override void Build(SceneObject root) => Sequence = root.Add<TestSequence>();
    }

    private sealed class TestSequence : Sequence
    {
        public bool HasBegun { get; private set; }

        public bool IsFinished { get; set; }

        public bool Fails { get; set; }

        public Task? Request { get; set; }

        public bool IsClosing { get; private set; }

        protected override IEnumerator TimelineCR()
        {
            HasBegun = true;
            // Looks at the flags once per turn: with no request it waits for the next frame, with
            // one it waits for the task, and with Fails set it throws from inside the coroutine.
            while (!IsFinished)
                yield return Fails ? throw new InvalidOperationException("The step is broken.") : Request;
        }

        protected override IEnumerator PostTimelineCR()
        {
            IsClosing = true;
            // Holds the closing open for a frame before the base class does its part, which gives
            // a test time to act during it.
            yield return null;
            yield return base.PostTimelineCR();
        }
    }
}
