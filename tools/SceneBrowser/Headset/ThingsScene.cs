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
using Mirevo.SceneBrowser.People;
using Mirevo.SceneStaging.Rig;

namespace Mirevo.SceneBrowser.Headset;

public sealed class ThingsScene : ApplicationScene
{
    private IKRecorder _recorder = null!;

    public override string Name => "headset-things";

    public override string About =>
        "Pick cubes up with the middle mouse button, hand them over (Shift plays the left hand), and throw them. Mei can do what Lena did.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Record Lena", () => _recorder.StartRecording()),
        new("Stop", () => _recorder.StopRecording()),
        new("Mei does the same", () => _recorder.PlayAnimation()),
        new("Mei by herself", () => _recorder.StopAnimation()),
    ];

    protected override void BuildParts(World world)
    {
        AppSettings.Features.VR = true;
        world.Services.Get<InputState>().Headset = new SimulatedHeadset();
        new SceneObject("Input").Add<EngineXRInput>();
        var room = Guests.Enter("meeting_room");
        MeshCollider.AddBelow(room);
        var rig = new SceneObject("Learner").Add<PlayerRigManager>().ActiveRig;
        ScreenFade.Active!.Amount = 0;
        var seat = room.GetChild("UserSeat").Transform;
        rig.SetPositionRotation(seat.Position + (Vector3.UnitY * 1.25f), seat.Rotation, PlayerRig.ReferencePoint.Ground);
        var (lena, mei) = (Guests.Seat("lena", room.GetChild("Seat1"), rig.EyeTransform), Guests.Seat("mei", room.GetChild("Seat3"), rig.EyeTransform));
        _recorder = new SceneObject("Recorder").Add(new IKRecorder { AvatarIk = lena.IK, TargetIk = mei.IK });
        for (int i = -2; i <= 2; i++)
            AddCube(seat.ToWorldPoint(new Vector3(i * 0.14f, 0.81f, 0.55f)), new Vector4(0.9f, 0.75f - (i * 0.12f), 0.4f + (i * 0.1f), 1));
    }

    private static void AddCube(Vector3 place, Vector4 colour)
    {
        var cube = new SceneObject("Cube");
        cube.Transform.Position = place;
        cube.Add(new MeshRenderer { Mesh = MeshShapes.Box(0.06f, 0.06f, 0.06f), Materials = [new Material(Shader.Lit) { Colour = colour }] });
        cube.Add(new BoxCollider { Size = new Vector3(0.06f) });
        cube.Add(new RigidBody { Mass = 0.2f });
        cube.Add<VRGrabbable>();
    }
}
