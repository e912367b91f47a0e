/*
 * Checks the helpers that turn speech bytes into clips and raise clips to full volume. Clip builds
 * short mono clips from given samples, so peaks and lengths can be worked out by hand.
 */
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Files;
using Mirevo.Voice.Sounds;

namespace Mirevo.App.Tests.Voice;

public sealed class AudioUtilityTests
{
    [Fact]
    public void SpeechBytesBecomeAClip()
    {
        // The bytes hold a whole WAV file, yet only its four samples come back. The tolerance
        // allows for what is lost in writing them.
        byte[] bytes = WavWriter.Write(Clip(0, 0.25f, 0.5f, 1));
        Assert.Equal([0, 0.25f, 0.5f, 1], AudioUtility.ByteToFloatArrayConversion(bytes), static (a, b) => Math.Abs(a - b) < 1e-4f);

        // An offset of one sample leaves three of the four, and the rate is taken from the bytes.
        var clip = AudioUtility.ToAudioClip(bytes, offsetSamples: 1, "answer");
        Assert.Equal(("answer", 3, 24000), (clip.Name, clip.Length, clip.Rate));
    }

    [Fact]
    public void ClipsGetLouderTogether()
    {
        var loud = Clip(0.5f, -0.25f);
        var quiet = Clip(0.1f, -0.25f);
        // The loudest peak, 0.5, sets one factor of 2 for all, so the quiet clip goes from 0.25 to
        // 0.5 and not to 1. A null keeps its place in the list.
        var both = AudioUtility.Normalize([loud, null, quiet]);
        Assert.Equal(1, AudioUtility.GetPeak(both[0]));
        Assert.Null(both[1]);
        Assert.Equal(0.5f, AudioUtility.GetPeak(quiet));
    }

    [Fact]
    public void SilenceStaysSilent()
    {
        var silent = Clip(0, 0);
        Assert.Equal(0, AudioUtility.GetPeak(AudioUtility.Normalize(silent)));
        // Without a peak there is nothing to divide by, and the same array comes back.
        AudioClip?[] all = [silent, null];
        Assert.Same(all, AudioUtility.Normalize(all));
        Assert.Null(AudioUtility.Normalize((AudioClip?)null));
    }

    private static AudioClip Clip(params float[] samples) => new("clip", samples, channels: 1, rate: 24000);
}
