namespace Mirevo.Voice.Surroundings;

/// <summary>Has one set of sounds for ears that can tell where they come from, and another for loudspeakers.</summary>
public abstract class AudioSwitcher : Component
{
    public SceneObject? SpatializedAudioParent { get; init; }

    public SceneObject? NonSpatializedAudioParent { get; init; }

    protected abstract bool IsSpatialized { get; }

    protected void Switch(bool isSpatialized)
    {
        SpatializedAudioParent?.ActiveSelf = isSpatialized;
        NonSpatializedAudioParent?.ActiveSelf = !isSpatialized;
    }

    protected override void OnStart() => Switch(IsSpatialized);
}

/// <summary>Chooses by the device.</summary>
public sealed class AudioPlatformSwitcher : AudioSwitcher
{
    protected override bool IsSpatialized => AppSettings.Features.VR;
}

/// <summary>Chooses by what the unit wants, and when it is told to.</summary>
public sealed class AudioSpatializationSwitcher : AudioSwitcher
{
    protected override bool IsSpatialized => AudioSpatialization.Enabled;

    public void ToggleSpatializedAudioParents() => Switch(SpatializedAudioParent is not { ActiveInTree: true });
}
