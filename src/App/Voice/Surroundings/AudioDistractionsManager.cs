using System.Collections;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Timing;

namespace Mirevo.Voice.Surroundings;

/// <summary>Plays a noise of the surroundings now and then, to learners who are to practise with distractions.</summary>
public sealed class AudioDistractionsManager : Component
{
    /// <summary>Asked before each noise: customisations change while a room stays.</summary>
    public required Func<bool> IsWanted { get; init; }

    public required IReadOnlyList<AudioSource> DistractionSources { get; init; }

    /// <summary>Seconds between two noises, at least.</summary>
    public float MinInterval { get; init; } = 5;

    public float MaxInterval { get; init; } = 15;

    protected override void OnStart()
    {
        if (DistractionSources.Count > 0)
            StartRoutine(DistractCR());
    }

    private IEnumerator DistractCR()
    {
        while (true)
        {
            yield return Wait.Seconds(Random.Shared.Between(MinInterval, MaxInterval));
            if (!IsWanted())
                continue;
            var source = DistractionSources[Random.Shared.Next(DistractionSources.Count)];
            source.Play();
            yield return Wait.While(() => source.IsPlaying);
        }
    }
}
