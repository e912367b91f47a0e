/*
 * Tests how the learner changes into another person's body and back. Each test stages Grace, and
 * all but one give the learner a body first, since a swap needs one to leave. Swaps run either as
 * a step through the sequencer or directly as a routine, and the tests then check the point of
 * view, whose head the camera leaves out, the darkness and whether menus may open again.
 */
using Mirevo.Avatars;
using Mirevo.Engine.Drawing;
using Mirevo.SceneStaging.Rig;
using Mirevo.SceneStaging.Swap;

namespace Mirevo.App.Tests.SceneStaging;

public sealed class SwapTests : IDisposable
{
    private readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void TenTimesIntoGracesSeatAndBackLeaveEverythingAsItWas()
    {
        _stage.Embody("ines");
        _stage.Play(Stage.Meeting("Grace"));
        var (user, grace) = (Stage.People.UserAvatar!, Stage.People.GetAvatar("Grace")!);
        // Taken before the first swap, to be compared with the view after the last one.
        var before = ViewNow();
        Assert.Equal([true, false], new[] { user, grace }.Select(HasNoHeadForTheLearner));
        // Repeated so that small errors in position or visibility would add up and show.
        for (int i = 0; i < 10; i++)
        {
            _stage.Play(new MirevoNode { AvatarToEmbody = "Grace" });
            Assert.Equal(grace, Stage.Rig.CurrentPoVAvatar);
            Assert.Equal([false, true], new[] { user, grace }.Select(HasNoHeadForTheLearner));
            _stage.Play(new MirevoNode { SwitchBackToUser = true });
        }
        Assert.Equal([true, false], new[] { user, grace }.Select(HasNoHeadForTheLearner));
        Assert.True(Vector3.Distance(before.Position, ViewNow().Position) < 0.15f); // People lean to and fro.
        Assert.Equal(before.Forward, ViewNow().Forward);
    }

    [Fact]
    public void GentleTransitionsChangeBodiesInTheDark()
    {
        // Set before the swap begins, as it decides between the effect and a fade to black.
        Keys.Photosensitivity.Set(true);
        _stage.Embody("ines");
        _stage.Play(Stage.Meeting("Grace"));
        Stage.Begin(new MirevoNode { AvatarToEmbody = "Grace" });
        var grace = Stage.People.GetAvatar("Grace");
        // Stops at the first frame in which the learner is Grace, when the screen has to be fully
        // dark already. Only then is the light awaited, along with the menus.
        _stage.App.RunUntil(() => Stage.Rig.CurrentPoVAvatar == grace);
        Assert.Equal(1, ScreenFade.Active!.Amount);
        Assert.Null(_stage.App.World.Scenes.Find<MirevoVfx>());
        _stage.App.RunUntil(static () => ScreenFade.Active.Amount == 0 && AppSettings.SoftPauseAllowed);
    }

    [Fact]
    public void WhatWasOpenWhenTheSwapBeganKeepsNoMenuClosedAfterIt()
    {
        _stage.Embody("ines");
        _stage.Play(Stage.Meeting("Grace"));
        // The panel is open as the swap begins and closed while it runs. Whatever the swap found
        // at its start must not be put back at its end, or pausing would stay forbidden with no
        // panel left to allow it.
        SomePanel.Open();
        var swap = Stage.People.StartRoutine(
            new MirevoVfxHandler(controller: null).PerformMirevoCR(Stage.People.UserAvatar, Stage.People.GetAvatar("Grace"), PlayerRig.PoVMode.Embodied));
        SomePanel.Close();
        _stage.App.RunUntil(() => swap.IsDone);
        Assert.True(AppSettings.HardPauseAllowed && AppSettings.SoftPauseAllowed);
    }

    [Fact]
    public void WithoutABodyTheLearnerStaysAndMenusOpen()
    {
        // There is no call to Embody, so the learner has no body to leave. The step has to end all
        // the same and let menus open.
        _stage.Play(Stage.Meeting("Grace"));
        _stage.Play(new MirevoNode { AvatarToEmbody = "Grace" });
        Assert.Null(Stage.Rig.CurrentPoVAvatar);
        Assert.True(AppSettings.HardPauseAllowed && AppSettings.SoftPauseAllowed);
    }

    [Fact]
    public void AnEffectThatIsGoneHoldsNobodyUp()
    {
        _stage.Embody("ines");
        _stage.Play(Stage.Meeting("Grace"));
        var step = new MirevoNode { AvatarToEmbody = "Grace" };
        Stage.Begin(step);
        // The effects are destroyed as soon as one appears, so the swap can no longer count on
        // them to report their end.
        _stage.App.RunUntil(() => _stage.App.World.Scenes.Find<MirevoVfx>() is not null);
        foreach (var effect in _stage.App.World.Scenes.FindAll<MirevoVfx>())
            effect.Object.Destroy();
        double start = _stage.App.World.Clock.Time;
        _stage.App.RunUntil(static () => AppSettings.SoftPauseAllowed);
        // The swap may wait for the length of the effect and one second more, twice over, with 0.1
        // seconds to spare for frames.
        Assert.InRange(_stage.App.World.Clock.Time - start, 0, 2 * (MirevoVfx.Length + 1) + 0.1);
    }

    /// <summary>
    /// Returns position and direction as values, so an earlier result does not follow the camera.
    /// </summary>
    private static (Vector3 Position, Vector3 Forward) ViewNow()
    {
        var view = Camera.Main!.Transform;
        return (view.Position, view.Forward);
    }

    /// <summary>
    /// The camera draws a layer only if its bit is set in the mask. A face on layer 3, for example,
    /// tests the bit with the value 8, and zero means that the learner does not see it. The face's
    /// own layer is asked because the rest of the body stays visible.
    /// </summary>
    private static bool HasNoHeadForTheLearner(Avatar avatar) =>
        (Camera.Main!.LayerMask & (1u << avatar.Object.GetChild("Face").Layer)) == 0;
}
