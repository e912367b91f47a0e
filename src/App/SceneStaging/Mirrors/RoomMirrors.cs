/*
 * Builds one object below the room that carries the mirror controller, with two holders beneath
 * it: one for a framed glass, one for a lens. The controller moves that shared object and switches
 * the holders, so what hangs below a holder vanishes with it. The film's surface hangs on the
 * room's screen instead, so it stays in place and is switched separately. Commands set the
 * reflection type, then ask for a config by its ID.
 */
using Mirevo.Engine.Drawing;
using Mirevo.SceneStaging.Triggers;

namespace Mirevo.SceneStaging.Mirrors;

/// <summary>
/// The mirrors of a room, which scripts reach as the target "Mirror": "show" puts one before the learner, "screen" films them
/// for the screen on the wall, "hide" ends both.
/// </summary>
public static class RoomMirrors
{
    private const string Own = "mirror";
    private const float Width = 0.66f;
    private const float Height = 0.62f;
    private const float Frame = 0.022f;

    public static void AddTo(SceneObject room)
    {
        var root = new SceneObject("Mirrors", room);
        var surface = AddMirror(root, out var motion);
        var configs = new List<MirrorConfig>
        {
            new() { ID = Own, ParentObj = motion.Object.Parent!, AllowMirrorSurfaceRotation = true, Animator = motion },
        };
        // Without a screen this config is missing, and the command "screen" ends in ShowMirror's
        // logged error with nothing placed.
        if (FindScreen(room) is { } screen)
            configs.Add(Film(root, screen));
        // "TV" must match the name of the material made in Film, because the controller searches
        // that surface for it to put in the camera's picture.
        var controller = root.Add(new MirrorController { MirrorConfigs = configs, ReflectCameraMaterial = "TV", MirroredSurfaceRenderer = surface });
        root.Add(new ScriptTargetCommands
        {
            ScriptTargetID = "Mirror",
            Commands =
            [
                new("show", () => Show(controller, MirrorController.ReflectionTypes.Mirror, Own, null)),
                new("screen", () => Show(controller, MirrorController.ReflectionTypes.Camera, MirrorController.Screen, FindScreen(room)?.Object)),
                new("hide", controller.HideMirror),
            ],
        });
    }

    private static void Show(MirrorController controller, MirrorController.ReflectionTypes type, string id, SceneObject? location)
    {
        // The type comes first, since ShowMirror reads it to decide whether a render texture is
        // needed.
        controller.ReflectionType = type;
        controller.ShowMirror(id, location);
    }

    /// <summary>The screen itself, not what it stands in.</summary>
    private static MeshRenderer? FindScreen(SceneObject room) => room.FindAllInChildren<MeshRenderer>(inactive: true)
        .Find(static mesh => mesh.Materials.Any(static material => material.Name == "TV"));

    private static MirroredSurfaceRenderer AddMirror(SceneObject root, out MirrorMotion motion)
    {
        var holder = new SceneObject("Mirror", root);
        // Takes the scaling of the animation, so frame and glass grow together while the holder
        // keeps its own size.
        var moving = new SceneObject("Moving", holder);
        motion = moving.Add<MirrorMotion>();
        var frame = new SceneObject("Frame", moving);
        // Half the depth plus 0.002 is 0.013, so the frame's front ends 0.002 behind the glass,
        // which is looked at from negative z.
        frame.Transform.LocalPosition = new Vector3(0, 0, 0.5f * Frame + 0.002f);
        frame.Add(new MeshRenderer
        {
            Mesh = MeshShapes.Box(Width + 2 * Frame, Height + 2 * Frame, Frame),
            Materials = [new Material(Shader.Lit) { Colour = new Vector4(0.62f, 0.48f, 0.34f, 1) }],
        });
        var glass = new SceneObject("Glass", moving);
        var material = new Material(Shader.Mirror) { Name = "Mirror", Colour = new Vector4(0.97f, 0.98f, 0.98f, 1) };
        glass.Add(new MeshRenderer { Mesh = MeshShapes.Quad(Width, Height), Materials = [material], CastsShadow = false });
        return holder.Add(new MirroredSurfaceRenderer
        {
            MirrorObject = glass,
            MirrorMaterial = material,
            UpVector = MirroredSurfaceRenderer.FollowVector.BlueZ_Negative,
            TextureSize = MirroredSurfaceRenderer.TextureSizeType.Half,
            ReflectLayers = ~Layers.MaskOf(Layers.Interface),
        });
    }

    /// <summary>A surface before the dark screen, so that nobody has to know what that showed before.</summary>
    private static MirrorConfig Film(SceneObject root, MeshRenderer screen)
    {
        var holder = new SceneObject("Film", root);
        var lens = new SceneObject("Lens", holder);
        // The controller leaves the shared object with its z pointing away from the learner, so
        // the lens needs a half turn to look back at them.
        lens.Transform.LocalEulerAngles = new Vector3(6, 180, 0); // Down to who sits.
        var surface = new SceneObject("Film", screen.Object) { ActiveSelf = false };
        // Slightly towards the viewer, who looks along z, so that it covers the screen instead of
        // coinciding with it.
        surface.Transform.LocalPosition = new Vector3(0, 0, -0.004f);
        // Zoom 1 halves the controller's view of 60 degrees to 30.
        return new MirrorConfig
        {
            ID = MirrorController.Screen,
            ParentObj = holder,
            AllowMirrorSurfaceRotation = true,
            Zoom = 1,
            ReflectCamera = lens.Add(new Camera { Order = -1, Background = Vector4.UnitW }),
            RenderSurface = surface.Add(new MeshRenderer
            {
                Mesh = screen.Mesh,
                Materials = [new Material(Shader.Unlit) { Name = "TV" }],
                CastsShadow = false,
            }),
        };
    }
}
