/*
 * Plays the first tasks of a learner in VR (an arrow to follow, a calibration, letters to touch)
 * with a headset that code poses. BuildParts sets up the input, a profile, the room and the rig,
 * then an empty stage. Play and PlayArrow put a task on that stage, while Reach, TouchNext and the
 * trigger step act on the hands.
 */
using Mirevo.Controls;
using Mirevo.Core;
using Mirevo.Core.Settings;
using Mirevo.Engine;
using Mirevo.Engine.Input;
using Mirevo.Engine.Input.Headsets;
using Mirevo.SceneBrowser.People;
using Mirevo.SceneStaging.Gaze;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions.Profiles;
using Mirevo.StartUp.Headset;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.SceneBrowser.Headset;

/// <summary>What learners with a headset do before anything else, one step at a time.</summary>
public sealed class FirstStepsScene : ApplicationScene
{
    private readonly PosedHeadset _headset = new();
    private DialogStage _stage = null!;
    private SceneObject? _step;

    public override string Name => "headset-first-steps";

    public override string About => "An arrow, a tape and letters to touch, for learners with a headset.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Arrow", PlayArrow),
        new("Measure", () => Play(new CalibrationTemplate())),
        new("Hold the pose", () => Reach(new(-0.2f, -0.03f, 0.67f), new(0.2f, -0.03f, 0.67f))),
        new("Letters", () => Play(new LetterPressingTemplate())),
        new("Touch", TouchNext),
        new("Pull a trigger", () => _headset.Right.Press(trigger: 1)),
        new("Hands down", () => Reach(new(-0.22f, -0.32f, 0.28f), new(0.22f, -0.32f, 0.28f))),
    ];

    protected override void BuildParts(World world)
    {
        AppSettings.Features.VR = true;
        world.Services.Get<InputState>().Headset = _headset;
        new SceneObject("Input").Add<EngineXRInput>();
        new SceneObject("Profiles").Add<UserProfileManager>().CreateAnonUserProfile();
        new SceneObject("Gaze").Add<GazeTracking>();
        var room = Guests.Enter("meeting_room");
        new SceneObject("Learner").Add<PlayerRigManager>();
        ScreenFade.Active!.Amount = 0;
        var seat = room.GetChild("UserSeat").Transform;
        var rig = PlayerRigManager.Instance!.ActiveRig;
        rig.SetPositionRotation(seat.Position + (Vector3.UnitY * 1.25f), seat.Rotation, PlayerRig.ReferencePoint.Ground);
        Guests.Seat("lena", room.GetChild("Seat1"), rig.EyeTransform);
        _stage = DialogStage.AddTo(new SceneObject("Steps"), order: 0);
        // The last step is "Hands down", which gives the hands their first pose; a step added
        // after it would run here instead.
        Steps[^1].Run();
    }

    /// <summary>
    /// Destroys the task before it, so that two never share the stage. The field is null until the
    /// first call.
    /// </summary>
    private void Play(StepTemplate template)
    {
        _step?.Destroy();
        _step = template.Instantiate(_stage.Object);
    }

    /// <summary>
    /// The target is the name under which BuildParts seats the guest, so the two must change
    /// together. Play has to run first, since it sets the step that is read here.
    /// </summary>
    private void PlayArrow()
    {
        Play(new ArrowGuideTemplate());
        var arrow = _step!.Get<ArrowGuideSequence>();
        (arrow.Target, arrow.LocalisationID) = ("lena", "dialog/arrow");
    }

    private void Reach(Vector3 left, Vector3 right)
    {
        _headset.Left.Place(left, Quaternion.Identity);
        _headset.Right.Place(right, Quaternion.Identity);
    }

    /// <summary>Puts the right index finger on a letter that counts.</summary>
    private void TouchNext()
    {
        // Without a ball that reacts to touch, for instance before "Letters" has run, the hand
        // stays where it is.
        if (World.Current.Scenes.FindAll<TouchBall>().Find(static ball => ball.ActivateOnTouch) is not { } ball)
            return;
        // Hands are placed in the space of the rig's root, so the ball's world position is
        // converted first. Taking off the fingertip's offset brings the finger to the ball and not
        // the hand's origin; the offset needs no turning because the hand is placed without
        // rotation.
        var place = PlayerRigManager.Instance!.ActiveRig.RootTransform.ToLocalPoint(ball.Transform.Position);
        _headset.Right.Place(place - HandController.Fingertip, Quaternion.Identity);
    }
}
