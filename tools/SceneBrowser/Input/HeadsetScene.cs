/*
 * Places a camera and two hands at the user's seat, has them follow a simulated headset, and sets
 * five cubes on springs in front of them. All of these are children of one tracking space, so the
 * headset's poses can serve as local positions and rotations. Tracked copies a pose at each
 * update, Beam stretches a ray from a hand to what it hits, and Blush recolours a cube that is
 * touched.
 */
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Input;
using Mirevo.Engine.Input.Headsets;
using Mirevo.Engine.Physics;

namespace Mirevo.SceneBrowser.Input;

public sealed class HeadsetScene : DemoScene
{
    public override string Name => "headset";

    public override string About => "A simulated headset: the hands follow the mouse and push cubes on springs";

    public override void Build(World world)
    {
        var room = ModelFile.Load(ContentFolder.PathOf("rooms/meeting_room.glb")).Instantiate();
        // Comes before anything is put under the seat, so that the colliders are made for the
        // room's own meshes and not for hands, beams or cubes.
        MeshCollider.AddBelow(room);
        var headset = new SimulatedHeadset();
        world.Services.Get<InputState>().Headset = headset;

        var space = new SceneObject("Tracking space", room.GetChild("UserSeat"));
        space.Transform.LocalPosition = new Vector3(0, 1.27f, 0);
        var head = new SceneObject("Head", space) { Tag = Camera.MainTag };
        head.Add<Camera>();
        head.Add(new Tracked { Pose = () => headset.Head });
        AddHand(space, headset.LeftHand);
        AddHand(space, headset.RightHand);
        for (int i = -2; i <= 2; i++)
            AddCube(space, new Vector3(i * 0.25f, -0.1f, 0.9f));
    }

    /// <summary>
    /// The beam is a sibling of the hand, not its child: the hand's uneven scale would distort it,
    /// and Beam takes its parent for the tracking space. The body is kinematic because the tracked
    /// pose moves it, not forces.
    /// </summary>
    private static void AddHand(SceneObject space, HandController controller)
    {
        var hand = Shape("Hand", space, new Vector3(0.05f, 0.03f, 0.12f), new Vector4(0.05f, 0.3f, 0.33f, 1));
        // One unit is enough, as the hand's scale shrinks the collider to the size of its mesh.
        hand.Add(new BoxCollider { Size = Vector3.One });
        hand.Add(new RigidBody { IsKinematic = true });
        hand.Add(new Tracked { Pose = () => controller.Pose });
        var beam = Shape("Beam", space, Vector3.One, new Vector4(0.5f, 0.85f, 1, 1), Shader.Unlit);
        beam.Add(new Beam { Hand = controller });
    }

    /// <summary>
    /// The cube starts 0.15 below its anchor. It has no gravity, so the spring and contacts are
    /// what moves it.
    /// </summary>
    private static void AddCube(SceneObject space, Vector3 place)
    {
        var anchor = new SceneObject("Anchor", space);
        anchor.Transform.LocalPosition = place;
        var cube = Shape("Cube", space, new Vector3(0.09f), new Vector4(0.95f, 0.75f, 0.35f, 1));
        cube.Transform.LocalPosition = place - new Vector3(0, 0.15f, 0);
        cube.Add<BoxCollider>();
        cube.Add(new RigidBody { HasGravity = false });
        cube.Add(new Spring { Anchor = anchor, Stiffness = 80, Damper = 1.5f });
        cube.Add<Blush>();
    }

    /// <summary>
    /// The size becomes the scale of a unit box, so whatever is added to the shape later is scaled
    /// too. Without a shader, the shape is lit.
    /// </summary>
    private static SceneObject Shape(string name, SceneObject parent, Vector3 size, Vector4 colour, Shader? shader = null)
    {
        var shape = new SceneObject(name, parent);
        shape.Transform.LocalScale = size;
        shape.Add(new MeshRenderer
        {
            Mesh = MeshShapes.Box(),
            Materials = [new Material(shader ?? Shader.Lit) { Colour = colour }],
        });
        return shape;
    }

    private sealed class Tracked : Component
    {
        /// <summary>
        /// A function and not a value, so that each update asks for the pose of that moment.
        /// </summary>
        public required Func<Pose> Pose { get; init; }

        protected override void Update() => (Transform.LocalPosition, Transform.LocalRotation) = Pose();
    }

    /// <summary>Reaches from a hand to what it points at.</summary>
    private sealed class Beam : Component
    {
        public required HandController Hand { get; init; }

        protected override void LateUpdate()
        {
            // Poses are relative to the tracking space, so origin and rotation are brought into
            // the world before the cast. The beam therefore needs a parent.
            var space = Object.Parent!.Transform;
            var origin = space.ToWorldPoint(Hand.Pose.Position);
            var rotation = space.Rotation * Hand.Pose.Rotation;
            var direction = Vector3.Transform(Vector3.UnitZ, rotation);
            // A ray that hits nothing gets a length of 10.
            float length = PhysicsSpace.Of(World).Cast(origin, direction)?.Distance ?? 10;
            float width = Hand.IsHeld(HandButton.Trigger) ? 0.01f : 0.003f;
            Transform.LocalScale = new Vector3(width, width, length);
            // The box is centred on its own origin, so it moves forward by half its length: with a
            // hit at 4, the centre is at 2 and the beam spans 0 to 4. This holds while the
            // tracking space has a scale of 1.
            Transform.Place(origin + direction * length / 2, rotation);
        }
    }

    /// <summary>Changes colour at each touch.</summary>
    private sealed class Blush : Component
    {
        /// <summary>
        /// Passes the channels round: (0.95, 0.75, 0.35) becomes (0.75, 0.35, 0.95), and the third
        /// touch brings the first colour back. Alpha stays.
        /// </summary>
        protected override void OnContact(Contact contact)
        {
            var material = Object.Get<MeshRenderer>().OwnMaterial();
            var (red, green, blue, alpha) = (material.Colour.X, material.Colour.Y, material.Colour.Z, material.Colour.W);
            material.Colour = new Vector4(green, blue, red, alpha);
        }
    }
}
