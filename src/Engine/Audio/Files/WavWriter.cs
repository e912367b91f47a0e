using System.Buffers.Binary;

namespace Mirevo.Engine.Audio.Files;

/// <summary>Makes WAV files of 16-bit samples.</summary>
public static class WavWriter
{
    private const int HeaderLength = 44;

    public static byte[] Write(AudioClip clip)
    {
        byte[] file = new byte[HeaderLength + clip.Samples.Length * 2];
        WriteHeader(file, clip);
        for (int i = 0; i < clip.Samples.Length; i++)
        {
            short sample = (short)MathF.Round(Math.Clamp(clip.Samples[i], -1, 1) * 32767);
            BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(HeaderLength + i * 2), sample);
        }
        return file;
    }

    private static void WriteHeader(Span<byte> file, AudioClip clip)
    {
        int frame = clip.Channels * 2;
        "RIFF"u8.CopyTo(file);
        BinaryPrimitives.WriteInt32LittleEndian(file[4..], file.Length - 8);
        "WAVEfmt "u8.CopyTo(file[8..]);
        BinaryPrimitives.WriteInt32LittleEndian(file[16..], 16);
        BinaryPrimitives.WriteInt16LittleEndian(file[20..], 1);
        BinaryPrimitives.WriteInt16LittleEndian(file[22..], (short)clip.Channels);
        BinaryPrimitives.WriteInt32LittleEndian(file[24..], clip.Rate);
        BinaryPrimitives.WriteInt32LittleEndian(file[28..], clip.Rate * frame);
        BinaryPrimitives.WriteInt16LittleEndian(file[32..], (short)frame);
        BinaryPrimitives.WriteInt16LittleEndian(file[34..], 16);
        "data"u8.CopyTo(file[36..]);
        BinaryPrimitives.WriteInt32LittleEndian(file[40..], file.Length - HeaderLength);
    }
}
