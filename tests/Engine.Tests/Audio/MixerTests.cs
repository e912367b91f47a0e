/*
 * Checks group volumes, room sounds and the limit on loud output by playing clips in a studio and
 * measuring what was heard. Volumes are in decibels and add up along the way from a group to
 * Master. Listen runs the sound forward, and Loudness then measures a stretch of it, given in
 * seconds.
 */
using Mirevo.Engine.Audio;

namespace Mirevo.Engine.Tests.Audio;

public sealed class MixerTests : IDisposable
{
    private readonly Studio _studio = new();

    public void Dispose() => _studio.Dispose();

    [Theory]
    [InlineData(MixerGroup.Ambience)]
    [InlineData(MixerGroup.Environmental)]
    public void TheVolumeOfTheSurroundingsCountsOnceForTheirGroups(MixerGroup group)
    {
        _studio.Play(Studio.Tone(2), group);
        foreach (string name in new[] { "Environmental", "Ambience", "Large_Reverb", "Small_Reverb" })
            Assert.True(_studio.Audio.Mixer.SetVolume(name, -6.02f));
        _studio.Listen(0.5);
        // Counted twice, the volume would give -12.04. Measuring starts at 0.1 s to leave out the
        // beginning.
        Assert.Equal(-6.02, _studio.Loudness(from: 0.1), 0.05);
    }

    [Fact]
    public void AGroupHasAVolumeAndMasterCountsForAll()
    {
        _studio.Play(Studio.Tone(2), MixerGroup.Voices);
        // Silences another group, which must not change the voices: -10 and -5 from Master make
        // -15.
        _studio.Audio.Mixer.SetVolume("UI", AudioMixer.SilentDecibels);
        _studio.Audio.Mixer.SetVolume("Voices", -10);
        _studio.Audio.Mixer.SetVolume("Master", -5);
        _studio.Listen(0.5);
        Assert.Equal(-15, _studio.Loudness(from: 0.1), 0.05);

        _studio.Audio.Mixer.SetVolume("Master", AudioMixer.SilentDecibels);
        _studio.Listen(0.1);
        Assert.Equal(0, _studio.Heard[^1]);
    }

    [Fact]
    public void UnknownNamesAreRefused()
    {
        Assert.False(_studio.Audio.Mixer.SetVolume("Music", 0));
        // Enum.TryParse takes digits as a value, so a number must be refused as a name too.
        Assert.False(_studio.Audio.Mixer.SetVolume("1", 0));
        Assert.False(_studio.Audio.Mixer.TryGetVolume("", out _));
        Assert.False(_studio.Audio.Mixer.TransitionTo("Cellar", 0));
    }

    [Theory]
    [InlineData("Dry", 0, 0.05)]
    [InlineData("Small_Reverb", 0.25, 0.6)]
    [InlineData("Large_Reverb", 1.2, 2.2)]
    public void ALargeRoomRingsLongerThanASmallOne(string snapshot, double shortest, double longest)
    {
        _studio.Audio.Mixer.TransitionTo(snapshot, seconds: 0.1f);
        // Longer than the transition of 0.1 s, so the room is fully set before the noise begins.
        _studio.Listen(0.2);
        _studio.Play(Noise(0.2), MixerGroup.Voices);
        _studio.Listen(3);

        // From here to there it fades by 20 dB; rooms are told by the time for 60.
        double start = _studio.Loudness(from: 0.2, to: 0.22);
        // The noise lasts 0.2 s, so from here only the room is heard. The window of 20 ms moves on
        // by 10 ms until it is 20 dB quieter; reaching that at 0.7 s would mean 3 * 0.5 = 1.5 s.
        double end = 0.2;
        while (_studio.Loudness(from: end, to: end + 0.02) > start - 20)
            end += 0.01;
        Assert.InRange(3 * (end - 0.2), shortest, longest);
    }

    [Fact]
    public void ManyLoudSoundsTogetherStayWithinWhatADeviceCanPlay()
    {
        // Eight equal tones in step would be 18 dB louder than one. The output must stay within -1
        // and 1, yet not be turned down much: its loudness has to be within 1 dB of 0.
        for (int i = 0; i < 8; i++)
            _studio.Play(Studio.Tone(1));
        _studio.Listen(0.5);
        Assert.All(_studio.Heard, static sample => Assert.InRange(sample, -1, 1));
        Assert.Equal(0, _studio.Loudness(from: 0.2), 1.0);
    }

    /// <summary>
    /// Noise holds all frequencies, so the room's answer does not hang on a single tone. The seed
    /// keeps it the same in each run.
    /// </summary>
    private static AudioClip Noise(double seconds)
    {
        var random = new Random(1);
        float[] samples = [.. Enumerable.Range(0, (int)(seconds * 48000)).Select(_ => random.NextSingle() - 0.5f)];
        return new AudioClip("noise", samples, channels: 1, rate: 48000);
    }
}
