/*
 * Runs the app with the VR feature on and checks when the tablet opens and closes by itself, by
 * hand and by a pause. The constructor sets the feature before launching, then runs a frame, and
 * the test moves the rig's left hand relative to the main camera to bring the tablet into view or
 * take it away.
 */
using Mirevo.Journal;
using Mirevo.Menus.Hub;
using Mirevo.SceneStaging.Rig;

namespace Mirevo.App.Tests.Menus;

public sealed class TabletTests : IDisposable
{
    private readonly TestApp _app = new();

    public TabletTests()
    {
        AppSettings.Features.VR = true;
        _app.Launch();
        _app.RunFrame();
    }

    private static PDAVR Tablet => Assert.IsType<PDAVR>(PDAManager.Instance!.CurrentPdaDevice);

    public void Dispose() => _app.Dispose();

    [Fact]
    public void TheTabletLightsUpWhenItIsLookedAtAndStaysForTwoSeconds()
    {
        var rig = PlayerRigManager.Instance!.ActiveRig;
        Hold(new Vector3(0, 0, -1));
        _app.Run(0.5);
        Assert.False(Tablet.IsOpen());

        Hold(new Vector3(0, -0.07f, 0.4f)); // Held up, and turned to the eyes.
        rig.LeftHandTarget.Transform.LocalEulerAngles = new Vector3(-48, 0, 0);
        _app.Run(0.1);
        Assert.True(Tablet.IsOpen());
        Hold(new Vector3(0, 0, -1));
        // Still open 1.7 seconds after looking away and closed at 2.2, which brackets the two
        // seconds.
        _app.Run(1.7);
        Assert.True(Tablet.IsOpen());
        _app.Run(0.5);
        Assert.False(Tablet.IsOpen());

        // The hand is still out of sight here, so only the toggle keeps it open.
        Tablet.ToggleStaticPDA();
        _app.Run(3);
        Assert.True(Tablet.IsOpen());
        PauseControl.SetHard(true);
        _app.Run(0.1);
        Assert.False(Tablet.IsOpen() || Tablet.ManualOpen);

        void Hold(Vector3 fromEyes) => rig.LeftHandTarget.Transform.Position = Engine.Drawing.Camera.Main!.Transform.ToWorldPoint(fromEyes);
    }
}
