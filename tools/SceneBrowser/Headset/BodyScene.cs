/*
 * Seats an avatar in a meeting room, drives it with a headset whose pose is set by code, and
 * watches it with a camera of its own. BuildParts sets up input, room, rig and avatar in that
 * order, then joins the rig to the avatar. From then on the steps work on shared objects: Pose
 * writes to the headset, Watch moves the watching camera, and Sit and LeaveBody change the avatar.
 */
using Mirevo.Avatars;
using Mirevo.Core;
using Mirevo.Core.Settings;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Input;
using Mirevo.Engine.Input.Headsets;
using Mirevo.SceneBrowser.People;
using Mirevo.SceneStaging.Rig;

namespace Mirevo.SceneBrowser.Headset;

/// <summary>Poses of a learner with a headset, as others see them and as they see themselves.</summary>
public sealed class BodyScene : ApplicationScene
{
    private readonly PosedHeadset _headset = new();
    private Avatar _you = null!;
    private Camera _watcher = null!;
    private SceneObject _room = null!;

    public override string Name => "headset-body";

    public override string About => "Your body with a headset: it does what your head and hands do.";

    /// <summary>
    /// Builds a new list at each read. The actions look at the fields when they run, so those that
    /// use the avatar or the watching camera need BuildParts to have run.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Hands on the table", () => Pose(new(0, 0, 0), (0, 0), new(-0.2f, -0.42f, 0.35f), new(0.2f, -0.42f, 0.35f))),
        new("Reach out", () => Pose(new(0, 0, 0.1f), (0, 0), new(-0.25f, -0.3f, 0.3f), new(0.1f, -0.1f, 0.65f))),
        new("Hands up", () => Pose(new(0, 0, 0), (0, 0), new(-0.3f, 0.25f, 0.1f), new(0.3f, 0.3f, 0.1f), 90)),
        new("Lean ahead", () => Pose(new(0, -0.15f, 0.25f), (20, 0), new(-0.2f, -0.3f, 0.45f), new(0.2f, -0.3f, 0.45f))),
        new("Look down", () => Pose(new(0, -0.04f, 0.06f), (55, 0), new(-0.2f, -0.4f, 0.35f), new(0.2f, -0.4f, 0.35f))),
        new("Look aside", () => Pose(new(0.03f, 0, 0), (0, 70), new(-0.2f, -0.4f, 0.35f), new(0.35f, -0.3f, 0.1f))),
        new("Behind the head", () => Pose(new(0, 0, 0), (0, 0), new(-0.1f, 0, -0.16f), new(0.1f, 0, -0.16f), 120)),
        new("Arms crossed", () => Pose(new(0, 0, 0), (0, 0), new(0.12f, -0.35f, 0.22f), new(-0.12f, -0.38f, 0.25f), 0, 70)),
        new("Arms down", () => Pose(new(0, 0, 0), (0, 0), new(-0.28f, -0.75f, 0.02f), new(0.28f, -0.75f, 0.02f), -80)),
        new("Crouch", () => Pose(new(0, -0.3f, 0.1f), (10, 0), new(-0.25f, -0.5f, 0.25f), new(0.25f, -0.5f, 0.25f))),
        new("Stand", () => Sit("UserStand")),
        new("From behind", () => Watch(new(0.9f, 1.5f, -1.2f))),
        new("From the side", () => Watch(new(1.5f, 1.3f, 0.2f))),
        new("Own eyes", () => _watcher.Enabled = false),
        new("Without a body", LeaveBody),
    ];

    protected override void BuildParts(World world)
    {
        // VR and the headset are set before the rig is made, so that it finds both from the start.
        AppSettings.Features.VR = true;
        world.Services.Get<InputState>().Headset = _headset;
        _room = Guests.Enter("meeting_room");
        new SceneObject("Learner").Add<PlayerRigManager>();
        ScreenFade.Active!.Amount = 0;
        _you = Guests.Seat("ines", _room.GetChild("UserSeat"));
        Steps[0].Run();
        PlayerRigManager.Instance!.ActiveRig.SwitchToAvatarsPoV(_you, PlayerRig.PoVMode.Embodied);
        // Cameras with a higher order draw later, so this view covers the learner's for as long as
        // it is enabled.
        _watcher = new SceneObject("Watcher").Add(new Camera { Order = 1, FieldOfView = 45 });
        Watch(new(0.6f, 1.5f, 1.5f));
    }

    /// <summary>
    /// Takes the first seat found that has this name or is a standing seat. Watch comes last,
    /// because it measures from the avatar's new place and aims by whether the avatar now stands.
    /// </summary>
    private void Sit(string seat)
    {
        _you.PlaceInSeat(_room.FindAllInChildren<AvatarSeat>().Find(one => one.Object.Name == seat || one.StandingSeat));
        PlayerRigManager.Instance!.ActiveRig.SwitchToAvatarsPoV(_you, PlayerRig.PoVMode.Embodied);
        Watch(new(0.9f, 1.4f, 2.3f));
    }

    /// <summary>
    /// Ends the first-person state and the puppeting before the avatar is switched off, then shows
    /// the default hands in place of the avatar's.
    /// </summary>
    private void LeaveBody()
    {
        _you.SetBodyForFirstPersonPoV(false, hideBody: false);
        _you.StopPuppeting();
        _you.Object.ActiveSelf = false;
        PlayerRigManager.Instance!.ShowDefaultHands(true);
        _watcher.Enabled = false;
    }

    /// <summary>
    /// The place is in the avatar's space: (0.9, 1.5, -1.2) lies to its right, above its origin and
    /// behind it. Enabling the camera here also undoes "Own eyes".
    /// </summary>
    private void Watch(Vector3 place)
    {
        _watcher.Enabled = true;
        _watcher.Transform.Position = _you.Transform.ToWorldPoint(place);
        _watcher.Transform.LookAt(_you.Transform.ToWorldPoint(new(0, _you.IsStanding ? 0.95f : 1, 0.15f)));
    }

    /// <param name="pitch">Degrees by which the hands point down.</param>
    /// <param name="inwards">Degrees by which they point to each other.</param>
    private void Pose(Vector3 head, (float Down, float Right) turn, Vector3 left, Vector3 right, float pitch = 0, float inwards = 0)
    {
        _headset.Head = new Pose(head, Angles.FromEuler(turn.Down, turn.Right, 0));
        // A positive pitch raises the hands: "Hands up" passes 90, which becomes -90 on the axis
        // where the head's Down is positive. Inwards has opposite signs, so that 70 turns the left
        // hand to the right and the right hand to the left.
        _headset.Left.Place(left, Angles.FromEuler(-pitch, inwards, 0));
        _headset.Right.Place(right, Angles.FromEuler(-pitch, -inwards, 0));
    }
}
