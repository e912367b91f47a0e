/*
 * Checks how spoken and typed answers become takes with pitch, loudness, duration and transcript,
 * and how several takes are combined. A test builds an AnswerApp around a synthetic tone or spoken
 * sentence, starts and stops an answer, runs the app in between and reads the metrics. With a slow
 * recogniser, stopping is a pending task that needs the app to run on, so those tests call
 * StopCollectingSample themselves and run the app until it completes. What must hold throughout is
 * that sound and words count for the answer they belong to and for no other.
 */
using Mirevo.Analysis.Takes;
using Mirevo.App.Tests.Voice.Recognition;
using Mirevo.Engine.Audio;
using Mirevo.Voice.Recognition;

namespace Mirevo.App.Tests.Analysis;

public sealed class TakeTests
{
    [Fact]
    public void AToneIsMeasuredAtItsHeight()
    {
        using var app = new AnswerApp(Tone(440, seconds: 2));
        var take = app.Speak();
        Assert.InRange(take.VoicePitchMetric.AveragePitch, 435, 445);
        Assert.InRange(take.VoicePitchMetric.Deviation, 0, 5);
        // A sine of height 0.5 has an effective value of 0.5 / √2 = 0.354, and 20 · log10(0.354)
        // is about -9 dB, the middle of this range.
        Assert.InRange(take.VoiceVolumeMetric.AverageDecibels, -10, -8);
        Assert.InRange(take.SampleDuration, 1.8f, 2.1f);
        Assert.False(app.Microphone.IsRecording());
    }

    [Fact]
    public void NobodyIsSlowWhileTheirAnswerIsPaused()
    {
        using var app = new AnswerApp(Tone(440, seconds: 2));
        app.Start();
        app.App.Run(1);
        PauseControl.SetHard(true);
        app.App.Run(5);
        PauseControl.SetHard(false);
        app.App.Run(1);
        // The app has run 1 + 5 + 1 = 7 s, but only the two unpaused seconds may count.
        Assert.InRange(app.Stop().SampleDuration, 1.8f, 2.2f);
    }

    /// <summary>The microphone stays open for commands.</summary>
    [Fact]
    public void WhatIsSaidInAPauseIsNotMeasuredWithTheAnswer()
    {
        // Silence fills the first second and the tone the next three, so the tone lies between 1 s
        // and 4 s. The pause below lasts from 0.5 s to 4.5 s and covers it whole.
        using var app = new AnswerApp(SpokenWords.Join([AudioClip.Silent("before", 16_000, 1, 16_000), Tone(440, seconds: 3)]));
        Keys.SpeechControl.Set(true);
        app.Start();
        app.App.Run(0.5);
        PauseControl.SetHard(true);
        app.App.Run(4);
        PauseControl.SetHard(false);
        // A pitch of 0 stands for no voice at all. A value near 440 would mean that sound from the
        // pause had got into the answer.
        Assert.Equal(0, app.Stop().VoicePitchMetric.AveragePitch);
    }

    /// <summary>The last word is understood only after the learner has stopped.</summary>
    [Fact]
    public void AllWordsOfAnAnswerAreKeptOnce()
    {
        using var app = new AnswerApp(SpokenWords.Say("I worked in a small hotel near the station.", pause: 0.3));
        app.Start(); // Whoever skips the step leaves this one on.
        app.App.Run(0.5);
        var take = app.Speak();
        // The full stop has to go before the split, or the last word would be "station." and not
        // match.
        string[] words = take.TranscriptMetric.Transcript.ToLowerInvariant().Trim(' ', '.').Split(' ');
        Assert.Equal("station", words[^1]);
        // The answer is begun twice, so words carried over from the first start would make "hotel"
        // appear two times.
        Assert.Single(words, "hotel");
        Assert.InRange(take.AudioRecording!.Seconds, 2, 5);
    }

    /// <param name="times">When each word begins and ends.</param>
    [Theory]
    [InlineData(new float[] { 5, 6, 8, 9 }, 4)]
    [InlineData(new float[] { 5, 6, 0, 2, 3, 4 }, 5)] // The service was lost after the first word.
    [InlineData(new float[0], 10)]
    public void SpeakingTakesFromTheFirstWordToTheLast(float[] times, float seconds)
    {
        using var app = new AnswerApp(Tone(440, seconds: 1));
        app.Start();
        app.App.Run(10);
        // The tone holds no words, so timings are put in by hand, read as pairs of start and end.
        // For 5, 6, 8, 9 the span is 9 - 5 = 4 s. In 5, 6, 0, 2, 3, 4 the times jump back to 0,
        // and the expected 5 s are both stretches added: (6 - 5) + (4 - 0). Without words the 10 s
        // that the app ran are expected.
        app.Reports.ReportMetricsHelper.UserPerformanceTake.VoiceMetadata.WordTimings.AddRange(
            times.Chunk(2).Select(static word => new WordTiming("", word[0], word[1])));
        Assert.Equal(seconds, app.Stop().TranscriptMetric.Seconds, tolerance: 0.2f);
    }

    /// <summary>"This week I lost something myself" is understood to the word; a hall full of noise makes it another sentence.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(0.05, false)]
    public void OnlyWhatWasHeardWellMayBeQuoted(float noise, bool isClear)
    {
        using var app = new AnswerApp(SpokenWords.AddNoise(SpokenWords.Say("This week, I lost something myself.", pause: 0.3), noise));
        var said = app.Speak().TranscriptMetric;
        // Noise spoils the words but does not remove them: the transcript stays filled, and only
        // the clear transcript is emptied.
        Assert.NotEqual("", said.Transcript);
        Assert.Equal(isClear ? said.Transcript : "", said.ClearTranscript);
        Assert.Equal(isClear, said.IsUnderstood);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatASlowRecogniserUnderstoodSoFarCountsAndItsLateWordsDoNot(bool commandsByVoice)
    {
        using var app = new AnswerApp(Tone(440, seconds: 2));
        using var slow = new SlowSpeech(app.App);
        Keys.SpeechControl.Set(commandsByVoice);
        int heard = 0;
        app.Recognition.PhraseSaidEvent += _ => heard++;
        // The second round is the real check for late words: whatever the first answer left behind
        // would show up in the second transcript, which must again be exactly "my last words".
        for (int i = 1; i <= 2; i++)
        {
            app.Start();
            app.App.RunUntil(() => heard == i);
            var stop = app.Reports.StopCollectingSample("");
            app.App.RunUntil(() => stop.IsCompleted);
            Assert.Equal("my last words", app.Reports.GetLatestTake()!.TranscriptMetric.Transcript.Trim());
        }
    }

    [Fact]
    public void NobodyWaitsForTheLastWordsOfAServiceThatIsGone()
    {
        using var app = new AnswerApp(Tone(440, seconds: 2));
        // Declared after the app and therefore disposed before it, while the app it works with
        // still exists.
        using var slow = new SlowSpeech(app.App);
        bool hasHeard = false;
        app.Recognition.PhraseSaidEvent += _ => hasHeard = true;
        app.Start();
        app.App.RunUntil(() => hasHeard);
        var stop = app.Reports.StopCollectingSample("");
        // The service goes while the stop is still waiting. The using declaration disposes it once
        // more at the end, so SlowSpeech has to bear a second Dispose.
        slow.Dispose();
        // A fixed time instead of RunUntil, because the stop has to be over within these 2 s.
        app.App.Run(2);
        Assert.True(stop.IsCompleted);
        Assert.Equal("my last words", app.Reports.GetLatestTake()!.TranscriptMetric.Transcript.Trim());
    }

    /// <summary>They may leave a talk while its last words are waited for, and begin another.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnAnswerThatIsLeftWhileItsLastWordsComeTakesNothingFromTheNext(bool commandsByVoice)
    {
        // Long enough to sound through both answers, so the second one has a recording to compare.
        using var app = new AnswerApp(Tone(440, seconds: 30));
        using var slow = new SlowSpeech(app.App);
        Keys.SpeechControl.Set(commandsByVoice);
        bool hasHeard = false;
        app.Recognition.PhraseSaidEvent += _ => hasHeard = true;
        app.Start();
        app.App.RunUntil(() => hasHeard);
        var left = app.Reports.StopCollectingSample("");
        app.App.Run(1);
        // The first stop is still under way here. Abandon gives that answer up before Initialise
        // and the next start.
        app.Reports.ReportMetricsHelper.Abandon();
        app.Reports.Initialise();
        var start = app.Reports.StartCollectingSample("");
        app.App.Run(2);
        Assert.True(start.IsCompleted); // Nobody is kept waiting for words that do not count.
        app.App.Run(10);
        // By now the new answer has run for 12 s, time enough for late words of the old one. A
        // take here could only come from the answer that was left.
        Assert.Null(app.Reports.GetLatestTake());
        var stop = app.Reports.StopCollectingSample("");
        app.App.RunUntil(() => stop.IsCompleted);
        var take = app.Reports.GetLatestTake()!;
        Assert.True(left.IsCompleted);
        // Sound left over from the first answer would make the recording longer than the measured
        // duration.
        Assert.Equal(take.SampleDuration, take.AudioRecording!.Seconds, 0.5);
    }

    [Fact]
    public void WhatASlowRecogniserLeftUnfinishedIsNoPartOfTheNextAnswer()
    {
        using var app = new AnswerApp(Tone(440, seconds: 2));
        using var slow = new SlowSpeech(app.App, endsAfterFirst: true);
        bool hasHeard = false;
        app.Recognition.PhraseSaidEvent += _ => hasHeard = true;
        app.Start();
        app.App.RunUntil(() => hasHeard);
        Stop();
        app.Start();
        // The second answer ends with a failed service instead of a phrase, so words in its take
        // could only stem from the first.
        app.App.RunUntil(() => app.Recognition.HasServiceFailed);
        Stop();
        Assert.Equal("", app.Reports.GetLatestTake()!.TranscriptMetric.Transcript);

        void Stop()
        {
            var stop = app.Reports.StopCollectingSample("");
            app.App.RunUntil(() => stop.IsCompleted);
        }
    }

    [Fact]
    public void WhatIsMeasuredOfSeveralAnswersIsHandedInTogether()
    {
        using var app = new AnswerApp();
        app.Type("First.", seconds: 10, "intro", expected: 12);
        app.Type("Second.", seconds: 5);
        var (seconds, metrics) = app.Reports.CombineSamplesOfType();

        Assert.Equal(15, seconds, tolerance: 0.3);
        Assert.Equal(Enum.GetNames<MetricType>(), metrics.Select(static metric => metric.Type));
        var durations = metrics.OfType<ContextDurationMetric>().Single();
        // The second answer has no name and adds no key of its own; its 5 s show only in the
        // total. Likewise the one expected duration is the 12 s given for "intro".
        Assert.Equal(["intro", "total"], durations.ActualDurations.Keys);
        Assert.Equal(10, durations.ActualDurations["intro"], tolerance: 0.2);
        Assert.Equal(12, Assert.Single(durations.ExpectedDurations).Value);
        var typed = metrics.OfType<TranscriptMetric>().Single();
        Assert.Contains("First. Second.", typed.Transcript);
        // Typed words cannot be misheard, so the clear transcript equals the whole one.
        Assert.Equal(typed.Transcript, typed.ClearTranscript);
    }

    [Fact]
    public void WhoTypesForTheRestOfATalkSoundsAsTheyDid()
    {
        using var app = new AnswerApp(Tone(440, seconds: 2));
        var spoken = app.Speak();
        app.Type("I have no microphone any more.");
        var metrics = app.Reports.CombineSamplesOfType().Metrics;
        // The typed answer has no sound. Were it averaged in as 0, pitch and loudness would differ
        // from those of the spoken take.
        Assert.Equal(spoken.VoicePitchMetric.AveragePitch, metrics.OfType<VoicePitchMetric>().Single().AveragePitch);
        Assert.Equal(spoken.VoiceVolumeMetric.AverageDecibels, metrics.OfType<VoiceVolumeMetric>().Single().AverageDecibels);
    }

    private static AudioClip Tone(float frequency, float seconds)
    {
        float[] samples = new float[(int)(16000 * seconds)];
        for (int i = 0; i < samples.Length; i++)
            samples[i] = 0.5f * MathF.Sin(2 * MathF.PI * frequency * i / 16000);
        return new AudioClip("tone", samples, channels: 1, rate: 16000);
    }
}
