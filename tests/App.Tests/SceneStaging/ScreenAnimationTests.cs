/*
 * Tests animations and text changes that are addressed by name on a popup's screen. Parts are
 * added first, then the master starts those with a matching ID, and time is run in steps to check
 * each part against its own delay and duration.
 */
using Mirevo.App.Tests.UI;
using Mirevo.SceneStaging.Screens;

namespace Mirevo.App.Tests.SceneStaging;

public sealed class ScreenAnimationTests : IDisposable
{
    private readonly PopupApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void PartsMoveByNameEachAfterItsDelay()
    {
        var moving = AddPart(new()
        {
            ID = "go",
            AnimationType = TVAnimator.AnimationType.Move,
            StartPos = new(0, 10),
            EndPos = new(0, 50),
            Delay = 1,
        });
        var fading = AddPart(new() { ID = "go", AnimationType = TVAnimator.AnimationType.Fade, Duration = 0.5f });
        var other = AddPart(new() { ID = "stop", AnimationType = TVAnimator.AnimationType.Scale });
        // The moving part takes its start position at once, although its delay holds the movement
        // back for a second.
        _app.Screen.Object.Add<TVAnimationMaster>().StartAnimation("go");
        Assert.Equal(new Vector2(0, 10), moving.Box.Position);

        // After 0.8 seconds the fade of 0.5 is complete while the other part still waits. At 2.1
        // seconds the move is over too, and the part with the ID "stop" has kept its scale.
        _app.App.Run(0.8);
        Assert.Equal((new Vector2(0, 10), 1f), (moving.Box.Position, fading.Object.Get<Group>().Opacity));
        _app.App.Run(1.3);
        Assert.Equal(new Vector2(0, 50), moving.Box.Position);
        Assert.Equal(Vector3.One, other.Transform.LocalScale);
    }

    [Fact]
    public void TextsOnScreensChangeByName()
    {
        var texts = (Text[])[_app.Screen.AddText("0"), _app.Screen.AddText("0")];
        foreach (var text in texts)
            text.Object.Add<TVAnimator>();
        // The name of the object decides which text changes, so the first text, whose object is
        // not renamed, keeps its "0".
        texts[1].Object.Name = "score";
        TVAnimator.ChangeText("score", "7");
        Assert.Equal(["0", "7"], texts.Select(static text => text.Value));
    }

    private TVAnimator AddPart(TVAnimator.AnimationClass step) =>
        _app.Screen.AddChild<Box>().Object.Add(new TVAnimator { AnimationData = [step] });
}
