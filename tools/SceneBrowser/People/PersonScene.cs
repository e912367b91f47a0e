/*
 * Puts together a character straight from engine components, without the avatar bank or a room, to
 * try animation, clothes, gaze and physics on her. Build loads her, sets the layers of her head,
 * and adds clothes, a chest collider, the camera and the wandering gaze that needs that camera as
 * its target. The steps then act on _ines and _camera, or add boxes to the scene.
 */
using Mirevo.Avatars.Clothes;
using Mirevo.Avatars.Faces;
using Mirevo.Avatars.Hands;
using Mirevo.Engine;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Physics;
using Mirevo.Engine.Timing;

namespace Mirevo.SceneBrowser.People;

public sealed class PersonScene : DemoScene
{
    /// <summary>Of one's own head, which one's own eyes do not see.</summary>
    private const int HeadLayer = 20;

    private SceneObject _ines = null!;
    private Camera _camera = null!;

    public override string Name => "person";

    public override string About => "Somebody without any of the application: she moves, glances around, changes clothes, and lends you her eyes.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Wave", () => Play("stand_wave")),
        new("Present", () => Play("stand_present")),
        new("Other clothes", () => _ines.Get<Avatar_ClothesAttach_Multi>().OnToggleOutfitButtonPressed()),
        new("Look at me", () => _ines.Get<RandomLook>().GlancesAround = false),
        new("Throw a box", ThrowBox),
        new("Push a box", PushBox),
        new("Through her eyes", LendEyes),
    ];

    public override void Build(World world)
    {
        _ines = Load("people/ines").Instantiate();
        _ines.Get<AnimationPlayer>().Play("stand_idle");
        // The layer alone hides nothing: face and head stay in view until LendEyes takes their
        // layer from the camera's mask.
        foreach (string part in new[] { "Face", "Head" })
            _ines.GetChild(part).Layer = HeadLayer;
        _ines.Add(new Avatar_ClothesAttach_Multi(Load("people/outfits/ines/business_suit"), Load("people/outfits/ines/casual_shirt")));
        new AvatarCollisionsData(new AvatarCollisionsData.ColliderInfo("Chest", Vector3.Zero, new(0.4f, 0.5f, 0.3f))).AddTo(_ines);
        var eyes = new SceneObject("Eyes") { Tag = Camera.MainTag };
        eyes.Transform.Place(new Vector3(0.4f, 1.3f, 2.4f), Angles.FromEuler(6, 190, 0));
        _camera = eyes.Add<Camera>();
        _camera.FieldOfView = 48;
        _ines.Add(new RandomLook { LookTarget = eyes.Transform });
    }

    private static Model Load(string name) => ModelFile.Load(ContentFolder.PathOf($"{name}.glb"));

    /// <summary>
    /// Size is the edge of the cube in metres, used for both mesh and collider so that what is seen
    /// is also what collides. The box has no body yet; callers add one with the motion they need.
    /// </summary>
    private static SceneObject AddBox(string name, Vector3 place, float size, Vector4 colour)
    {
        var box = new SceneObject(name);
        box.Transform.Position = place;
        var renderer = box.Add<MeshRenderer>();
        renderer.Mesh = MeshShapes.Box(size, size, size);
        renderer.Materials = [new Material(Shader.Lit) { Colour = colour }];
        box.Add(new BoxCollider { Size = new Vector3(size) });
        return box;
    }

    private void Play(string clip)
    {
        var player = _ines.Get<AnimationPlayer>();
        // A clip that has ended hands back to idle, so she does not stop in its last pose.
        player.Play(clip).WhenEnded = () => player.Play("stand_idle");
    }

    /// <summary>It bounces off her, and the log tells so.</summary>
    private static void ThrowBox()
    {
        var box = AddBox("Thrown box", new Vector3(0.2f, 1.25f, 1.6f), 0.12f, new Vector4(0.9f, 0.5f, 0.2f, 1));
        // Without gravity it flies level: at 2 m/s it covers the 1.6 m to her plane in 0.8 s, and
        // drifts 8 cm sideways on the way.
        box.Add(new RigidBody { HasGravity = false, Velocity = new Vector3(-0.1f, 0, -2) });
        box.Add<CollisionTester>();
    }

    private static void PushBox()
    {
        AddBox("Box", new Vector3(0.7f, 1, 0.3f), 0.2f, new Vector4(0.3f, 0.7f, 0.8f, 1)).Add(new RigidBody { HasGravity = false, Damping = 0.5f });
        var goal = new SceneObject("Controller").Transform;
        goal.Position = new Vector3(1.3f, 1, 0.3f);
        var hand = AddBox("Hand", goal.Position, 0.1f, new Vector4(0.9f, 0.8f, 0.7f, 1));
        hand.Add(new RigidBody { HasGravity = false });
        hand.Add(new PhysicsHand(goal));
        // Only the goal is moved, and the hand has to follow it as a body. The goal ends at x =
        // 0.8, where the hand's near side would be at 0.75, 5 cm past the box's side at 0.8, so
        // the box must give way.
        Tween.Vector(goal.Position, goal.Position - (0.5f * Vector3.UnitX), 0.8f, place => goal.Position = place);
    }

    private void LendEyes()
    {
        var eye = _ines.Get<Skeleton>()["LeftEye"];
        _camera.Object.Add(new BoneAnchor(eye) { Turn = Angles.FromEuler(65, 0, 0) });
        // Clears just the bit of HeadLayer and keeps all other layers. From inside the head, her
        // face would otherwise be in the picture.
        _camera.LayerMask &= ~(1u << HeadLayer);
        _camera.FieldOfView = 90;
    }
}
