/*
 * Turns the bytes of a WAV file into a clip of float samples. Read takes the format chunk first,
 * because its sample code, bit depth and channel count decide how Decode treats the data chunk.
 * Find searches from the first chunk each time, so the order of the two in the file does not
 * matter. A missing chunk, or one that claims more bytes than are left, ends in an
 * InvalidDataException.
 */
using System.Buffers.Binary;
using System.Runtime.CompilerServices;

namespace Mirevo.Engine.Audio.Files;

/// <summary>Reads WAV files of 8, 16, 24 or 32 bits and of floating-point numbers.</summary>
public static class WavReader
{
    private const int WholeNumbers = 1;
    private const int Float = 3;
    private const int Extensible = 0xFFFE;

    /// <exception cref="InvalidDataException">The bytes are no such file, or sizes in them cannot be.</exception>
    public static AudioClip Read(ReadOnlySpan<byte> file, string name)
    {
        var format = Find(file, "fmt "u8);
        if (format.Length < 16)
            throw new InvalidDataException($"\"{name}\" has a format chunk of {format.Length} bytes.");
        int code = BinaryPrimitives.ReadUInt16LittleEndian(format);
        int channels = BinaryPrimitives.ReadUInt16LittleEndian(format[2..]);
        int rate = BinaryPrimitives.ReadInt32LittleEndian(format[4..]);
        int bits = BinaryPrimitives.ReadUInt16LittleEndian(format[14..]);
        if (channels == 0 || rate <= 0)
            throw new InvalidDataException($"\"{name}\" has {channels} channels at {rate} Hz.");
        // The extensible format keeps the actual code at offset 24, so 26 bytes must be there to
        // read it.
        if (code == Extensible && format.Length >= 26)
            code = BinaryPrimitives.ReadUInt16LittleEndian(format[24..]);
        if (code is not (WholeNumbers or Float))
            Log.Warning("Audio", $"Unknown wav code format:{code}");
        return new AudioClip(name, Decode(Find(file, "data"u8), bits, channels, code == Float), channels, rate);
    }

    /// <summary>The chunk with this name, wherever it stands among others.</summary>
    private static ReadOnlySpan<byte> Find(ReadOnlySpan<byte> file, ReadOnlySpan<byte> name)
    {
        // "RIFF", the size of the file and "WAVE" come first.
        for (long at = 12; at + 8 <= file.Length;)
        {
            var header = file.Slice((int)at, 8);
            uint size = BinaryPrimitives.ReadUInt32LittleEndian(header[4..]);
            at += 8;
            if (header.StartsWith(name))
            {
                // Compared before the cast to int, so a size beyond int.MaxValue throws here and
                // does not become a negative length.
                return size <= file.Length - at
                    ? file.Slice((int)at, (int)size)
                    : throw new InvalidDataException($"A chunk claims {size} bytes, and {file.Length - at} are left.");
            }
            // Chunks are padded to an even length that their size leaves out: after 5 bytes, the
            // next header is 6 further on.
            at += size + size % 2;
        }
        throw new InvalidDataException($"There is no chunk \"{System.Text.Encoding.ASCII.GetString(name)}\".");
    }

    // PERF: the application's sounds are read at its start, when code is not yet optimised by itself.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static float[] Decode(ReadOnlySpan<byte> data, int bits, int channels, bool isFloat)
    {
        if (bits is not (8 or 16 or 24 or 32))
            throw new InvalidDataException($"{bits} bit depth is not supported.");
        int width = bits / 8;
        // Only whole frames count: 11 bytes of 16-bit stereo give 11 / 4 * 2 = 4 samples, and the
        // last 3 bytes are dropped.
        float[] samples = new float[data.Length / (width * channels) * channels];
        for (int i = 0; i < samples.Length; i++)
        {
            var sample = data[(i * width)..];
            // 8-bit samples are unsigned around 128, the wider ones signed. The bytes of a 24-bit
            // sample go to the top of an int, which brings its sign along: 00 00 40 becomes
            // 0x40000000, or 0.5.
            samples[i] = bits switch
            {
                8 => (sample[0] - 128) / 127f,
                16 => BinaryPrimitives.ReadInt16LittleEndian(sample) / 32767f,
                24 => (sample[0] << 8 | sample[1] << 16 | sample[2] << 24) / 2147483648f,
                _ when isFloat => BinaryPrimitives.ReadSingleLittleEndian(sample),
                _ => BinaryPrimitives.ReadInt32LittleEndian(sample) / 2147483648f,
            };
        }
        return samples;
    }
}
