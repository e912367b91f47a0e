/*
 * Shows one camera's picture inside the room that another camera draws: a camera in a corner
 * renders into a texture, and an unlit quad on the wall wears that texture.
 */
using Mirevo.Engine;
using Mirevo.Engine.Drawing;

namespace Mirevo.SceneBrowser.Drawing;

public sealed class SecondCameraScene : DemoScene
{
    public override string Name => "second-camera";

    public override string About => "The screen on the wall shows the room from its corner";

    public override void Build(World world)
    {
        MeetingRoom.Enter();
        var corner = new SceneObject("Corner").Add<Camera>();
        corner.Transform.Position = new Vector3(-2.8f, 2.4f, -2.2f);
        corner.Transform.LookAt(new Vector3(0.3f, 0.7f, 0.4f));
        corner.Order = -1; // Before the camera that shows its picture.
        // The texture is 16:9, about 1.78, and the quad below is 0.92 by 0.525, about 1.75, so the
        // picture is hardly stretched; change both together.
        corner.Target = new RenderTexture(640, 360) { HasMipmaps = true };

        var screen = new SceneObject("Picture");
        screen.Transform.Position = new Vector3(0, 1.597f, -2.4f);
        screen.Transform.LocalEulerAngles = new Vector3(0, 180, 0);
        var material = new Material(Shader.Unlit) { Texture = corner.Target };
        screen.Add(new MeshRenderer { Mesh = MeshShapes.Quad(0.92f, 0.525f), Materials = [material], CastsShadow = false });
    }
}
