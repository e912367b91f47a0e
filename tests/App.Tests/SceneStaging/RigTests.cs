/*
 * Tests the learner's rig, its view and the gaze tracking on a bare app with no unit loaded. The
 * constructor builds the rig first, then the gaze tracking, and runs one frame so that both have
 * started before a test touches them. Tests reach the rig through the field and the camera
 * controller and tracker through their singletons, so everything belongs to the one app that
 * Dispose tears down. Time only passes when a test runs frames or seconds itself.
 */
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Input;
using Mirevo.SceneStaging.Gaze;
using Mirevo.SceneStaging.Rig;
using SDL;

namespace Mirevo.App.Tests.SceneStaging;

public sealed class RigTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly PlayerRig _rig;

    public RigTests()
    {
        _rig = new SceneObject("Learner").Add<PlayerRigManager>().ActiveRig;
        new SceneObject("Gaze").Add<GazeTracking>();
        _app.RunFrame();
    }

    /// <summary>
    /// Looked up anew at each use through the active rig, so it requires the manager that the
    /// constructor adds.
    /// </summary>
    private static CameraController View => PlayerRigManager.Instance!.ActiveRig.CameraController!;

    public void Dispose() => _app.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TwoMovesInOneFrameAreOne(bool instant)
    {
        // The first move of a frame wins: the target at X = 1 is reached, the one at X = 9 is
        // dropped, and listeners hear of one move. This holds for instant and for gradual moves,
        // which is why a second is run before the check.
        int moves = 0;
        _rig.OnTransport += () => moves++;
        _rig.Transport(new Vector3(1, 0, 0), Quaternion.Identity, instant: instant);
        _rig.Transport(new Vector3(9, 0, 0), Quaternion.Identity, instant: instant);
        _app.Run(1);
        Assert.Equal(1, moves);
        Assert.Equal(1, _rig.RootTransform.Position.X);
    }

    [Fact]
    public void APoseOfTheEyesPutsThemThere()
    {
        // The pose is meant for the eyes and not for the rig's root, so the root has to move to
        // wherever brings the eyes there. A yaw of 90 degrees turns the forward axis from +Z to
        // +X.
        _rig.SetPositionRotation(new Vector3(1, 1.2f, 2), Angles.FromEuler(0, 90, 0), PlayerRig.ReferencePoint.Eye);
        AssertNear(new Vector3(1, 1.2f, 2), _rig.EyeTransform.Position);
        AssertNear(Vector3.UnitX, _rig.CameraTransform.Forward);
    }

    [Theory]
    [InlineData(0.25, 2, true)]
    [InlineData(0.27, 2, false)]
    [InlineData(0, 0.41, true)]
    [InlineData(0, 0.4, false)] // The learner's own eyes.
    public void ALookMayMissItsTargetByAHandsWidth(float beside, float ahead, bool counts)
    {
        // No ID is set on the target, yet its time is summed under "eyes". At 2 ahead, the limit
        // beside it lies between 0.25 and 0.27; straight ahead, a target must be further off than
        // 0.4.
        var target = new SceneObject("Somebody").Add<MVGazeTarget>();
        target.Transform.Position = _rig.EyeTransform.Position + new Vector3(beside, 0, ahead);
        GazeTracking.Instance!.StartTracking();
        _app.Run(1);
        Assert.Equal(counts, GazeTracking.Instance.HasEyeContact());
        Assert.Equal(counts ? 1 : 0, GazeTracking.SumGazeTimeForTargets("eyes", matchExactID: false), 0.05f);
    }

    [Theory]
    [InlineData(0, 2, true)]
    [InlineData(0, -2, false)]
    [InlineData(2.2, 2, true)] // Its middle is out of the picture, but not its edge.
    [InlineData(3, 2, false)]
    public void ATargetIsVisibleWhereItReachesIntoThePicture(float beside, float ahead, bool isVisible)
    {
        var target = new SceneObject("Somebody").Add<MVGazeTarget>();
        target.Transform.Position = _rig.CameraTransform.Position + new Vector3(beside, 0, ahead);
        Assert.Equal(isVisible, target.IsVisibleFromCamera(_rig.Camera!));
    }

    [Fact]
    public void LooksAreCountedAnewAfterAPause()
    {
        var target = new SceneObject("Somebody").Add<MVGazeTarget>();
        target.Transform.Position = _rig.EyeTransform.Position + Vector3.UnitZ;
        var gaze = GazeTracking.Instance!;
        gaze.StartTracking();
        _app.Run(3);
        gaze.PauseTracking();
        _app.Run(1);
        // The second of pause adds nothing to the 3 seconds before it. Resuming starts from zero,
        // so the sum after two more seconds is 2 and not 5.
        Assert.Equal(3, GazeTracking.SumGazeTimeForTargets("eyes", matchExactID: true), 0.05f);
        gaze.ResumeTracking();
        _app.Run(2);
        Assert.Equal(2, GazeTracking.SumGazeTimeForTargets("eyes", matchExactID: true), 0.05f);
    }

    [Fact]
    public void ADragAcrossTheWindowTurnsTheViewByAHundredDegreesAndSpringsBack()
    {
        var input = _app.World.Services.Add(new InputState(_app.World));
        // The limit has to be wider than the 100 degrees expected below, or it could cut the turn
        // short.
        View.MaximumX = 180;
        View.SetUserControlMode(CameraControlMode.Drag);
        Send(input, SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, 0);
        // A movement as wide as the view gives the full 100 degrees, whatever the size of the
        // window.
        Send(input, SDL_EventType.SDL_EVENT_MOUSE_MOTION, input.ViewSize.X);
        Assert.Equal(100, _rig.EyeTransform.EulerAngles.Y, 0.1f);

        Send(input, SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, 0);
        // Send runs a frame after the release, and that frame already takes the view 3 degrees
        // back, from 100 to 97.
        Assert.Equal(97, _rig.EyeTransform.EulerAngles.Y, 0.1f);
        _app.Run(6);
        Assert.Equal(0, _rig.EyeTransform.EulerAngles.Y, 0.1f);
    }

    [Fact]
    public void TheViewStaysWhereTheContentAimsItLast()
    {
        // The reset comes while the first turn is still under way. It has to replace that turn, or
        // the view would end up towards +X.
        View.LookAt(new Vector3(5, 0, 0), animate: true);
        _app.Run(0.5);
        View.ResetToDefault();
        _app.Run(1);
        AssertNear(Vector3.UnitZ, _rig.EyeTransform.Forward);
    }

    [Fact]
    public void PeopleAreFramedAsNearAsCanBe()
    {
        var eyes = _rig.EyeTransform.Position;
        // With a margin of 0.5 the half width to be shown doubles from 2 to 4. Divided by the
        // aspect, that is a half height of 2.25, which at a distance of 3 gives 0.75 and a
        // vertical field of view of about 73.7 degrees.
        View.FramePoints([eyes + new Vector3(-2, 0, 3), eyes + new Vector3(2, 0, 3)], animateTransition: false, margin: 0.5f);
        // Two metres to each side at a distance of three, in a picture of 16 to 9.
        Assert.Equal(2 * MathF.Atan(4 / (16 / 9f * 3)) * Angles.ToDegrees, Camera.Main!.FieldOfView, 0.1f);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.001f, $"{expected} is not {actual}");

    /// <summary>
    /// Delivers one event and runs one frame, so that a press, a movement and a release are never
    /// handled together. The distance only counts for movements.
    /// </summary>
    private void Send(InputState input, SDL_EventType type, float moved)
    {
        // The event is a union whose members share memory, so only the member that belongs to the
        // type may be filled in.
        var sent = new SDL_Event { type = (uint)type };
        if (type == SDL_EventType.SDL_EVENT_MOUSE_MOTION)
            sent.motion.xrel = moved;
        else
            (sent.button.button, sent.button.down) = ((byte)SDL3.SDL_BUTTON_LEFT, type == SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN);
        input.Receive(sent);
        _app.RunFrame();
    }
}
