/*
 * Lets hands pick up, pass on and throw cubes, and lets one avatar repeat the recorded motion of
 * another. Two headsets take turns as the input's headset: the simulated one at the start and
 * after "Your own hands", the posed one from PickUp on. PickUp, HandOver and Throw build on each
 * other through the grips and poses that the posed hands keep. Their movements go through Move,
 * which can start the next action when one ends.
 */
using Mirevo.Avatars.Hands;
using Mirevo.Avatars.Motion.Clips;
using Mirevo.Controls;
using Mirevo.Core;
using Mirevo.Core.Settings;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Input;
using Mirevo.Engine.Input.Headsets;
using Mirevo.Engine.Physics;
using Mirevo.Engine.Timing;
using Mirevo.SceneBrowser.People;
using Mirevo.SceneStaging.Rig;

namespace Mirevo.SceneBrowser.Headset;

public sealed class ThingsScene : ApplicationScene
{
    /// <summary>
    /// Counts as input only once PickUp has installed it; HandOver and Throw move its hands but do
    /// not install it.
    /// </summary>
    private readonly PosedHeadset _shown = new();
    private readonly SimulatedHeadset _own = new();
    private InputState _input = null!;
    /// <summary>
    /// Set anew for each cube in BuildParts, so it ends as the fifth, at i = 2, which is 0.24 to
    /// the right of the seat's middle.
    /// </summary>
    private VRGrabbable _cube = null!;
    private IKRecorder _recorder = null!;

    public override string Name => "headset-things";

    public override string About =>
        "Pick cubes up with the middle mouse button, hand them over (Shift plays the left hand), and throw them. Mei can do what Lena did.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Pick one up", PickUp),
        new("Hand it over", HandOver),
        new("Throw it", Throw),
        new("Your own hands", () => _input.Headset = _own),
        new("Record Lena", () => _recorder.StartRecording()),
        new("Stop", () => _recorder.StopRecording()),
        new("Mei does the same", () => _recorder.PlayAnimation()),
        new("Mei by herself", () => _recorder.StopAnimation()),
    ];

    protected override void BuildParts(World world)
    {
        AppSettings.Features.VR = true;
        _input = world.Services.Get<InputState>();
        _input.Headset = _own;
        new SceneObject("Input").Add<EngineXRInput>();
        var room = Guests.Enter("meeting_room");
        var rig = new SceneObject("Learner").Add<PlayerRigManager>().ActiveRig;
        ScreenFade.Active!.Amount = 0;
        var seat = room.GetChild("UserSeat").Transform;
        rig.SetPositionRotation(seat.Position + (Vector3.UnitY * 1.25f), seat.Rotation, PlayerRig.ReferencePoint.Ground);
        var (lena, mei) = (Guests.Seat("lena", room.GetChild("Seat1"), rig.EyeTransform), Guests.Seat("mei", room.GetChild("Seat3"), rig.EyeTransform));
        _recorder = new SceneObject("Recorder").Add(new IKRecorder { AvatarIk = lena.IK, TargetIk = mei.IK });
        // The slab is 0.1 thick around a height of 0.69, so its top is at 0.74. The cubes start
        // with their centres at 0.81 and their undersides at 0.78, and drop 0.04 onto it.
        AddGround(seat.ToWorldPoint(new Vector3(0, 0.69f, 1.15f)), new Vector3(2.8f, 0.1f, 1.1f));
        // Half of the thickness lies below the centre at -0.05 and half above, which puts the
        // floor's surface at 0.
        AddGround(new Vector3(0, -0.05f, 0), new Vector3(9, 0.1f, 9));
        // Cubes of 0.06 stand 0.12 apart, which leaves gaps of 0.06. Green falls from 0.99 to 0.51
        // and blue rises from 0.2 to 0.6, so both stay within 0 to 1.
        for (int i = -2; i <= 2; i++)
            _cube = AddCube(seat.ToWorldPoint(new Vector3(i * 0.12f, 0.81f, 0.78f)), new Vector4(0.9f, 0.75f - (i * 0.12f), 0.4f + (i * 0.1f), 1));
    }

    /// <summary>The right hand reaches for the last cube, closes, and holds it up.</summary>
    private void PickUp()
    {
        _input.Headset = _shown;
        var place = PlayerRigManager.Instance!.ActiveRig.RootTransform.ToLocalPoint(_cube.Transform.Position);
        _shown.Left.Place(new(-0.2f, -0.3f, 0.4f), Quaternion.Identity);
        // Comes from 0.02 in front of the cube and grips only on arrival; the lift starts after
        // that, from the same place.
        Move(_shown.Right, place - new Vector3(0, 0, 0.02f), place, 0.2f, () =>
        {
            _shown.Right.Press(grip: 1);
            Move(_shown.Right, place, new(0.1f, -0.12f, 0.45f), 0.5f);
        });
    }

    private void HandOver()
    {
        var right = _shown.Right.Pose.Position;
        // The left hand stops 0.05 beside the right and grips before the right one moves off. The
        // right grip opens at the end of its way, so at no time are both hands open.
        Move(_shown.Left, new(-0.2f, -0.3f, 0.4f), right - new Vector3(0.05f, 0, 0), 0.3f, () =>
        {
            _shown.Left.Press(grip: 1);
            Move(_shown.Right, right, new(0.22f, -0.3f, 0.4f), 0.4f, () => _shown.Right.Press());
        });
    }

    /// <summary>With whichever hand has it.</summary>
    private void Throw()
    {
        // The right hand is also the choice when neither grips. The hand covers about 0.22 in 0.1
        // seconds and lets go at the end of the swing, not before it.
        var hand = _shown.Left.Grip > 0 ? _shown.Left : _shown.Right;
        var place = hand.Pose.Position;
        Move(hand, place, place + new Vector3(0, 0.1f, 0.2f), 0.1f, () => hand.Press());
    }

    /// <summary>
    /// Returns at once; the tween moves the hand over the next frames, and what has to wait for its
    /// end belongs in the last argument. The tween is tied to the recorder, so BuildParts must have
    /// made that first.
    /// </summary>
    private void Move(PosedHand hand, Vector3 from, Vector3 to, float seconds, Action? then = null)
    {
        var tween = Tween.Vector(from, to, seconds, place => hand.Place(place, Quaternion.Identity)).For(_recorder);
        if (then is not null)
            tween.Then(then);
    }

    /// <summary>What cubes come to lie on.</summary>
    private static void AddGround(Vector3 place, Vector3 size)
    {
        var ground = new SceneObject("Ground");
        ground.Transform.Position = place;
        ground.Add(new BoxCollider { Size = size });
    }

    /// <summary>
    /// Mesh and collider have the same edge and must change together, or the cube would touch
    /// things where it does not seem to.
    /// </summary>
    private static VRGrabbable AddCube(Vector3 place, Vector4 colour)
    {
        var cube = new SceneObject("Cube");
        cube.Transform.Position = place;
        cube.Add(new MeshRenderer { Mesh = MeshShapes.Box(0.06f, 0.06f, 0.06f), Materials = [new Material(Shader.Lit) { Colour = colour }] });
        cube.Add(new BoxCollider { Size = new Vector3(0.06f) });
        cube.Add(new RigidBody { Mass = 0.2f });
        return cube.Add<VRGrabbable>();
    }
}
