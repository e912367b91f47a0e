using Mirevo.Engine.Audio;
using Mirevo.Engine.Timing;

namespace Mirevo.Voice.Sounds;

/// <summary>What scenes and props do with their own sources.</summary>
public static class AudioSourceExtensions
{
    /// <summary>Begins in silence. It takes the place of another fade of the source.</summary>
    public static AudioSource PlayWithFade(this AudioSource source, float fadeTime, float endVolume)
    {
        source.Volume = 0;
        source.Play();
        Fade(source, endVolume, fadeTime);
        return source;
    }

    /// <summary>The volume stays at 0 afterwards.</summary>
    public static AudioSource StopWithFade(this AudioSource source, float fadeTime)
    {
        if (fadeTime > 0)
            Fade(source, 0, fadeTime).Then(source.Stop);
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

    internal static Tween<float> Fade(this AudioSource source, float volume, float seconds)
    {
        source.World.Tweens.Kill(source);
        return Tween.Float(source.Volume, volume, seconds, value => source.Volume = value).For(source);
    }

    private static float Vary(float variance) => (2 * Random.Shared.NextSingle() - 1) * variance;
}
