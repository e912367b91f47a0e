using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Drawing;

public enum ClearMode
{
    /// <summary>Starts with the background colour.</summary>
    Colour,

    /// <summary>Draws over the cameras before it, in front of all they drew.</summary>
    Depth,

    Nothing,
}

/// <summary>Looks along its object's z and draws each frame while it is enabled.</summary>
public sealed class Camera : Component
{
    /// <summary>The tag of the camera that is the learner's eyes.</summary>
    public const string MainTag = "MainCamera";

    /// <summary>The first one with the tag, or null.</summary>
    public static Camera? Main
    {
        get
        {
            foreach (var camera in DrawingSet.Of(World.Current).Cameras)
            {
                if (camera.Object.Tag == MainTag)
                    return camera;
            }
            return null;
        }
    }

    /// <summary>Degrees from the lower to the upper edge.</summary>
    public float FieldOfView { get; set; } = 60;

    /// <summary>
    /// Width by height of the pictures that the field of view is meant for. A narrower one shows as much to the sides all the
    /// same, and more above and below, so that nobody is cut off. 0 for any.
    /// </summary>
    public float MeantAspect { get; set; }

    /// <summary>Metres from the lower to the upper edge of a picture without perspective; 0 for one with it.</summary>
    public float FlatHeight { get; set; }

    public float Near { get; set; } = 0.05f;

    public float Far { get; set; } = 60;

    public ClearMode Clear { get; set; }

    public Vector4 Background { get; set; } = new(0.6f, 0.64f, 0.68f, 1);

    /// <summary>A bit for each layer that it sees.</summary>
    public uint LayerMask { get; set; } = uint.MaxValue;

    /// <summary>Lower ones draw first.</summary>
    public int Order { get; set; }

    /// <summary>Draws into this texture, not on the screen.</summary>
    public RenderTexture? Target { get; set; }

    /// <summary>
    /// Draws on the screen once and then keeps that picture, whatever moves, until this is off again or the screen has
    /// another size. It saves nearly all work, as long as no other camera draws on the screen.
    /// </summary>
    public bool IsStill { get; set; }

    /// <summary>Replaces the place and direction of its object, as mirrors need it. Row vectors, z forward.</summary>
    public Matrix4x4? OwnView { get; set; }

    /// <summary>Replaces field of view, near and far. Depth goes from -1 to 1.</summary>
    public Matrix4x4? OwnProjection { get; set; }

    public (int Width, int Height) PixelSize =>
        Target is { } target ? (target.Width, target.Height) : DrawingSet.Of(World).ScreenSize;

    public float Aspect => PixelSize.Width / (float)PixelSize.Height;

    /// <summary>Width by height of what the field of view shows.</summary>
    public float ViewAspect => Math.Max(Aspect, MeantAspect);

    /// <summary>From the world to the camera: x right, y up, z forward.</summary>
    public Matrix4x4 View
    {
        get
        {
            if (OwnView is { } own)
                return own;
            var back = Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Transform.Rotation));
            return Matrix4x4.CreateTranslation(-Transform.Position) * back;
        }
    }

    public Matrix4x4 Projection => OwnProjection ?? (FlatHeight > 0 ? Flat() : Perspective());

    /// <summary>Where a point shows, in pixels from the upper left corner; z is the distance in front of the camera.</summary>
    public Vector3 ToScreen(Vector3 point)
    {
        var seen = Vector3.Transform(point, View);
        var clip = Vector4.Transform(seen, Projection);
        var (width, height) = PixelSize;
        return new Vector3((clip.X / clip.W + 1) / 2 * width, (1 - clip.Y / clip.W) / 2 * height, seen.Z);
    }

    /// <summary>Some of the box is in the picture; what stands before it does not count.</summary>
    public bool Sees(Bounds box) => new ViewVolume(View * Projection).Sees(box);

    /// <summary>The way from the camera through a pixel, counted from the upper left corner.</summary>
    public (Vector3 Origin, Vector3 Direction) ToRay(Vector2 pixel)
    {
        var (width, height) = PixelSize;
        Matrix4x4.Invert(View * Projection, out var back);
        var (x, y) = (2 * pixel.X / width - 1, 1 - 2 * pixel.Y / height);
        var near = Vector4.Transform(new Vector4(x, y, -1, 1), back);
        var far = Vector4.Transform(new Vector4(x, y, 1, 1), back);
        var origin = near.AsVector3() / near.W;
        return (origin, Vector3.Normalize(far.AsVector3() / far.W - origin));
    }

    protected override void OnEnable() => DrawingSet.Of(World).Cameras.Add(this);

    protected override void OnDisable() => DrawingSet.Of(World).Cameras.Remove(this);

    private Matrix4x4 Perspective()
    {
        float width = 1 / (MathF.Tan(FieldOfView * Angles.ToRadians / 2) * ViewAspect);
        float depth = Far - Near;
        return new Matrix4x4(
            width, 0, 0, 0,
            0, width * Aspect, 0, 0,
            0, 0, (Far + Near) / depth, 1,
            0, 0, -2 * Far * Near / depth, 0);
    }

    private Matrix4x4 Flat()
    {
        float depth = Far - Near;
        return new Matrix4x4(
            2 / (FlatHeight * Aspect), 0, 0, 0,
            0, 2 / FlatHeight, 0, 0,
            0, 0, 2 / depth, 0,
            0, 0, -(Far + Near) / depth, 1);
    }
}
