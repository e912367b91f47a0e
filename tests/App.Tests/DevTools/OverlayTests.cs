/*
 * Checks when the skip button is shown over a playing step and what pressing it does. A graph of
 * two waiting steps is played, with the button placed below the sequencer.
 */
using Mirevo.App.Tests.Dialogs;
using Mirevo.App.Tests.StepGraph;
using Mirevo.DevTools.Overlays;

namespace Mirevo.App.Tests.DevTools;

public sealed class OverlayTests : IDisposable
{
    private readonly DialogApp _app = new();

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// The step must have a way to skip, and either learners or a developer must be allowed to use
    /// it. Without that way both permissions together are not enough.
    /// </summary>
    [Theory]
    [InlineData(true, true, false, true)]
    [InlineData(true, false, true, true)]
    [InlineData(true, false, false, false)]
    [InlineData(false, true, true, false)]
    public void StepsThatCanBeSkippedHaveAButtonForIt(bool canBeSkipped, bool isForLearners, bool isDeveloper, bool isShown)
    {
        Keys.DeveloperMode.Set(isDeveloper);
        var graph = Sample.Graph("test", new WaitingStep(), new WaitingStep());
        // A connection named "skip" is what makes the first step skippable.
        if (canBeSkipped)
            graph.Connect(graph.Nodes.First(static node => node.Name == "test 1"), "skip", graph.Nodes.First(static node => node.Name == "test 2"));
        _app.Sequencer.ClearStackAndPlay(graph, "");
        new SceneObject("Skip", _app.Sequencer.Object).Add<Box>().Fill().Object.Add(new SkipButton { EnabledOutsideEditor = isForLearners });
        _app.App.RunFrame();
        Assert.Equal(isShown, _app.App.FindButton("Skip") is not null);
        if (!isShown)
            return;
        _app.App.Press("Skip");
        // The step changes with a delay: it is still current after 0.2 seconds and has been left
        // after 0.4.
        _app.App.Run(0.2);
        Assert.Equal("test 1", _app.Sequencer.CurrentStep?.Name);
        _app.App.Run(0.2);
        Assert.Equal("test 2", _app.Sequencer.CurrentStep?.Name);
    }
}
