using Mirevo.Engine.Audio;
using Mirevo.Engine.Timing;

namespace Mirevo.Voice.Sounds;

/// <summary>What scenes and props do with their own sources.</summary>
public static class AudioSourceExtensions
{
    /// <summary>The volume stays at 0 afterwards.</summary>
    public static AudioSource StopWithFade(this AudioSource source, float fadeTime)
    {
        if (fadeTime > 0)
            Tween.Float(source.Volume, 0, fadeTime, value => source.Volume = value).For(source).Then(source.Stop);
        else
            source.Stop();
        return source;
    }

    /// <summary>Makes repeated sounds differ a little.</summary>
    public static AudioSource Randomise(this AudioSource source, float volumeVariance, float pitchVariance)
    {
        source.Volume = Math.Clamp(source.Volume + Vary(volumeVariance), 0, 1);
        source.Pitch += Vary(pitchVariance);
        return source;
    }

    private static float Vary(float variance) => (2 * Random.Shared.NextSingle() - 1) * variance;
}
