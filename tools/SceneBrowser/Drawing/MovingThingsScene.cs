/*
 * Shows three boxes circling over the table, each with a different material, to compare solid,
 * transparent and always visible drawing. Build hangs the boxes on one middle object, and Orbit
 * turns that object, so the boxes need no movement of their own. The steps only enable or disable
 * Orbit.
 */
using Mirevo.Engine;
using Mirevo.Engine.Drawing;

namespace Mirevo.SceneBrowser.Drawing;

public sealed class MovingThingsScene : DemoScene
{
    /// <summary>
    /// Null until Build has run, and the steps rely on it.
    /// </summary>
    private Orbit? _orbit;

    public override string Name => "moving-things";

    public override string About => "Boxes turn over the table: solid, of glass, and one that nothing hides";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Stand still", () => _orbit!.Enabled = false),
        new("Turn", () => _orbit!.Enabled = true),
    ];

    public override void Build(World world)
    {
        MeetingRoom.Enter();
        var middle = new SceneObject("Middle");
        middle.Transform.Position = new Vector3(0, 1.1f, -1);
        _orbit = middle.Add<Orbit>();
        AddBox(middle, new Material(Shader.Lit) { Colour = new Vector4(0.85f, 0.3f, 0.2f, 1) }, 0);
        AddBox(middle, new Material(Shader.Lit) { Colour = new Vector4(0.3f, 0.7f, 0.8f, 0.5f), Blending = Blending.Transparent }, 120);
        AddBox(middle, new Material(Shader.Unlit) { Colour = new Vector4(0.5f, 0.85f, 0.9f, 1), AlwaysOnTop = true }, 240);
    }

    private static void AddBox(SceneObject middle, Material material, float degrees)
    {
        var box = new SceneObject("Box", middle);
        // Turns a point 0.7 from the middle about the upright axis. At 0 degrees it stays at z
        // 0.7, and at 120 it lies at z -0.35 and about 0.61 to the side.
        box.Transform.LocalPosition = Vector3.Transform(new Vector3(0, 0, 0.7f), Angles.FromEuler(0, degrees, 0));
        box.Add(new MeshRenderer { Mesh = MeshShapes.Box(0.3f, 0.3f, 0.3f), Materials = [material] });
    }

    private sealed class Orbit : Component
    {
        /// <summary>
        /// Scaled by the time since the last frame, so the speed is 40 degrees a second at any
        /// frame rate, a full turn in 9 seconds.
        /// </summary>
        protected override void Update() =>
            Transform.LocalRotation *= Angles.FromEuler(0, 40 * World.Clock.Delta, 0);
    }
}
