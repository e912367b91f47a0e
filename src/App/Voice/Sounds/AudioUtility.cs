using System.Diagnostics.CodeAnalysis;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Files;
using Mirevo.Voice.Surroundings;

namespace Mirevo.Voice.Sounds;

/// <summary>Makes clips from the bytes of WAV files, evens out their loudness, and plays them without a bank.</summary>
public static class AudioUtility
{
    /// <param name="offsetSamples">What to leave out at the start, counted in each channel.</param>
    /// <exception cref="InvalidDataException">The bytes are damaged or no WAV file.</exception>
    public static AudioClip ToAudioClip(byte[] fileBytes, int offsetSamples, string name)
    {
        var clip = WavReader.Read(fileBytes, name);
        return offsetSamples == 0
            ? clip
            : new AudioClip(name, ReadAll(clip)[(offsetSamples * clip.Channels)..], clip.Channels, clip.Rate);
    }

    /// <summary>The samples of a WAV file, those of one moment side by side.</summary>
    /// <exception cref="InvalidDataException">The bytes are damaged or no WAV file.</exception>
    public static float[] ByteToFloatArrayConversion(byte[] fileBytes) => ReadAll(WavReader.Read(fileBytes, "samples"));

    /// <summary>Changes the clip itself.</summary>
    [return: NotNullIfNotNull(nameof(clip))]
    public static AudioClip? ApplyGain(AudioClip? clip, float gain)
    {
        if (clip is not { Length: > 0 })
            return clip;
        float[] samples = ReadAll(clip);
        for (int i = 0; i < samples.Length; i++)
            samples[i] *= gain;
        clip.Write(samples);
        return clip;
    }

    /// <summary>The loudest sample, whichever its sign.</summary>
    public static float GetPeak(AudioClip? clip) => clip is { Length: > 0 } ? ReadAll(clip).Max(MathF.Abs) : 0;

    /// <summary>Makes the clip itself as loud as it can be; a silent one stays so.</summary>
    [return: NotNullIfNotNull(nameof(clip))]
    public static AudioClip? Normalize(AudioClip? clip) => GetPeak(clip) is > 0 and var peak ? ApplyGain(clip, 1 / peak) : clip;

    /// <summary>Makes the loudest of them as loud as it can be, and the others louder by as much.</summary>
    public static AudioClip?[] Normalize(AudioClip?[] clips)
    {
        float peak = clips.Select(GetPeak).DefaultIfEmpty().Max();
        return peak == 0 ? clips : [.. clips.Select(clip => ApplyGain(clip, 1 / peak))];
    }

    /// <summary>Plays a clip once and leaves nothing behind.</summary>
    public static AudioSource PlayOnceAtPosition(AudioClip clip, Vector3 position, float volume = 1)
    {
        var item = new SceneObject(clip.Name);
        item.Transform.Position = position;
        var source = item.Add<AudioSource>();
        source.Clip = clip;
        source.SpatialBlend = AudioSpatialization.Enabled ? 1 : 0;
        item.Add(new AudioInstance { ID = clip.Name, Source = source, Volume = volume }).Play();
        return source;
    }

    private static float[] ReadAll(AudioClip clip)
    {
        float[] samples = new float[clip.Length * clip.Channels];
        if (samples.Length > 0)
            clip.Read(samples);
        return samples;
    }
}
