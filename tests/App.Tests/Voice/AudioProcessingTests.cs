/*
 * Checks the arithmetic on recorded sound: turning samples into 16-bit numbers, changing the rate,
 * cutting the end of a take, and working out length and size from a format. The expected values
 * are written out, so a change in rounding or at the edges shows.
 */
using Mirevo.Engine.Audio;
using Mirevo.Voice.Recording;

namespace Mirevo.App.Tests.Voice;

public sealed class AudioProcessingTests
{
    [Fact]
    public void SamplesBecomeNumbersOfSixteenBits()
    {
        // Samples are limited to -1 to 1, multiplied by 32767 and cut off, not rounded: 0.5 gives
        // 16383.5 and so 16383, and 2 counts as 1.
        byte[] bytes = AudioProcessor.ConvertToInt16Bytes([1, -1, 0.5f, 2]);
        Assert.Equal([32767, -32767, 16383, 32767], Enumerable.Range(0, 4).Select(i => BitConverter.ToInt16(bytes, i * 2)));
    }

    /// <summary>
    /// From 48000 to 16000 every third sample is taken. Doubling the rate puts means in between,
    /// and the last position, 8.5, lies past the end and repeats the 8.
    /// </summary>
    [Theory]
    [InlineData(48000, 16000, new float[] { 0, 3, 6 })]
    [InlineData(16000, 32000, new float[] { 0, 0.5f, 1, 1.5f, 2, 2.5f, 3, 3.5f, 4, 4.5f, 5, 5.5f, 6, 6.5f, 7, 7.5f, 8, 8 })]
    [InlineData(16000, 16000, new float[] { 0, 1, 2, 3, 4, 5, 6, 7, 8 })]
    public void AnotherRateKeepsTheSound(int from, int to, float[] expected) =>
        Assert.Equal(expected, AudioProcessor.Resample([0, 1, 2, 3, 4, 5, 6, 7, 8], from, to));

    /// <summary>
    /// The take has 160000 / 16000 = 10 s. Cutting 1.5 s leaves 8.5, but a cut that would leave
    /// nothing is not made at all.
    /// </summary>
    [Theory]
    [InlineData(0, 10)]
    [InlineData(1.5f, 8.5f)]
    [InlineData(10, 10)]
    public void ATakeIsCutButNeverAway(float trim, float seconds)
    {
        using var app = new TestApp();
        var take = AudioClip.Silent("take", length: 160000, channels: 1, rate: 16000);
        Assert.Equal(seconds, AudioProcessor.TrimEnd(take, trim).Seconds);
    }

    [Fact]
    public void FormatsTellLengthAndSize()
    {
        var format = AudioFormat.CDQuality;
        // One second takes 44100 × 2 channels × 2 bytes = 176400 bytes, so 88200 bytes last half a
        // second.
        Assert.Equal(("44100Hz, 16-bit, Stereo, PCM", 0.5, 176400), ($"{format}", format.CalculateDuration(88200), format.CalculateBytes(1)));
    }
}
