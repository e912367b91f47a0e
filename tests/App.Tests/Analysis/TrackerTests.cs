/*
 * Checks the trackers that listen to the learner: VolumeDetector, which reports when silence
 * begins and ends, and PitchTracker, which finds the pitch of a voice. The first is fed through a
 * FileMicrophone and runs with the app's clock, the second gets its samples directly.
 */
using Mirevo.Analysis.Trackers;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Voice.Recording;

namespace Mirevo.App.Tests.Analysis;

public sealed class TrackerTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    /// <summary>A short word does not count as the end of a silence that has not begun yet.</summary>
    [Fact]
    public void ASilenceOfASecondIsNoticedAndItsEnd()
    {
        Speak((0.6f, 0.01f), (0.1f, 0.5f), (0.9f, 0.01f), (1, 0.5f));
        var detector = new SceneObject("Volume").Add<VolumeDetector>();
        var changes = new List<(string, double)>();
        detector.OnSilenceStart += () => changes.Add(("silent", _app.World.Clock.Time));
        detector.OnSilenceEnd += () => changes.Add(("speaks", _app.World.Clock.Time));
        _app.Run(2.5);
        Assert.Equal(["silent", "speaks"], changes.Select(static change => change.Item1));
        // The clip is quiet until 0.6 s, loud until 0.7 s and quiet again until 1.6 s. At 1.1 s it
        // has held 0.6 + 0.4 = 1 s of quiet, the short word left out.
        Assert.Equal(1.1, changes[0].Item2, tolerance: 0.1);
        Assert.Equal(1.6, changes[1].Item2, tolerance: 0.1);
    }

    /// <summary>Microphones hum, and rooms and consonants ring; counted as a voice, that would make every speaker lively.</summary>
    [Fact]
    public void WhatRustlesBetweenTheWordsIsNoVoice()
    {
        // The fixed seed gives the same noise in each run, so the limits below can be tight.
        var random = new Random(1);
        float[] sound = new float[2 * PitchTracker.Rate];
        var (last, before) = (0f, 0f);
        for (int i = 0; i < sound.Length; i++)
        {
            (last, before) = (1.8f * last - 0.87f * before + 0.008f * (random.NextSingle() - 0.5f), last);
            // A falling sawtooth from 0.3 to -0.3 that repeats after 133 samples, in the first
            // second only; at 16000 samples a second that is 120.3 Hz. The second half keeps just
            // the ringing noise and the constant 0.007.
            float voice = i < PitchTracker.Rate ? 0.3f * (1 - i % 133 / 66f) : 0;
            sound[i] = voice + last + 0.007f;
        }
        var pitches = new List<float>();
        new PitchTracker().Listen(sound, pitches);
        Assert.All(pitches[3..60], static pitch => Assert.Equal(120, pitch, tolerance: 1f));
        // A pitch of 0 means no voice. A few false finds are tolerated.
        Assert.InRange(pitches[70..].Count(static pitch => pitch > 0), 0, 6);
    }

    /// <param name="parts">Seconds and loudness.</param>
    private void Speak(params (float Seconds, float Loudness)[] parts)
    {
        float[] samples = [.. parts.SelectMany(static part => Enumerable.Range(0, (int)(part.Seconds * 16000))
            .Select(i => part.Loudness * MathF.Sin(i * 0.2f)))];
        var clip = new AudioClip("learner", samples, channels: 1, rate: 16000);
        _app.World.Services.Add(new AudioRecorder(_app.World, new FileMicrophone(_app.World.Clock, clip)));
        new SceneObject("Managers").Add<MVMicrophone>().StartMicrophone();
    }
}
