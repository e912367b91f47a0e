using System.Collections;
using Mirevo.Avatars;
using Mirevo.Avatars.Faces;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Environments;
using Mirevo.SceneStaging.Rig;
using Mirevo.Voice.Recording;
using Mirevo.Voice.Sounds;

namespace Mirevo.SceneStaging.Mirrors;

/// <summary>
/// Puts a mirror before the learner, or films them for a screen in the room. Meanwhile their voice moves the mouth of their
/// body. Everything that shows lies below this object, which is what gets moved.
/// </summary>
public sealed class MirrorController : Singleton<MirrorController>
{
    /// <summary>Of <see cref="MirrorConfig.ID"/>: a camera that films the learner for a screen.</summary>
    public const string Screen = "tv";

    private const string MIRROR_SHOW_ANIM = "Show";
    private const string MIRROR_HIDE_ANIM = "Hide";
    private const string MIRROR_SHOW_SOUND = "mirroropen";
    private const float HideSeconds = 2;
    private const float WideView = 60;
    private const float BelowEyes = 0.2f;

    private MirrorConfig? _currentConfig;
    private CameraMirrorLight? _currentMirrorLight;
    private RenderTexture? _renderTexture;
    private Routine? _hiding;
    private bool _listens;

    public enum ReflectionTypes
    {
        /// <summary>A camera draws into a picture on a surface.</summary>
        Camera,
        Mirror,
    }

    public bool EnableReflection { get; private set; }

    public ReflectionTypes ReflectionType { get; set; }

    /// <summary>Farther mirrors get a smaller picture.</summary>
    public bool DynamicResolution { get; init; }

    public float MirrorQualityScale { get; init; } = 1;

    /// <summary>Metres by which what a mirror shows comes nearer at zoom 1.</summary>
    public float MaxZoomAmount { get; init; } = 3;

    /// <summary>Part of the name of the material that shows what a camera films.</summary>
    public string ReflectCameraMaterial { get; init; } = "";

    public MirroredSurfaceRenderer? MirroredSurfaceRenderer { get; set; }

    public List<MirrorConfig> MirrorConfigs { get; init; } = [];

    /// <summary>From 0 to 1.</summary>
    public float Zoom
    {
        get => _currentConfig?.Zoom ?? 0;
        set => _currentConfig?.Zoom = value;
    }

    private static VoiceLipSync? Mouth => AvatarManager.Instance?.UserAvatar?.LipSync;

    /// <param name="location">Null for the place of the learner's seat.</param>
    public void ShowMirror(string mirrorConfigID, SceneObject? location = null)
    {
        if (MirrorConfigs.Find(config => config.ID == mirrorConfigID) is not { } config)
        {
            Log.Error("Mirror", $"Could not find mirror config with ID: {mirrorConfigID}");
            return;
        }
        _hiding?.Stop();
        if (_currentConfig is { } before && before != config)
        {
            before.ParentObj.ActiveSelf = false;
            TurnOffScreen(before);
        }
        _currentConfig = config;
        if (config.ID == Screen)
            ShowOnScreen(config);
        config.ParentObj.ActiveSelf = true;
        PositionMirror(config, location);
        EnableReflection = true;
        if (ReflectionType == ReflectionTypes.Camera)
            InitRenderTexture(config);
        if (DynamicResolution)
            CalculateMirrorTextureSize();
        config.Animator?.Play(MIRROR_SHOW_ANIM);
        AudioController.Instance?.Play(MIRROR_SHOW_SOUND, Transform.Position);
        SetVoiceDriven(true);
    }

    public void HideMirror()
    {
        if (_currentConfig is not { } config)
            return;
        config.Animator?.Play(MIRROR_HIDE_ANIM);
        _hiding?.Stop();
        _hiding = StartRoutine(DisableCR());
        TurnOffScreen(config);
        SetVoiceDriven(false);
    }

    /// <summary>At once.</summary>
    public void Disable()
    {
        EnableReflection = false;
        foreach (var config in MirrorConfigs)
            config.ParentObj.ActiveSelf = false;
    }

    protected override void OnCreate()
    {
        MirroredSurfaceRenderer ??= Object.Find<MirroredSurfaceRenderer>();
        Disable();
    }

    protected override void Update()
    {
        bool isMirror = ReflectionType == ReflectionTypes.Mirror;
        MirroredSurfaceRenderer?.EnableMirror = isMirror && EnableReflection;
        if (isMirror)
            MirroredSurfaceRenderer?.PlaneAdjust = Zoom * MaxZoomAmount;
        if (_currentConfig?.ReflectCamera is not { } camera)
            return;
        camera.Enabled = !isMirror && EnableReflection;
        camera.FieldOfView = WideView * (1 - 0.5f * Math.Clamp(Zoom, 0, 1));
    }

    protected override void OnDestroy()
    {
        SetVoiceDriven(false);
        _renderTexture?.Dispose();
    }

    private void ShowOnScreen(MirrorConfig config)
    {
        config.RenderSurface?.Object.ActiveSelf = true;
        _currentMirrorLight = World.Scenes.Find<CameraMirrorLight>(); // Whatever in the room it stands on.
        _currentMirrorLight?.TurnOn();
    }

    private void TurnOffScreen(MirrorConfig config)
    {
        if (config.ID != Screen)
            return;
        config.RenderSurface?.Object.ActiveSelf = false;
        _currentMirrorLight?.TurnOff();
    }

    private void PositionMirror(MirrorConfig config, SceneObject? location)
    {
        var eyes = PlayerRigManager.Instance?.ActiveRig.EyeTransform;
        if (location is not null)
            Transform.Place(location.Transform.Position, config.AllowMirrorSurfaceRotation ? location.Transform.Rotation : Transform.Rotation);
        else if (EnvironmentManager.Instance?.GetUserSeat()?.MirrorLocation is { } mark)
            Transform.Place(mark.Position with { Y = (eyes?.Position.Y ?? mark.Position.Y) - BelowEyes }, mark.Rotation);
        else if (World.Scenes.FindObject("MirrorLocation")?.Transform is { } place)
            Transform.Place(place.Position, place.Rotation);
        if (eyes is null)
            return;
        if (config.AllowMirrorSurfaceRotation)
            Transform.LookAt(eyes.Position with { Y = Transform.Position.Y });
        Transform.Rotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI); // Surfaces are looked at along their z.
    }

    private void InitRenderTexture(MirrorConfig config)
    {
        _renderTexture ??= new RenderTexture((int)config.Resolution.X, (int)config.Resolution.Y);
        if (config.RenderSurface is { } surface)
        {
            int slot = Array.FindIndex(
                surface.Materials, material => material.Name.Contains(ReflectCameraMaterial, StringComparison.Ordinal));
            if (slot >= 0)
                surface.OwnMaterial(slot).Texture = _renderTexture;
        }
        config.ReflectCamera?.Target = _renderTexture;
    }

    /// <summary>As many pixels as the mirror covers on the screen, and never more than that has.</summary>
    private void CalculateMirrorTextureSize()
    {
        if (Camera.Main is not { } camera || MirroredSurfaceRenderer is not { } mirror || ReflectionType != ReflectionTypes.Mirror)
            return;
        float distance = Vector3.Distance(camera.Transform.Position, Transform.Position);
        mirror.TextureSize = MirroredSurfaceRenderer.TextureSizeType.Manual;
        mirror.ManualSize = SizeAt(distance, camera.FieldOfView, camera.PixelSize, MirrorQualityScale);
    }

    public static int SizeAt(float distance, float fieldOfView, (int Width, int Height) screen, float quality) => (int)Math.Min(
        screen.Width, screen.Height * 57.29578f / (distance * fieldOfView) * quality);

    private IEnumerator DisableCR()
    {
        yield return Wait.Seconds(HideSeconds);
        Disable();
    }

    /// <summary>The mouth of the learner's body follows the microphone, which has to be open for that.</summary>
    private void SetVoiceDriven(bool state)
    {
        if (Mouth is { } mouth)
            (mouth.InputSource, mouth.LipsyncActive) = (VoiceLipSync.VoiceInput.Microphone, state);
        if (state == _listens || MVMicrophone.Instance is not { } microphone)
            return;
        _listens = state;
        if (!state)
            microphone.End();
        else if (microphone.HasMicrophonePermission())
            microphone.StartMicrophone();
        else
            _listens = false;
    }
}
