/*
 * Drives a fixed set of sources at random, one small batch of changes for each call. The seed is
 * fixed, so the sequence of changes repeats.
 */
using Mirevo.Engine.Audio;
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Tests.Audio;

/// <summary>Many sources, of which some begin, stop, pause and go on at any time.</summary>
internal sealed class Crowd
{
    private readonly Random _random = new(5);
    private readonly AudioClip _clip = Studio.Tone(0.5, hertz: 100);
    private readonly List<AudioSource> _sources =
        [.. Enumerable.Range(0, 20).Select(static _ => new SceneObject("Source").Add<AudioSource>())];

    public void ChangeSome()
    {
        var source = Any();
        source.Clip = _clip;
        // With 20 sources each stays below 0.05, so together they cannot exceed one tone at full
        // volume.
        source.Volume = _random.NextSingle() / _sources.Count;
        source.Play(delay: _random.NextSingle() / 100);
        Any().Stop();
        Any().Pause();
        Any().Resume();
    }

    private AudioSource Any() => _sources[_random.Next(_sources.Count)];
}
