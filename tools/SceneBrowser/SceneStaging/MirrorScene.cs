/*
 * Shows the learner in a mirror and on the wall screen, with two more guests in the room.
 * BuildParts seats everybody and hides the learner's own body from the main camera. The steps send
 * commands to the target "Mirror" or set the zoom, and Show also places and turns the mirror.
 * _eyes ties the two together: it is set in BuildParts and read at each press.
 */
using Mirevo.Core;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.SceneBrowser.People;
using Mirevo.SceneStaging.Mirrors;

namespace Mirevo.SceneBrowser.SceneStaging;

public sealed class MirrorScene : ApplicationScene
{
    private Transform _eyes = null!;

    public override string Name => "learner-in-mirror";

    public override string About => "The learner before a mirror, and filmed for the screen on the wall.";

    /// <summary>
    /// The first step puts the mirror 0.86 ahead of the eyes and 0.2 below them, measured at the
    /// press, so it follows where the learner looks then.
    /// </summary>
    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Mirror", () => Show("show", _eyes.Position + new Vector3(0, -0.2f, 0) + 0.86f * _eyes.Forward)),
        new("Nearer", static () => MirrorController.Instance!.Zoom = 0.15f),
        new("As it was", static () => MirrorController.Instance!.Zoom = 0),
        new("On the screen", () => Show("screen", null)),
        new("Away", static () => Tell("hide")),
    ];

    protected override void BuildParts(World world)
    {
        var room = Guests.Enter("meeting_room");
        RoomMirrors.AddTo(room);
        var seat = room.GetChild("UserSeat");
        var eyes = new SceneObject("Eyes", seat) { Tag = Camera.MainTag };
        eyes.Transform.LocalPosition = new Vector3(0, 1.25f, 0.1f);
        _eyes = eyes.Transform;
        // Draws every layer except AvatarFP, to which the learner's meshes are moved below.
        // Without this the camera would sit inside the learner's visible head.
        eyes.Add(new Camera { LayerMask = ~Layers.MaskOf(Layers.AvatarFP) });
        var learner = Guests.Seat("ines", seat, eyes.Transform);
        foreach (var mesh in learner.Object.FindAllInChildren<MeshRenderer>())
            mesh.Object.Layer = Layers.AvatarFP;
        Guests.Seat("anna", room.GetChild("Seat1"), eyes.Transform);
        Guests.Seat("samuel", room.GetChild("Seat2"), eyes.Transform);
    }

    /// <summary>Faces the learner, as the application's rig would have it.</summary>
    private void Show(string command, Vector3? place)
    {
        Tell(command);
        var mirror = MirrorController.Instance!.Transform;
        // Without a place, the mirror stays where it is and is only turned.
        mirror.Position = place ?? mirror.Position;
        // The eyes are given the mirror's height before subtracting, so the direction is level and
        // the mirror stays upright even when it hangs lower than the eyes.
        mirror.Rotation = Angles.Look(mirror.Position - _eyes.Position with { Y = mirror.Position.Y }, Vector3.UnitY);
    }

    private static void Tell(string command) => ScriptTarget.Find("Mirror")!.SetCommand(command);
}
