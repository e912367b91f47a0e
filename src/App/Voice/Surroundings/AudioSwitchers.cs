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

/// <summary>Of two objects with sounds, shows one with a headset and the other without.</summary>
public sealed class AudioPlatformSwitcher : AudioSwitcher
{
    protected override bool IsSpatialized => AppSettings.Features.VR;
}

/// <summary>Of two objects with sounds, shows the one whose sounds come from places if the unit has such sounds, and otherwise the other.</summary>
public sealed class AudioSpatializationSwitcher : AudioSwitcher
{
    protected override bool IsSpatialized => AudioSpatialization.Enabled;

    public void ToggleSpatializedAudioParents() => Switch(SpatializedAudioParent is not { ActiveInTree: true });
}
