using Mirevo.Engine.Audio;

namespace Mirevo.Voice.Surroundings;

/// <summary>The sound that fills a place, all the time and from everywhere.</summary>
public sealed class AudioField : Component
{
    public required AudioClip Clip { get; init; }

    public bool PlayOnAwake { get; init; } = true;

    public float Volume { get; init; } = 1;

    /// <summary>Silent without a headset.</summary>
    public bool VROnly { get; init; } = true;

    public MixerGroup MixerGroup { get; init; } = MixerGroup.Ambience;

    /// <summary>Each call adds another layer.</summary>
    public void Play()
    {
        if (VROnly && !AppSettings.Features.VR)
            return;
        var source = Object.Add<AudioSource>();
        source.Clip = Clip;
        source.Group = MixerGroup;
        source.Loop = true;
        source.Volume = Volume;
        source.Play();
    }

    protected override void OnStart()
    {
        if (PlayOnAwake)
            Play();
    }
}
