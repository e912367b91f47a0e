/*
 * Checks clips in memory, and the reading and writing of sound files. Most WAV input is built by
 * Wav, a small writer whose header can also claim a wrong length, while the compressed files lie
 * beside the tests. Input that is no sound must end in InvalidDataException.
 */
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Files;

namespace Mirevo.Engine.Tests.Audio;

public sealed class ClipTests
{
    [Fact]
    public void ReadingAndWritingGoOnAtTheStart()
    {
        var clip = AudioClip.Silent("loop", length: 4, channels: 2, rate: 8000);
        // Start counts moments, not single samples. Moment 3 is the last of four, so the first
        // pair goes there and the second wraps to moment 0. Reading ten samples from 3 then gives
        // moments 3, 0, 1, 2 and 3.
        clip.Write([0.1f, 0.2f, 0.3f, 0.4f], start: 3);
        float[] samples = new float[10];
        clip.Read(samples, start: 3);
        Assert.Equal([0.1f, 0.2f, 0.3f, 0.4f, 0, 0, 0, 0, 0.1f, 0.2f], samples);
    }

    /// <summary>
    /// Code 1 stands for whole numbers, 3 for floats. Eight bits are unsigned around 128 and
    /// divided by 127: 255 gives 1, and 0 gives -128 / 127 = -1.00787. The lowest value may thus
    /// pass -1 slightly.
    /// </summary>
    [Theory]
    [InlineData(1, 8, new byte[] { 128, 255, 0 }, new[] { 0, 1, -1.00787f })]
    [InlineData(1, 16, new byte[] { 0xFF, 0x7F, 0, 0x80 }, new[] { 1, -1.00003f })]
    [InlineData(1, 24, new byte[] { 0, 0, 0x80, 0, 0, 0x40 }, new[] { -1, 0.5f })]
    [InlineData(1, 32, new byte[] { 0, 0, 0, 0x80, 0, 0, 0, 0x40 }, new[] { -1, 0.5f })]
    [InlineData(3, 32, new byte[] { 0, 0, 0, 0x3F }, new[] { 0.5f })]
    public void WavSamplesOfEveryKind(short code, short bits, byte[] data, float[] expected)
    {
        var clip = AudioFile.Decode(Wav(code, bits, data), "test");
        Assert.Equal(24000, clip.Rate);
        float[] samples = new float[clip.Length];
        clip.Read(samples);
        Assert.Equal(expected.Length, samples.Length);
        Assert.All(samples, (sample, i) => Assert.Equal(expected[i], sample, 1e-5f));
    }

    /// <summary>
    /// The data has 4 bytes, so 5 is the smallest claim that is too large. The largest int would
    /// overflow if a position were added to it unchecked.
    /// </summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(5)]
    [InlineData(int.MaxValue)]
    public void AWavFileThatClaimsMoreThanItHasIsRefused(int dataLength) =>
        Assert.Throws<InvalidDataException>(() => AudioFile.Decode(Wav(1, 16, new byte[4], dataLength), "test"));

    [Fact]
    public void OtherChunksAreSkipped()
    {
        byte[] plain = Wav(1, 16, [0, 0x40]);
        byte[] list = [.. "LIST"u8, 3, 0, 0, 0, 1, 2, 3, 0]; // An odd length is filled up.
        // The first 12 bytes are the file's header and the next 24 the format chunk, so the extra
        // chunk comes once before the format and once before the data.
        var clip = AudioFile.Decode([.. plain[..12], .. list, .. plain[12..36], .. list, .. plain[36..]], "test");
        Assert.Equal(1, clip.Length);
    }

    [Fact]
    public void ASavedClipComesBackTheSame()
    {
        string path = Path.GetTempFileName();
        var clip = new AudioClip("take", [0, 0.5f, -0.5f, 1, -1, 0.25f], channels: 2, rate: 16000);
        AudioFile.Save(path, clip);
        // A header of 44 bytes and six samples of 16 bits.
        Assert.Equal(44 + 12, new FileInfo(path).Length);

        var loaded = AudioFile.Load(path);
        File.Delete(path);
        Assert.Equal((2, 16000, 3), (loaded.Channels, loaded.Rate, loaded.Length));
        float[] samples = new float[6];
        loaded.Read(samples);
        // In 16 bits 0.5 has no exact value, so one step of difference is allowed.
        Assert.Equal(0.5f, samples[1], 1 / 32767f);
        Assert.Equal(-1, samples[4]);
    }

    [Theory]
    [InlineData("tone.ogg")]
    [InlineData("tone.mp3")]
    public void CompressedFilesAreRead(string file)
    {
        var clip = AudioFile.Load(Path.Combine(AppContext.BaseDirectory, "Audio", file));
        Assert.Equal((1, 24000), (clip.Channels, clip.Rate));
        // Encoders may pad a sound, so its length is only roughly known.
        Assert.Equal(0.5, clip.Seconds, 0.1);
        float[] samples = new float[4800];
        // Reads 0.2 s from the middle, away from the ends.
        clip.Read(samples, start: 4800);
        Assert.Equal(0.5, samples.Max(), 0.05);
    }

    [Theory]
    [InlineData("")]
    [InlineData("no sound at all, but a text that somebody gave this name")]
    [InlineData("OggS and then nothing that fits")]
    [InlineData("RIFF")]
    public void WhatIsNoSoundIsRefused(string text) =>
        Assert.Throws<InvalidDataException>(() => AudioFile.Decode(System.Text.Encoding.ASCII.GetBytes(text), "test"));

    /// <summary>
    /// Writes one channel at 24000 Hz. A given dataLength replaces the true one in the header only,
    /// and the data stays as it is.
    /// </summary>
    private static byte[] Wav(short code, short bits, byte[] data, int? dataLength = null)
    {
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        // The question marks fill the place of the file's length, so decoding must not depend on
        // it.
        writer.Write("RIFF????WAVEfmt "u8);
        writer.Write(16);
        writer.Write(code);
        writer.Write((short)1);
        writer.Write(24000);
        writer.Write(24000 * bits / 8);
        writer.Write((short)(bits / 8));
        writer.Write(bits);
        writer.Write("data"u8);
        writer.Write(dataLength ?? data.Length);
        writer.Write(data);
        return file.ToArray();
    }
}
