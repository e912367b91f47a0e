/*
 * Checks what audio sources sound like by measuring the samples that Studio writes down: length,
 * loudness, timing and smoothness. A test plays a tone, changes the source, and calls Frame(0)
 * where the change should reach the mixer before any time passes. Listen then runs frames and
 * keeps only what was heard during that call. Heard holds left and right in turn at 48,000 pairs a
 * second, so places in it are twice the sample number.
 */
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Tests.Audio;

public sealed class SourceTests : IDisposable
{
    private readonly Studio _studio = new();

    public void Dispose() => _studio.Dispose();

    [Theory]
    [InlineData(48000, 1)]
    [InlineData(16000, 1)]
    [InlineData(44100, 2)]
    public void AClipLastsItsLengthWhateverItsRate(int rate, float pitch)
    {
        var source = _studio.Play(Studio.Tone(1, rate: rate));
        source.Pitch = pitch;
        _studio.Frame(0);

        // At pitch 2 a quarter of the clip is over in 0.125 s.
        _studio.Listen(0.25 / pitch);
        Assert.Equal(0.25, source.Time, 0.011); // Up to a block ahead of what was heard.
        Assert.True(source.IsPlaying);
        Assert.Equal(0, _studio.Loudness(), 0.2);

        // 0.25 and 0.76 make 1.01 s of the clip, just past its end.
        _studio.Listen(0.76 / pitch);
        Assert.False(source.IsPlaying);
        Assert.Equal(0, source.Time);
        _studio.Listen(0.1);
        Assert.All(_studio.Heard, static sample => Assert.Equal(0, sample));
    }

    [Fact]
    public void APausedSoundGoesOnWhereItWas()
    {
        var source = _studio.Play(Studio.Tone(1));
        _studio.Listen(0.3);

        source.Pause();
        _studio.Frame(0);
        _studio.Listen(1);
        Assert.False(source.IsPlaying);
        Assert.Equal(0.3, source.Time, 0.01);
        Assert.Equal(0, _studio.Heard[^1]);

        source.Resume();
        _studio.Frame(0);
        _studio.Listen(0.3);
        Assert.Equal(0.6, source.Time, 0.02);
    }

    [Fact]
    public void WhatIsHeldCountsAsPlayingAndOnlyNewSoundsAreHeard()
    {
        var old = _studio.Play(Studio.Tone(1, hertz: 1000));
        _studio.Audio.Hold();
        _studio.Listen(2);
        // Two seconds are longer than the clip, so it would have ended had it not been held.
        Assert.True(old.IsPlaying);
        Assert.Equal(0, _studio.Heard[^1]);

        _studio.Play(Studio.Tone(0.5));
        _studio.Listen(0.5);
        // One full tone gives 0 dB. The held tone sounding along with it would add about 3 dB.
        Assert.Equal(0, _studio.Loudness(), 0.2);

        _studio.Audio.Release();
        // Enough for the whole second of the old sound, which had not moved on while held.
        _studio.Listen(1.1);
        Assert.False(old.IsPlaying);
    }

    [Fact]
    public void ADelayedSoundStartsToTheSample()
    {
        _studio.Play(Studio.Tone(0.05));
        var late = _studio.Play(Studio.Tone(0.05));
        // Replaces the start made by Studio.Play before any time has passed, so only the delayed
        // one is heard.
        late.Play(delay: 0.1f);
        _studio.Frame(0);
        Assert.True(late.IsPlaying);
        _studio.Listen(0.2);

        int first = _studio.Heard.FindIndex(static sample => sample > 1e-3);
        // The search resumes 0.05 s x 48,000 = 2,400 pairs later, when the first tone is over.
        // Both tones rise alike, so the same threshold marks the same point in each.
        int second = _studio.Heard.FindIndex(first + 2 * 2400, static sample => sample > 1e-3);
        Assert.Equal(2 * 4800, second - first);
    }

    [Fact]
    public void ALoopHasNoSeam()
    {
        // 441 Hz in 1 s of 44.1 kHz: the end fits the beginning.
        _studio.Play(Studio.Tone(1, hertz: 441, rate: 44100), loop: true);
        _studio.Listen(3);
        // The steepest step of 441 Hz at 48,000 a second is 2 pi x 441 / 48,000 = 0.058. A seam
        // would exceed the limit.
        Assert.True(LargestStep() < 0.06);
    }

    [Fact]
    public void NoStopJumpOrChangeOfVolumeClicks()
    {
        var source = _studio.Play(Studio.Tone(5, hertz: 100));
        // 9.25 waves of 100 Hz, where a sudden change would make the largest jump.
        _studio.Listen(0.0925); // Near a crest.
        _studio.Heard.Clear();
        Action[] changes =
        [
            () => source.Volume = 0.2f,
            () => source.Volume = 1,
            () => source.Time = 2.0025f,
            source.Pause,
            source.Resume,
            () => source.Object.DestroyNow(),
        ];
        // Listen clears Heard, so each piece is collected here and put back at the end. That way
        // the joints between the pieces are measured too.
        var heard = new List<float>();
        foreach (var change in changes)
        {
            change();
            _studio.Frame(0);
            _studio.Listen(0.0525);
            heard.AddRange(_studio.Heard);
        }
        _studio.Heard.Clear();
        _studio.Heard.AddRange(heard);
        // The tone itself steps by at most 2 pi x 100 / 48,000 = 0.013.
        Assert.True(LargestStep() < 0.03, $"The wave jumps by {LargestStep()}.");
        Assert.Equal(0, heard[^1]);
    }

    [Fact]
    public void ManyChangesAtOnceDoNotClickHoweverLittleTheDeviceAsksFor()
    {
        var crowd = new Crowd();
        for (int i = 0; i < 5000; i++)
        {
            crowd.ChangeSome();
            // Asks for 0 to 199 samples a frame, zero included.
            _studio.Frame(i % 200 / 48000.0);
        }
        // The lower limit makes the test fail if nothing was heard at all.
        Assert.InRange(LargestStep(), 1e-3, 0.03);
    }

    [Theory]
    [InlineData(0, 1, 0, 0)]
    [InlineData(0, 4, -12.04, -12.04)]
    [InlineData(1, 0, -9.6, 2.8)]
    [InlineData(0, 60, -200, -200)]
    public void ASoundInTheRoomComesFromItsPlace(float x, float z, double left, double right)
    {
        var eyes = new SceneObject("Eyes") { Tag = Camera.MainTag };
        eyes.Add<Camera>();
        eyes.Transform.Position = new Vector3(5, 0, 5);
        var source = _studio.Play(Studio.Tone(1));
        source.Volume = 0.5f;
        source.SpatialBlend = 1;
        source.MaxDistance = 50;
        source.Transform.Position = new Vector3(5 + x, 0, 5 + z);
        // Lets the new place and volume settle. The next Listen throws these samples away.
        _studio.Listen(0.1);

        _studio.Listen(0.5);

        // Volume 0.5 takes off another 6.02 dB: at 4 m, a quarter of the strength, -12.04 becomes
        // -18.06. Silence measures as minus infinity and is raised to -206.02, which is the -200
        // of the table after the same subtraction.
        Assert.Equal(left - 6.02, Math.Max(_studio.Loudness(ear: 0), -206.02), 0.2);
        Assert.Equal(right - 6.02, Math.Max(_studio.Loudness(ear: 1), -206.02), 0.2);
    }

    [Fact]
    public void LipsSeeTheNewestSamplesAndTheirSpectrum()
    {
        var source = _studio.Play(Studio.Tone(1, hertz: 1500, rate: 24000));
        source.Volume = 0.5f;
        _studio.Listen(0.5);

        float[] samples = new float[256];
        source.ReadOutput(samples);
        Assert.Equal(0.5, samples.Max(), 0.01);

        float[] spectrum = new float[4096];
        source.ReadSpectrum(spectrum);
        Assert.Equal(256, Array.IndexOf(spectrum, spectrum.Max())); // 1500 Hz in steps of 24000 / 4096.
        Assert.Equal(0.5, spectrum.Max(), 0.01);

        source.Stop();
        // No frame runs after Stop, so the silence must show at once.
        source.ReadOutput(samples);
        Assert.All(samples, static sample => Assert.Equal(0, sample));
    }

    /// <summary>
    /// Compares each sample with the one two places before, which belongs to the same ear.
    /// Neighbours in the list are left and right and may differ without a click.
    /// </summary>
    private float LargestStep()
    {
        float largest = 0;
        for (int i = 2; i < _studio.Heard.Count; i++)
            largest = Math.Max(largest, Math.Abs(_studio.Heard[i] - _studio.Heard[i - 2]));
        return largest;
    }
}
