/*
 * Builds a 16-bit PCM WAV file in memory. Write puts the clip's samples behind the header from
 * MakeHeader, which can also be called alone when the length is not known yet.
 */
using System.Buffers.Binary;

namespace Mirevo.Engine.Audio.Files;

/// <summary>Makes WAV files of 16-bit samples.</summary>
public static class WavWriter
{
    private const int HeaderLength = 44;

    public static byte[] Write(AudioClip clip)
    {
        byte[] file = new byte[HeaderLength + clip.Samples.Length * 2];
        MakeHeader(clip.Rate, clip.Channels, clip.Samples.Length * 2).CopyTo(file, 0);
        for (int i = 0; i < clip.Samples.Length; i++)
        {
            // Clamped first, as louder samples would not fit a short. WavReader divides by the
            // same 32767, so 1 comes back as 1.
            short sample = (short)MathF.Round(Math.Clamp(clip.Samples[i], -1, 1) * 32767);
            BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(HeaderLength + i * 2), sample);
        }
        return file;
    }

    /// <summary>What comes before the samples.</summary>
    /// <param name="length">Bytes of all samples; null while nobody knows how many come.</param>
    public static byte[] MakeHeader(int rate, int channels, int? length = null)
    {
        byte[] header = new byte[HeaderLength];
        // Bytes for one sample of every channel: 4 in stereo, which makes 192000 a second at 48000
        // Hz.
        int frame = channels * 2;
        "RIFF"u8.CopyTo(header);
        // Counts what follows this field: 1000 bytes of samples give 1036. The sum binds before
        // the ??, so an unknown length makes it null and then 0.
        BinaryPrimitives.WriteInt32LittleEndian(header.AsSpan(4), length + HeaderLength - 8 ?? 0);
        "WAVEfmt "u8.CopyTo(header.AsSpan(8));
        BinaryPrimitives.WriteInt32LittleEndian(header.AsSpan(16), 16);
        BinaryPrimitives.WriteInt16LittleEndian(header.AsSpan(20), 1);
        BinaryPrimitives.WriteInt16LittleEndian(header.AsSpan(22), (short)channels);
        BinaryPrimitives.WriteInt32LittleEndian(header.AsSpan(24), rate);
        BinaryPrimitives.WriteInt32LittleEndian(header.AsSpan(28), rate * frame);
        BinaryPrimitives.WriteInt16LittleEndian(header.AsSpan(32), (short)frame);
        BinaryPrimitives.WriteInt16LittleEndian(header.AsSpan(34), 16);
        "data"u8.CopyTo(header.AsSpan(36));
        BinaryPrimitives.WriteInt32LittleEndian(header.AsSpan(40), length ?? 0);
        return header;
    }
}
