/*
 * Remembers each source's volume at creation, then mutes it; the fades work from that list, so
 * sources added later are not covered.
 */
using Mirevo.Engine.Audio;
using Mirevo.Voice.Sounds;

namespace Mirevo.Voice.Surroundings;

/// <summary>Keeps all sounds on its object and below it silent until somebody fades them in.</summary>
public sealed class GroupAudioFader : Component
{
    private List<(AudioSource Source, float Volume)> _initialVolumes = [];

    /// <summary>Seconds.</summary>
    public float FadeTime { get; init; } = 0.5f;

    public void FadeIn()
    {
        foreach (var (source, volume) in _initialVolumes)
            source.PlayWithFade(FadeTime, volume);
    }

    public void FadeOut()
    {
        // The sources end at volume 0, but FadeIn can follow again because it aims for the
        // remembered volumes.
        foreach (var (source, _) in _initialVolumes)
            source.StopWithFade(FadeTime);
    }

    protected override void OnCreate()
    {
        // If disabled at this point, the list stays empty: the sources keep their volumes and both
        // fades do nothing.
        if (!Enabled)
            return;
        _initialVolumes = [.. Object.FindAllInChildren<AudioSource>().Select(static source => (source, source.Volume))];
        foreach (var (source, _) in _initialVolumes)
            source.Volume = 0;
    }
}
