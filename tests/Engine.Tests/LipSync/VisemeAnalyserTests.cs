/*
 * Plays a recorded line to VisemeAnalyser and checks which mouth shape gets the greatest
 * influence. Hear feeds the sound in steps of 20 ms, as a running game would, and StrongestOf
 * reads the result after the last step. One test passes a spectrum instead of samples, and another
 * adds faint noise to see that the mouth closes.
 */
using Mirevo.Engine.Hosting;
using Mirevo.Engine.LipSync;

namespace Mirevo.Engine.Tests.LipSync;

/// <summary>The recorded line is "Thank you for coming in, Robin. Before we start: what drew you to this job?"</summary>
public sealed class VisemeAnalyserTests
{
    private const int Rate = 16000;
    /// <summary>
    /// 320 samples, which last the 0.02 seconds that Hear passes along.
    /// </summary>
    private const int Step = Rate / 50;

    private static readonly Lazy<float[]> _line = new(static () =>
    {
        // Read once for all tests. The samples start after a header of 44 bytes and have 16 bits
        // each; dividing by 32768 brings them to between -1 and 1.
        byte[] wave = File.ReadAllBytes(ContentFolder.PathOf("speech/samuel_greeting.wav"));
        return [.. Enumerable.Range(0, (wave.Length - 44) / 2).Select(i => BitConverter.ToInt16(wave, 44 + 2 * i) / 32768f)];
    });

    [Theory]
    [InlineData(0.38, Viseme.AA)] // thank
    [InlineData(1.63, Viseme.Silence)] // the pause before "Robin"
    [InlineData(2.42, Viseme.FF)] // before
    [InlineData(2.92, Viseme.SS)] // start
    [InlineData(3.16, Viseme.AA)] // start
    [InlineData(4.82, Viseme.AA)] // job
    public void LipsFollowASpokenLine(float time, Viseme expected)
    {
        foreach (var accuracy in Enum.GetValues<Accuracy>())
        {
            var analyser = new VisemeAnalyser(VoiceType.Male, accuracy);
            // The analyser hears the line from its start, so earlier sounds can have their effect.
            // At 0.38 seconds that is 6080 samples, or 19 steps.
            Hear(analyser, _line.Value.AsSpan(0, (int)(time * Rate)));
            Assert.Equal(expected, StrongestOf(analyser));
        }
    }

    [Fact]
    public void ALongSpectrumGivesTheSameSlowSounds()
    {
        const int Size = 4096; // 8192 samples, half of them a single open vowel.
        var fromSamples = new SpeechSpectrum();
        // The 512 samples that end at 4.82 seconds, inside the vowel of "job".
        fromSamples.Measure(_line.Value.AsSpan((int)(4.82f * Rate) - 512, 512), Rate);
        float[] amplitudes = new float[Size];
        // Repeats the measured amplitudes to fill the longer array, so it has the same shape with
        // finer steps of 8000 / 4096, about 1.95 Hz.
        for (int i = 0; i < Size; i++)
            amplitudes[i] = fromSamples.Amplitudes[i * fromSamples.Amplitudes.Length / Size];
        var analyser = new VisemeAnalyser(VoiceType.Male);
        for (int i = 0; i < 5; i++)
            analyser.HearSpectrum(amplitudes, Rate / 2f / Size, 0.02f);

        Assert.Equal(Viseme.AA, StrongestOf(analyser));
    }

    [Fact]
    public void RoomNoiseAfterTheLineLeavesTheMouthClosed()
    {
        var analyser = new VisemeAnalyser(VoiceType.Male);
        Hear(analyser, _line.Value);
        var random = new Random(1);
        // Ten seconds of noise no louder than 0.001, with a fixed seed so each run hears the same.
        Hear(analyser, [.. Enumerable.Range(0, 10 * Rate).Select(_ => (random.NextSingle() - 0.5f) * 0.002f)]);

        Assert.Equal(Viseme.Silence, StrongestOf(analyser));
        Assert.Equal(1, analyser.Influences.ToArray().Sum(), 1e-3);
    }

    private static void Hear(VisemeAnalyser analyser, ReadOnlySpan<float> sound)
    {
        // Each call gets all the sound so far, not just the newest step. A remainder shorter than
        // a step is not heard.
        for (int end = Step; end <= sound.Length; end += Step)
            analyser.Hear(sound[..end], Rate, 0.02f);
    }

    /// <summary>
    /// The index of an influence is the value of its viseme; if two are equal, the first wins.
    /// </summary>
    private static Viseme StrongestOf(VisemeAnalyser analyser) =>
        (Viseme)analyser.Influences.IndexOf(analyser.Influences.ToArray().Max());
}
