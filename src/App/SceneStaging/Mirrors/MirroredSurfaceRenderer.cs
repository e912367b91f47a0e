using Mirevo.Engine;
using Mirevo.Engine.Drawing;

namespace Mirevo.SceneStaging.Mirrors;

/// <summary>Shows a room in a flat mirror: draws it once more for each camera that sees the mirror, from the other side.</summary>
public sealed class MirroredSurfaceRenderer : Component
{
    private const int SmallestSize = 32;

    private readonly Dictionary<Camera, Camera> _reflectionCameras = [];
    private Renderer? _renderer;
    private RenderTexture? _reflectionTexture;
    private bool _insideRendering;
    private int _oldTextureSize;
    private long _frameCount;

    /// <summary>The axis of the mirror that looks out of it.</summary>
    public enum FollowVector
    {
        None,
        RedX,
        GreenY,
        BlueZ,
        RedX_Negative,
        GreenY_Negative,
        BlueZ_Negative,
    }

    /// <summary>How wide the reflection is.</summary>
    public enum TextureSizeType
    {
        Manual = 0,
        Full = 1,
        Half = 2,
        Quarter = 4,
        x2 = 5,
        x4 = 6,
    }

    /// <summary>Its place and turn are those of the plane.</summary>
    public required SceneObject MirrorObject { get; init; }

    /// <summary>Gets the reflection.</summary>
    public required Material MirrorMaterial { get; init; }

    public bool EnableMirror { get; set; } = true;

    public FollowVector UpVector { get; init; } = FollowVector.GreenY;

    public int RenderEveryNthFrame { get; init; } = 1;

    public TextureSizeType TextureSize { get; set; }

    /// <summary>Pixels; of other sizes, what came of them.</summary>
    public int ManualSize { get; set; } = 256;

    /// <summary>Metres that are drawn behind the mirror's plane.</summary>
    public float ClipPlaneOffset { get; init; }

    /// <summary>The learner's own body is on a layer that their eyes leave out, and the mirror does not.</summary>
    public uint ReflectLayers { get; init; } = uint.MaxValue;

    /// <summary>Black where there is nothing.</summary>
    public bool MixBlackColor { get; init; }

    /// <summary>Metres by which the plane moves out of the mirror: what it shows comes nearer.</summary>
    public float PlaneAdjust { get; set; }

    private Vector3 Normal => UpVector switch
    {
        FollowVector.RedX => MirrorObject.Transform.Right,
        FollowVector.GreenY => MirrorObject.Transform.Up,
        FollowVector.BlueZ => MirrorObject.Transform.Forward,
        FollowVector.GreenY_Negative => -MirrorObject.Transform.Up,
        FollowVector.BlueZ_Negative => -MirrorObject.Transform.Forward,
        _ => -MirrorObject.Transform.Right,
    };

    /// <summary>The size of the reflection in pixels, both even, in the form of the screen.</summary>
    public static (int Width, int Height) SizeFor(TextureSizeType kind, int manualSize, int screenWidth, int screenHeight)
    {
        int width = kind switch
        {
            TextureSizeType.Full => screenWidth,
            TextureSizeType.Half => screenWidth / 2,
            TextureSizeType.Quarter => screenWidth / 4,
            TextureSizeType.x2 => screenWidth * 2,
            TextureSizeType.x4 => screenWidth * 4,
            _ => manualSize,
        };
        width = Math.Max(SmallestSize, width + width % 2);
        int height = (int)((double)width * screenHeight / screenWidth);
        return (width, height + height % 2);
    }

    protected override void OnEnable()
    {
        _renderer = World.Services.Find<Renderer>();
        _renderer?.CameraDraws += ExecuteBeforeCameraRender;
    }

    protected override void Update() => _frameCount++;

    protected override void OnDisable()
    {
        _renderer?.CameraDraws -= ExecuteBeforeCameraRender;
        _reflectionTexture?.Dispose();
        _reflectionTexture = null;
        MirrorMaterial.SetTexture("_ReflectionTex", null);
        foreach (var camera in _reflectionCameras.Values.Where(static camera => camera.Exists()))
            camera.Object.Destroy();
        _reflectionCameras.Clear();
    }

    private void ExecuteBeforeCameraRender(Camera camera)
    {
        if (!EnableMirror || _insideRendering || _frameCount % Math.Max(1, RenderEveryNthFrame) != 0 || !CanSeeMirror(camera))
            return;
        _insideRendering = true; // Mirrors do not show each other.
        try
        {
            RenderReflectionCamera(camera);
            SetMirrorMaterialProps(camera);
        }
        finally
        {
            _insideRendering = false;
        }
    }

    private bool CanSeeMirror(Camera camera) =>
        Vector3.Dot(camera.Transform.Position - MirrorObject.Transform.Position, Normal) > 0
        && MirrorObject.FindAllInChildren<MeshRenderer>().Exists(surface =>
            (camera.LayerMask >> surface.Object.Layer & 1) == 1 && camera.Sees(surface.Bounds));

    private void RenderReflectionCamera(Camera camera)
    {
        var reflection = CreateMirrorObjects(camera);
        UpdateCameraModes(camera, reflection);
        var place = MirrorObject.Transform.Position + Normal * PlaneAdjust;
        var plane = new Plane(Normal, -Vector3.Dot(Normal, place) - ClipPlaneOffset);
        var reflect = MirrorMatrices.CalculateReflectionMatrix(plane);
        var view = reflect * camera.View;
        reflection.OwnView = view;
        reflection.Transform.Position = Vector3.Transform(camera.Transform.Position, reflect);
        reflection.OwnProjection = MirrorMatrices.MakeProjectionMatrixOblique(
            camera.Projection, MirrorMatrices.CameraSpacePlane(view, place + Normal * ClipPlaneOffset, Normal));
        _renderer!.Draw(reflection);
    }

    private void SetMirrorMaterialProps(Camera camera)
    {
        MirrorMaterial.SetTexture("_ReflectionTex", _reflectionTexture);
        MirrorMaterial.SetFloat("Upright", camera.Target is null ? 1 : 0);
    }

    private Camera CreateMirrorObjects(Camera camera)
    {
        var (screenWidth, screenHeight) = camera.PixelSize;
        var (width, height) = SizeFor(TextureSize, ManualSize, screenWidth, screenHeight);
        ManualSize = width;
        if (_reflectionTexture is null || width != _oldTextureSize)
        {
            _reflectionTexture?.Dispose();
            _reflectionTexture = new RenderTexture(width, height);
            _oldTextureSize = width;
        }
        if (_reflectionCameras.TryGetValue(camera, out var known) && known.Exists())
            return known;
        // Switched off: it draws only when it is told to.
        var made = new SceneObject($"Reflection for {camera.Object.Name}", Object).Add<Camera>();
        made.Enabled = false;
        return _reflectionCameras[camera] = made;
    }

    private void UpdateCameraModes(Camera source, Camera destination)
    {
        destination.Target = _reflectionTexture;
        destination.LayerMask = ReflectLayers;
        destination.Clear = ClearMode.Colour;
        destination.Background = MixBlackColor ? Vector4.UnitW : source.Background;
        (destination.Near, destination.Far, destination.FieldOfView) = (source.Near, source.Far, source.FieldOfView);
    }
}
