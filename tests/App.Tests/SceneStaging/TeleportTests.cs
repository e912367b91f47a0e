/*
 * Checks that a teleport covers the view while the learner is moved, with the camera effect or,
 * for photosensitive learners, with the screen fade, and uncovers it afterwards.
 */
using Mirevo.SceneStaging.Rig;
using Mirevo.SceneStaging.Steps;
using Mirevo.SceneStaging.Swap;

namespace Mirevo.App.Tests.SceneStaging;

public sealed class TeleportTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Theory]
    [InlineData(false, 1, 0)]
    [InlineData(true, 0, 1)]
    public void TheWorldHidesBehindLightOrInTheDark(bool photosensitive, float light, float dark)
    {
        Keys.Photosensitivity.Set(photosensitive, Layer.Volatile);
        var rig = new SceneObject("Learner").Add<PlayerRigManager>().ActiveRig!;
        var effect = rig.Object.FindInChildren<MirevoingCameraFX>()!;
        // The fade is reached through a static property, so it starts from a known 0.
        ScreenFade.Active!.Amount = 0;
        var teleport = new SceneObject("Teleport").Add<TeleportTransitionFX>();

        // The routine gets 1.6 seconds: at 1.55 it must still run, at 1.65 it must be done.
        var change = teleport.StartRoutine(teleport.TransitionFXUp(1.6f));
        _app.Run(1.55);
        Assert.False(change.IsDone);
        _app.Run(0.1);
        Assert.Equal((true, light, dark), (change.IsDone, effect.Amount, ScreenFade.Active.Amount));

        teleport.StartRoutine(teleport.TransitionFXDown(1.6f));
        _app.Run(1.6);
        Assert.Equal((0, 0), (effect.Amount, ScreenFade.Active.Amount));
    }
}
