/*
 * Plays steps that wait for a spoken phrase or for a look, and checks what ends them. Stage.Begin
 * starts a step and leaves the test to act while it waits, whereas the tests that measure time use
 * Play and read the world clock before and after it.
 */
using Mirevo.Activities.Waiting;
using Mirevo.App.Tests.SceneStaging;
using Mirevo.SceneStaging.Gaze;
using Mirevo.StepGraph;

namespace Mirevo.App.Tests.Activities;

public sealed class WaitingTests : IDisposable
{
    private readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// One word of the phrase is enough, in any case of letters and beside any punctuation. A
    /// phrase without words matches nothing, and the double space and the lone "!" must not become
    /// words that match everything.
    /// </summary>
    [Theory]
    [InlineData("Good morning, everybody.", "hello morning", true)]
    [InlineData("GUTEN TAG!", "guten tag", true)]
    [InlineData("I don't know", "hello morning", false)]
    [InlineData("anything", "", false)]
    [InlineData("anything", "Bonjour  à tous !", false)]
    public void AWordCountsWhereverItStands(string said, string phrase, bool matches) =>
        Assert.Equal(matches, WaitForSaidPhraseSequence.Matches(said, WaitForSaidPhraseSequence.WordsOf(phrase)));

    [Fact]
    public void WhoCannotBeHeardIsAskedForFiveSeconds()
    {
        Keys.VoiceAlternativeInput.Set(true);
        double start = _stage.App.World.Clock.Time;
        _stage.Play(new WaitForSaidPhraseNode { ID = "greet" });
        // The five seconds of waiting, with up to 2.5 for what comes around them.
        Assert.InRange(_stage.App.World.Clock.Time - start, 5, 7.5);
    }

    [Fact]
    public void WhoSaysSomethingElseHearsThatItWasNotUnderstood()
    {
        Stage.Begin(new WaitForSaidPhraseNode { ID = "greet" });
        _stage.App.RunUntil(() => _stage.App.World.Scenes.Find<WaitForSaidPhraseSequence>() is { DialogUI.Visible: true });
        // Called directly in place of speech recognition, once the step shows its dialog.
        _stage.App.World.Scenes.Find<WaitForSaidPhraseSequence>()!.OnPhraseProcessed("Is it raining?");
        _stage.App.WaitFor(Localisation.GetText("NOT_RECOGNISED"));
    }

    [Fact]
    public void ALookAtWalterIsEnoughAndOneAtGraceIsNot()
    {
        _stage.Play(Stage.Meeting("Grace", "Walter"));
        // Sixty seconds are far more than the frames of a look take, so the step can end here
        // through the gaze alone.
        var step = new WaitForGazeNode { GazeTargetID = "Walter", ExitAfter = 60 };
        LookAt("Grace");
        Stage.Begin(step);
        LookAt("Grace");
        Assert.Same(step, StepSequencer.Instance!.CurrentStep);
        LookAt("Walter");
        Assert.NotSame(step, StepSequencer.Instance!.CurrentStep);
    }

    [Fact]
    public void WhoNeverLooksGoesOnAfterAWhile()
    {
        _stage.Play(Stage.Meeting("Walter"));
        double start = _stage.App.World.Clock.Time;
        _stage.Play(new WaitForGazeNode { GazeTargetID = "Nobody", ExitAfter = 4 });
        Assert.InRange(_stage.App.World.Clock.Time - start, 4, 4.5);
    }

    private void LookAt(string name)
    {
        // The camera controller is switched off so that it does not turn the eyes elsewhere, and
        // the look is renewed in each frame. First throws if no target has that name.
        var eyes = Stage.Rig.EyeTransform;
        Stage.Rig.CameraController!.Enabled = false;
        for (int i = 0; i < 30; i++)
        {
            eyes.LookAt(MVGazeTarget.GazeTargets.First(target => target.FullPath.StartsWith($"{name}_")).Position);
            _stage.App.RunFrame();
        }
    }
}
