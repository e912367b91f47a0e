/*
 * Sets out small boxes that spin, circle, look at another one and twinkle, and a lamp that is
 * switched after a delay. Build creates them all and keeps two things for later: the lamp's
 * material and the EventDelay. A step names an event, the EventDelay calls SetLight when its delay
 * is over, and SetLight changes the material.
 */
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.SceneStaging.Props;

namespace Mirevo.SceneBrowser.SceneStaging;

public sealed class PropsScene : DemoScene
{
    private Material _lamp = null!;
    private EventDelay _events = null!;

    public override string Name => "props";

    public override string About => "Things that turn by themselves, look at each other, twinkle, and answer late.";

    public override IReadOnlyList<DemoStep> Steps =>
    [
        new("Light in a second", () => _events.CallDelayedEvent("light")),
        new("Dark in two", () => _events.CallDelayedEvent("dark")),
    ];

    public override void Build(World world)
    {
        var eyes = new SceneObject("Eyes") { Tag = Camera.MainTag };
        eyes.Transform.Position = new Vector3(0, 1, -4);
        eyes.Add<Camera>();
        var turning = Show("Turning", new Vector3(-1.5f, 1, 0), new Vector4(0.85f, 0.55f, 0.4f, 1));
        turning.Add(new SimpleRotater { Speed = new Vector3(0, 60, 20) });
        // Has no mesh and serves as a pivot: as it turns, it carries the moon around.
        var arm = new SceneObject("Arm");
        arm.Transform.Position = new Vector3(0, 1, 0);
        arm.Add(new SimpleRotater { Speed = new Vector3(0, 40, 0) });
        var moon = Show("Moon", Vector3.Zero, new Vector4(0.9f, 0.9f, 0.7f, 1), 0.2f);
        moon.SetParent(arm, keepWorld: false);
        // Set after the moon has its parent, so it counts from the arm: the moon circles at a
        // distance of 0.9 and a height of 1.3.
        moon.Transform.LocalPosition = new Vector3(0.9f, 0.3f, 0);
        // Needs the moon to exist already, as it is the target to look at.
        Show("Looking", new Vector3(0, 0.6f, 0), new Vector4(0.35f, 0.6f, 0.65f, 1)).Add(new FaceTowards { Target = moon.Transform });
        Show("Twinkling", new Vector3(1.5f, 1, 0), new Vector4(1, 0.8f, 0.4f, 1), 0.3f).Add<TwinkleAnimation>();
        _lamp = Show("Lamp", new Vector3(1.5f, 0.1f, 0), new Vector4(0.2f, 0.2f, 0.2f, 1), 0.25f).Get<MeshRenderer>().Materials[0];
        // The names are those the steps pass to CallDelayedEvent, and the numbers are the delays,
        // 1 for light and 2 for dark.
        _events = new SceneObject("Events").Add(new EventDelay
        {
            Events = [new("light", 1, () => SetLight(1)), new("dark", 2, () => SetLight(0))],
        });
    }

    /// <summary>
    /// Each box gets a material of its own, so lighting the lamp leaves the others unchanged.
    /// </summary>
    private static SceneObject Show(string name, Vector3 place, Vector4 colour, float size = 0.5f)
    {
        var item = new SceneObject(name);
        item.Transform.Position = place;
        item.Add(new MeshRenderer { Mesh = MeshShapes.Box(size, size, size), Materials = [new Material(Shader.Lit) { Colour = colour }] });
        return item;
    }

    /// <summary>
    /// Scales the glow as a whole: 0 makes all parts zero and puts the light out, 1 gives the full
    /// warm colour.
    /// </summary>
    private void SetLight(float strength) => _lamp.SetColour("Emission", new Vector4(1, 0.8f, 0.5f, 1) * strength);
}
