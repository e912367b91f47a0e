/*
 * Feeds made-up voices and typed texts to the PerformanceAnalysisManager and checks times,
 * transcripts and grades. Begin has to come first in tests that use Manager, because it creates
 * both the application and the manager. Answer then runs a whole answer: start, let time pass,
 * stop, add the text, calculate. The results are read by handing FindResults the same
 * configuration. The tests of text helpers at the end need no application.
 */
using Mirevo.Analysis.Local;
using Mirevo.Analysis.Steps;
using Mirevo.App.Tests.StepGraph;
using Mirevo.App.Tests.Voice.Recognition;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Hosting;
using Mirevo.StepGraph;
using Newtonsoft.Json;

namespace Mirevo.App.Tests.Analysis;

/// <summary>Answers that are measured and judged on this device.</summary>
public sealed class LocalAnalysisTests : IDisposable
{
    private const int Rate = 16000;

    /// <summary>
    /// Null in tests that never call Begin, which Dispose allows for.
    /// </summary>
    private AnswerApp? _app;

    private static PerformanceAnalysisManager Manager => PerformanceAnalysisManager.Instance!;

    public void Dispose() => _app?.Dispose();

    [Fact]
    public void APauseNeitherCountsNorMeasuresTwice()
    {
        var app = Begin(Hum(seconds: 12, 120, 30, 0.3f));
        var config = new AnalysisUIConfig { ID = "talk", UseProsody = true, UseSpeechRecognition = true };
        Manager.CallAnalysisAction(AnalysisActionType.Start, config);
        app.App.Run(4);
        Manager.UpdateResponseTime();
        // A second call at the same moment must not add the four seconds again.
        Manager.UpdateResponseTime();
        Manager.CallAnalysisAction(AnalysisActionType.Pause);
        app.App.Run(2);
        // Start without a configuration goes on with the answer that was paused, so the Resume
        // after it finds nothing to do.
        Manager.CallAnalysisAction(AnalysisActionType.Start);
        Manager.CallAnalysisAction(AnalysisActionType.Resume); // Nobody listens twice.
        app.App.Run(3);
        Manager.CallAnalysisAction(AnalysisActionType.Stop);

        // 4 + 3 seconds; the 2 of the pause are left out.
        Assert.Equal(7, Manager.AnalysisData!.ResponseTime, tolerance: 0.1);
        Assert.Equal(0, app.Microphone.ListenersCount);
        var times = Manager.VoiceMetadata!.VolumeTimings.ConvertAll(static sample => sample.Time);
        // Sorting changes nothing, so no sample goes back in time after the pause. The last one
        // lies near 7 and not near 9, so the samples follow the same time as the answer.
        Assert.Equal(times.Order(), times);
        Assert.InRange(times[^1], 6.8f, 7.1f);
    }

    [Fact]
    public void TheLastWordsCountHoweverSlowTheComputer()
    {
        var app = Begin(Hum(seconds: 3, 120, 30, 0.3f));
        // Holds the last words back until TellRest, and is in place before listening begins.
        using var slow = new SlowSpeech(app.App);
        bool isHeard = false;
        app.Recognition.PhraseSaidEvent += _ => isHeard = true;
        Manager.CallAnalysisAction(AnalysisActionType.Start, new AnalysisUIConfig { ID = "talk", UseSpeechRecognition = true, AutoStartRecording = true });
        app.App.RunUntil(() => isHeard);
        Manager.CallAnalysisAction(AnalysisActionType.Stop);
        // The answer has been over for five seconds when the final result comes, and it must still
        // reach the transcript.
        app.App.Run(5);
        var told = new TaskCompletionSource();
        // Subscribed before TellRest so that the result cannot be missed. TrySetResult puts up
        // with being called more than once.
        app.Recognition.OnFinalResultReceived += _ => told.TrySetResult();
        slow.TellRest("These are my last words.");
        app.Wait(told.Task);
        Assert.Equal("These are my last words.", Manager.AnalysisData!.Transcript.Trim());
    }

    /// <summary>A part of what is judged here may be handed in as well.</summary>
    [Fact]
    public void ATakeEndsWithoutEndingWhatElseIsMeasured()
    {
        var app = Begin(Hum(seconds: 12, 120, 30, 0.3f));
        Manager.CallAnalysisAction(AnalysisActionType.Start, new AnalysisUIConfig { ID = "talk", UseProsody = true });
        app.App.Run(1);
        app.Start();
        app.App.Run(2);
        // The hum moves between 90 and 150 Hz, so its average has to lie in this range.
        Assert.InRange(app.Stop().VoicePitchMetric.AveragePitch, 80, 160);
        app.App.Run(2);
        Manager.CallAnalysisAction(AnalysisActionType.Stop);
        // The last volume sample is at most 0.2 seconds older than the end of the answer. Had the
        // end of the take stopped the listening, about two seconds would be missing here.
        Assert.InRange(Manager.AnalysisData!.ResponseTime - Manager.VoiceMetadata!.VolumeTimings[^1].Time, 0, 0.2);
        Assert.Equal(0, app.Microphone.ListenersCount);
    }

    [Fact]
    public void WhoTypesTheSecondAnswerSeesNothingOfTheFirst()
    {
        var app = Begin(Hum(seconds: 3, 120, 30, 0.3f));
        var config = LoadUnit();
        Answer(app, config, seconds: 3);
        Assert.True(Manager.FindResults(config).GetScoreCriteriaByID("melody")!.Completed);

        Keys.VoiceAlternativeInput.Set(true);
        Answer(app, config, seconds: 3, typed: "First I slept, then I got up, and in the end I was late.");
        // The voice of the first answer is gone, so the criteria that need one stay incomplete,
        // while the phrases can be judged from the text.
        Assert.Null(Manager.VoiceMetadata);
        var results = Manager.FindResults(config);
        foreach (string voice in (string[])["length", "pace", "loudness", "melody"])
            Assert.False(results.GetScoreCriteriaByID(voice)!.Completed);
        Assert.True(results.GetScoreCriteriaByID("phrases")!.Completed);
    }

    /// <param name="speaks">Until the answer is over; then they change their mind.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AnAnswerIsJudgedAsItWasGiven(bool speaks)
    {
        var app = Begin(Hum(seconds: 6, 140, 60, 0.25f));
        var config = LoadUnit();
        Keys.VoiceAlternativeInput.Set(!speaks);
        Manager.CallAnalysisAction(AnalysisActionType.Start, config);
        app.App.Run(6);
        Manager.CallAnalysisAction(AnalysisActionType.Stop);
        // Changed between the end of the answer and the calculation: the judgement has to follow
        // the setting under which the answer was given, not the present one.
        Keys.VoiceAlternativeInput.Set(speaks);
        Manager.CalculateAnalysis();
        Assert.All(["length", "melody", "loudness"], id => Assert.Equal(speaks, Manager.FindResults(config).GetScoreCriteriaByID(id)!.Completed));
    }

    /// <summary>Nobody can tell from a list whether an answer shows the way, so there is no grade for it.</summary>
    [Theory]
    [InlineData("First I slept, and then I got up, and in the end I was late.", "first,and then,in the end")]
    [InlineData("Since then I have known all my neighbours.", "")]
    public void GuidingPhrasesAreOnlyNamed(string typed, string found)
    {
        Begin(Hum(seconds: 1, 120, 30, 0.3f));
        Keys.VoiceAlternativeInput.Set(true);
        var config = LoadUnit();
        // The misheard words go into Transcript but not into ClearTranscript, and they must add
        // nothing to the phrases found. In the second case "Since then" must not pass for "and
        // then".
        Answer(_app!, config, seconds: 1, typed, misheard: " And finally I slept.");
        var phrases = Manager.FindResults(config).GetScoreCriteriaByID("phrases")!;
        Assert.Equal((found, ScoreCriteria.GradeType.None), (phrases.ResultString, phrases.Grade));
    }

    /// <param name="range">Hz by which the voice rises and falls.</param>
    [Theory]
    [InlineData(3, 0.25f, "PayAttention", "Optimal")]
    [InlineData(60, 0.25f, "Optimal", "Optimal")]
    [InlineData(60, 0.004f, "Optimal", "PayAttention")]
    public void VoicesGetTheGradesThatListenersWouldGive(float range, float loudness, string melody, string volume)
    {
        // A range of 3 keeps the voice between 137 and 143 Hz, one of 60 moves it between 80 and
        // 200. A loudness of 0.004 is about 36 decibels below 0.25.
        var app = Begin(Hum(seconds: 6, 140, range, loudness));
        var config = LoadUnit();
        Answer(app, config, seconds: 6);
        var results = Manager.FindResults(config);
        Assert.Equal((melody, volume), ($"{results.GetScoreCriteriaByID("melody")!.Grade}", $"{results.GetScoreCriteriaByID("loudness")!.Grade}"));

        var branch = new AnalysisBranchNode { AnalysisUIConfig = config, ScoreCriteriaID = "melody", GradeType = ScoreCriteria.GradeType.Optimal };
        var graph = Sample.Graph("branch", branch);
        // Each way out leads to a waiting step of the same name, so the name of the current step
        // tells which way the branch took.
        foreach (string way in branch.Outputs)
            graph.Connect(branch, way, graph.Add(way, new WaitingStep()), "enter");
        var sequencer = new SceneObject("Steps").Add<StepSequencer>();
        sequencer.ClearStackAndPlay(graph, "");
        Assert.Equal(melody == "Optimal" ? "trueExit" : "falseExit", sequencer.CurrentStep!.Name);
    }

    [Fact]
    public void AHelloIsTooLittleToPraiseAVoice()
    {
        var app = Begin(Hum(seconds: 1, 140, 60, 0.25f));
        var config = LoadUnit();
        // The answer lasts four seconds but holds one second of voice, and that is what must count
        // as too little.
        Answer(app, config, seconds: 4);
        Assert.All(["melody", "loudness"], id => Assert.False(Manager.FindResults(config).GetScoreCriteriaByID(id)!.Completed));
    }

    [Fact]
    public void ACriterionWithBadContentDoesNotHoldUpTheOthers()
    {
        Begin(Hum(seconds: 1, 120, 30, 0.3f));
        // The bad criterion stands before the good one, so the good one is completed only if the
        // calculation goes on after a failure. The failures are thrown together at the end, with
        // the ID in the message.
        var bad = new ScoreCriteria { ID = "bad", Type = (ScoreCriteriaType)99 };
        var good = new ScoreCriteria { ID = "length", Type = ScoreCriteriaType.ResponseDuration };
        Manager.CallAnalysisAction(AnalysisActionType.Start, new AnalysisUIConfig { ID = "talk", ScoreCriterias = [bad, good] });
        Manager.CallAnalysisAction(AnalysisActionType.Stop);
        Assert.Contains("\"bad\"", Assert.Throws<AggregateException>(Manager.CalculateAnalysis).Message, StringComparison.Ordinal);
        Assert.True(Manager.CurrentAnalysisUIConfig!.GetScoreCriteriaByID("length")!.Completed);
    }

    [Fact]
    public void WordsAreBrighterTheMoreTheyStandOut()
    {
        // The lowest pitch becomes 00 and the highest FF in green and blue. 150 lies halfway
        // between 100 and 200, which gives 127.5 and so 80 in hexadecimal.
        var words = new[] { 100f, 150, 200 }.Select(static pitch => new WordSound([pitch], [])).ToList();
        Assert.Equal(
            "<color=#000000>one</color> <color=#008080>two</color> <color=#00FFFF>three</color> ",
            PerformanceAnalysisHelper.ColourCodeEmphasisInWords(true, false, false, words, [3], "one two three"));
        Assert.Equal(
            "<color=#008080>up</color> ",
            PerformanceAnalysisHelper.ColourCodeRisingInflectionInWords([new WordSound([100, 110, 105, 120], [])], "up"));
    }

    /// <summary>
    /// A comma separates phrases and a bar separates forms of one phrase. "um" twice and "you know"
    /// once make 3. "umbrella" does not count because whole words are compared, and the straight
    /// apostrophe matches the curved one in the list.
    /// </summary>
    [Theory]
    [InlineData("Um, I was, um, late. You know.", 3)]
    [InlineData("The umbrella", 0)]
    [InlineData("That's why I came", 1)]
    public void FillersCountEachTimeAndApostrophesOfAnyKind(string said, int count) =>
        Assert.Equal(count, TextUtils.CountPhrases(said, "um|uh, you know, that’s why"));

    /// <summary>
    /// Runs one answer from start to grades. The text is added after the stop, when the data of
    /// this answer exist, and before the calculation that reads them. Typed words go into both
    /// transcripts, misheard ones into Transcript alone.
    /// </summary>
    private static void Answer(AnswerApp app, AnalysisUIConfig config, float seconds, string typed = "", string misheard = "")
    {
        Manager.CallAnalysisAction(AnalysisActionType.Start, config);
        app.App.Run(seconds);
        Manager.CallAnalysisAction(AnalysisActionType.Stop);
        Manager.AnalysisData!.Transcript += typed + misheard;
        Manager.AnalysisData.ClearTranscript += typed;
        Manager.CalculateAnalysis();
    }

    /// <summary>What the unit judges answers by, with its English texts.</summary>
    private static AnalysisUIConfig LoadUnit()
    {
        string folder = ContentFolder.PathOf("units/find-your-voice");
        Localisation.LoadLocalisationFromScenario(TermSource.Load(Path.Combine(folder, "terms")));
        return JsonConvert.DeserializeObject<AnalysisUIConfig>(File.ReadAllText(Path.Combine(folder, "analysis.json")))!;
    }

    /// <summary>
    /// Keeps the application in the field so that Dispose finds it, and adds the manager after it,
    /// since the manager belongs in its world.
    /// </summary>
    private AnswerApp Begin(AudioClip voice)
    {
        _app = new AnswerApp(voice);
        new SceneObject("Analysis").Add<PerformanceAnalysisManager>();
        return _app;
    }

    /// <summary>A voice that rises and falls, as in speech.</summary>
    internal static AudioClip Hum(int seconds, float pitch, float range, float loudness)
    {
        float[] samples = new float[seconds * Rate + 1];
        double phase = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            // The phase is summed up from sample to sample, so the changing pitch makes no jumps
            // in the wave. One rise and fall takes 2π * 4000 samples, about 1.6 seconds.
            phase += 2 * Math.PI * (pitch + range * Math.Sin(i / 4000.0)) / Rate;
            // The three parts reach at most 1 + 0.5 + 0.3 = 1.8, so after the division no sample
            // exceeds the loudness.
            samples[i] = loudness * (float)(Math.Sin(phase) + 0.5 * Math.Sin(2 * phase) + 0.3 * Math.Sin(3 * phase)) / 1.8f;
        }
        return new AudioClip("voice", samples, channels: 1, rate: Rate);
    }
}
