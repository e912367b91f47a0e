using Mirevo.Engine.Audio;

namespace Mirevo.Voice.Surroundings;

/// <summary>A sound that is all around, such as rain, and comes from no place.</summary>
public sealed class AudioField : Component
{
    private AudioSource? _audioSource;

    public required AudioClip AudioClipAbisonic { get; init; }

    /// <summary>As soon as the scene begins.</summary>
    public bool PlayOnAwake { get; init; } = true;

    public float Volume { get; init; } = 1;

    /// <summary>Not without a headset.</summary>
    public bool VROnly { get; init; } = true;

    public MixerGroup MixerGroup { get; init; } = MixerGroup.Environmental;

    public void Play()
    {
        if (VROnly && !AppSettings.Features.VR)
            return;
        _audioSource ??= Object.Add(new AudioSource { Clip = AudioClipAbisonic, Loop = true, Volume = Volume, Group = MixerGroup });
        _audioSource.Play();
    }

    protected override void OnStart()
    {
        if (PlayOnAwake)
            Play();
    }

    protected override void OnDestroy() => _audioSource?.Destroy();
}
