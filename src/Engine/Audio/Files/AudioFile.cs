using NLayer;
using NVorbis;

namespace Mirevo.Engine.Audio.Files;

/// <summary>Reads WAV, Ogg Vorbis and MP3, and writes WAV.</summary>
public static class AudioFile
{
    /// <exception cref="InvalidDataException">The file is damaged or no sound.</exception>
    public static AudioClip Load(string path) =>
        Decode(File.ReadAllBytes(path), Path.GetFileNameWithoutExtension(path));

    /// <summary>Tells the kind by the first bytes, not by a name.</summary>
    /// <exception cref="InvalidDataException">The bytes are damaged or no sound.</exception>
    public static AudioClip Decode(byte[] bytes, string name)
    {
        if (bytes.AsSpan().StartsWith("RIFF"u8))
            return WavReader.Read(bytes, name);
        try
        {
            return bytes.AsSpan().StartsWith("OggS"u8) ? DecodeVorbis(bytes, name) : DecodeMp3(bytes, name);
        }
        catch (Exception error) when (error is ArgumentException or InvalidDataException)
        {
            throw new InvalidDataException("this is no WAV, Ogg Vorbis or MP3 file", error);
        }
    }

    /// <summary>Saves 16-bit samples after a header of 44 bytes.</summary>
    public static void Save(string path, AudioClip clip) => File.WriteAllBytes(path, WavWriter.Write(clip));

    private static AudioClip DecodeVorbis(byte[] bytes, string name)
    {
        using var reader = new VorbisReader(new MemoryStream(bytes));
        return new AudioClip(name, ReadAll(reader.ReadSamples), reader.Channels, reader.SampleRate);
    }

    private static AudioClip DecodeMp3(byte[] bytes, string name)
    {
        using var reader = new MpegFile(new MemoryStream(bytes));
        return new AudioClip(name, ReadAll(reader.ReadSamples), reader.Channels, reader.SampleRate);
    }

    private static float[] ReadAll(Func<float[], int, int, int> read)
    {
        var samples = new List<float>();
        float[] block = new float[48000];
        for (int count; (count = read(block, 0, block.Length)) > 0;)
            samples.AddRange(block.AsSpan(0, count));
        return [.. samples];
    }
}
