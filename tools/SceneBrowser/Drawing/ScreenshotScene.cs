/*
 * Takes the plant's picture with a camera of its own, saves it as PNG and hangs the loaded file on
 * a quad in the room. Build puts the plant on a separate layer, TakePicture draws only that layer
 * into a texture, Save writes it and Hang reads it back, so the whole way through the file is
 * tried.
 */
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using SkiaSharp;

namespace Mirevo.SceneBrowser.Drawing;

public sealed class ScreenshotScene : DemoScene
{
    /// <summary>
    /// The camera's mask is 1 shifted by this number, so it sees this layer alone.
    /// </summary>
    private const int PlantLayer = 20;

    public override string Name => "screenshot";

    public override string About => "A picture of the plant alone is saved as PNG, loaded again, and hung up";

    public override IReadOnlyList<DemoStep> Steps => [new("Take a picture", TakePicture)];

    public override void Build(World world)
    {
        MeetingRoom.Enter();
        world.Scenes.FindObject("Plant")!.Layer = PlantLayer;
    }

    private static void TakePicture()
    {
        if (World.Current.Services.Find<Renderer>() is not { } renderer)
            return; // Nothing is drawn without a window.
        // Disabled, so it draws only when the renderer is told to.
        var camera = new SceneObject("Photographer").Add(new Camera { Enabled = false });
        camera.Transform.Position = new Vector3(2.2f, 0.9f, -0.4f);
        camera.Transform.LookAt(new Vector3(2.6f, 0.5f, -2.1f));
        (camera.FieldOfView, camera.LayerMask, camera.Background) = (40, 1u << PlantLayer, Vector4.Zero);
        camera.Target = new RenderTexture(512, 512);
        renderer.Draw(camera);
        // Must come before the target is disposed, since Save reads its pixels.
        Hang(Save(camera.Target));
        camera.Target.Dispose();
        camera.Object.Destroy();
    }

    private static string Save(RenderTexture picture)
    {
        string path = Path.Combine(Path.GetTempPath(), "mirevo-plant.png");
        using var pixels = picture.Read();
        // Closed when Save returns, so the file is complete before Hang loads it.
        using var file = File.Create(path);
        pixels.Encode(file, SKEncodedImageFormat.Png, 100);
        return path;
    }

    private static void Hang(string path)
    {
        var frame = new SceneObject("Picture");
        frame.Transform.Position = new Vector3(1.4f, 1.6f, -2.48f);
        frame.Transform.LocalEulerAngles = new Vector3(0, 180, 0);
        // The picture was taken on a background of zero alpha, and blending lets the wall show
        // around the plant.
        var material = new Material(Shader.Unlit) { Texture = TextureFile.Load(path, mipmaps: true), Blending = Blending.Transparent };
        frame.Add(new MeshRenderer { Mesh = MeshShapes.Quad(), Materials = [material], CastsShadow = false });
    }
}
