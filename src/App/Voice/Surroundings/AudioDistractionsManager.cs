using System.Collections;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Timing;
using Mirevo.Voice.Sounds;

namespace Mirevo.Voice.Surroundings;

/// <summary>Plays a noise of the surroundings now and then, to learners who are to practise with distractions.</summary>
public sealed class AudioDistractionsManager : Component
{
    /// <summary>Seconds.</summary>
    private const float FadeTime = 1;

    // With their own volumes, which fading takes away.
    private List<(AudioSource Source, float Volume)> _sources = [];
    private Routine? _distractions;
    private bool _enabled;

    /// <summary>What the current customisation says to "audioDistractions".</summary>
    public required Func<bool> IsWanted { get; init; }

    /// <summary>For the headset, heard from their places.</summary>
    public IReadOnlyList<AudioSource> DistractionSources3D { get; init; } = [];

    public IReadOnlyList<AudioSource> DistractionSources2D { get; init; } = [];

    /// <summary>Seconds between two noises, at least.</summary>
    public float MinInterval { get; init; } = 5;

    public float MaxInterval { get; init; } = 15;

    public void StartDistractions()
    {
        if (_distractions is not { IsDone: false })
            _distractions = StartRoutine(DistractCR());
    }

    public void StopDistractions()
    {
        _distractions?.Stop();
        foreach (var (source, _) in _sources)
        {
            if (source.Exists() && source.IsPlaying)
                source.StopWithFade(FadeTime);
        }
    }

    /// <summary>Follows the customisation, which may have changed.</summary>
    public void SetDistractionsEnabled()
    {
        if (IsWanted() == _enabled)
            return;
        _enabled = !_enabled;
        if (_enabled)
            StartDistractions();
        else
            StopDistractions();
    }

    protected override void OnCreate() =>
        _sources = [.. (AppSettings.Features.VR ? DistractionSources3D : DistractionSources2D)
            .Select(static source => (source, source.Volume))];

    protected override void OnStart() => SetDistractionsEnabled();

    private IEnumerator DistractCR()
    {
        while (true)
        {
            yield return Wait.Seconds(Random.Shared.Between(MinInterval, MaxInterval));
            if (_sources.Count == 0)
                continue;
            var (source, volume) = _sources[Random.Shared.Next(_sources.Count)];
            if (!source.Exists() || source.IsPlaying)
                continue;
            source.Loop = false;
            source.Volume = volume;
            source.Play();
            yield return Wait.While(() => source.IsPlaying);
        }
    }
}
