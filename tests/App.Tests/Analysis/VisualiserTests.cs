/*
 * Checks what learners see of their delivery: live graphs, the pages of cards after a talk and the
 * score that follows them. Each test first calls Begin, which creates the app with a tone as
 * microphone input, the analysis managers and an empty screen; the test then adds the part it
 * examines to that screen. Graphs get their values while the app runs, cards are filled from
 * made-up AnalysisData, and scores change with time or with ratings that a test hands in.
 */
using Mirevo.Analysis.Local;
using Mirevo.Analysis.Panels;
using Mirevo.Analysis.Live;
using Mirevo.Analysis.Trackers;
using Mirevo.Analysis.Visualisers;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Hosting;
using Newtonsoft.Json;

namespace Mirevo.App.Tests.Analysis;

/// <summary>Graphs and scores that follow the learner while they speak, and the cards afterwards.</summary>
public sealed class VisualiserTests : IDisposable
{
    /// <summary>
    /// Empty until Begin has run, which is why Dispose allows for null.
    /// </summary>
    private AnswerApp? _app;
    private SceneObject _screen = null!;

    public void Dispose() => _app?.Dispose();

    /// <param name="loudness">Of a tone of 440 Hz; 0 for silence.</param>
    [Theory]
    [InlineData(0.4f, true)]
    [InlineData(0, false)]
    public void OnlyAVoiceSetsTheScale(float loudness, bool isSet)
    {
        Begin(loudness);
        var graph = _screen.Box().AddChild<AudioVisualiserUI>().Sized(200, 100);
        graph.InputSource = AudioVisualiserUI.Source.PitchDetector;
        var spectrum = _screen.Box().AddChild<AudioFFTVisualiserUI>().Sized(200, 20);
        var slide = graph.Object.Add(new Slide_VolumeVisualiserCombo { VolumeVisualiserUI = graph, FFTVisualiserUI = spectrum });
        _app!.App.RunFrame();
        // The analysis must be started with UseProsody before calibration, and the app then runs
        // for 2 s of the 3 s tone, so sound is there for the whole calibration.
        PerformanceAnalysisManager.Instance!.CallAnalysisAction(AnalysisActionType.Start, new AnalysisUIConfig { ID = "slide", UseProsody = true });
        slide.SetCommand("startCalibrate");
        _app.App.Run(2);
        slide.SetCommand("stop");
        if (isSet)
            Assert.InRange(graph.Stats.Average, 435, 445);
        else
            Assert.Equal(new Vector2(0, 1), graph.ValueRange);
    }

    [Fact]
    public void ALouderTakeRisesAboveTheFirst()
    {
        Begin(0);
        var graph = _screen.Box().AddChild<AudioVisualiserUI>().Sized(200, 100);
        graph.CalibrateValueRange(new Stats(0.2f, 0.6f, 0.1f, 0, 10));
        // The upper end stays below the 0.6 that was passed in, so a louder take can rise above
        // the scale of the first.
        Assert.Equal(0.575, graph.ValueRange.Y, tolerance: 1e-5);
        graph.InputSource = AudioVisualiserUI.Source.PitchDetector;
        graph.CalibrateValueRange(new Stats(170, 250, 100, 0, 10));
        // The values 100 and 250 lie 150 apart. A margin of 15 percent, 22.5, on both sides gives
        // 77.5 and 272.5, which the cast cuts to 77 and the ceiling lifts to 273.
        Assert.Equal((77, 273), ((int)graph.ValueRange.X, (int)MathF.Ceiling(graph.ValueRange.Y)));
    }

    [Theory]
    [InlineData(7, new[] { 6, 1 }, 3)]
    [InlineData(4, new[] { 4 }, 2)]
    public void CardsOfAGroupFillPages(int cards, int[] pages, int columns)
    {
        Begin(0);
        var config = new AnalysisUIConfig
        {
            ID = "talk",
            AnalysisPanels = [.. Enumerable.Range(0, cards).Select(static i => new AnalysisPanel { ID = $"{i}", Type = AnalysisPanelType.ResponseDuration })],
        };
        var home = _screen.Box().AddChild<GenericAdvancedAnalysisUI>().Fill();
        home.Fill(new AnalysisData { Identifiable = config }, config);
        var shown = home.Object.FindAllInChildren<AnalysisReviewPageUI>(inactive: true);
        // Seven cards are split into 6 and 1, while four stay on one page. Inactive pages are
        // searched too, as not every page need be visible at once.
        Assert.Equal(pages, shown.Select(static page => page.PanelCount));
        // The columns depend on the number of cards: three for the full page of six, two for a
        // page of four.
        Assert.Equal(columns, shown[0].Cards.Columns);
        Assert.Contains(home.Object.FindAllInChildren<Text>(inactive: true), static text => text.Value == Localisation.GetText("dialog/analysis/noPanels/text"));
    }

    /// <summary>An answer that nobody understood has no words that could be counted.</summary>
    /// <param name="clear">What of the answer was heard well.</param>
    [Theory]
    [InlineData("I came late. Then I made some tea.", false, 1, 1)]
    [InlineData("I came late.", false, 1, 0)]
    [InlineData("Hi", true, 1, 0)]
    public void WhereWordsWereNotUnderstoodOneSentenceSaysSo(string clear, bool isTyped, int voice, int words)
    {
        Begin(0);
        var config = new AnalysisUIConfig
        {
            ID = "talk",
            AnalysisPanels =
            [
                new AnalysisPanel { ID = "length", PageID = "voice", Type = AnalysisPanelType.ResponseDuration },
                new AnalysisPanel { ID = "fillers", PageID = "words", Type = AnalysisPanelType.WordCount },
            ],
        };
        var home = _screen.Box().AddChild<GenericAdvancedAnalysisUI>().Fill();
        string heard = isTyped ? clear : "I came late. Then I made some tea.";
        home.Fill(new AnalysisData { Identifiable = config, IsSpoken = !isTyped, Transcript = heard, ClearTranscript = clear }, config);
        var pages = home.Object.FindAllInChildren<AnalysisReviewPageUI>(inactive: true);
        // The order of the pages depends on how the answer was given: words come first for a typed
        // one, the voice for a spoken one.
        Assert.Equal(isTyped ? ["words", "voice"] : ["voice", "words"], pages.Select(static page => page.ID));
        var wordsPage = pages.Find(static page => page.ID == "words")!;
        Assert.Equal([voice, words], [pages.Find(static page => page.ID == "voice")!.PanelCount, wordsPage.PanelCount]);
        // A words page without panels still exists, but its card area is switched off.
        Assert.Equal(words == 0, !wordsPage.Cards.Object.ActiveSelf);
    }

    [Fact]
    public void AScoreFallsUnlessTheLearnerEarnsPoints()
    {
        Begin(0);
        var tracker = _screen.Add(new PerformanceTrackerManager());
        // This tracker starts through the event for a begun recording, not through a direct call,
        // so the link between the two is tested as well.
        RecordingMoments.Of(_app!.App.World).RaiseStarted();
        // A little more than 15 s, so that a step due at exactly 15 s is surely included.
        _app.App.Run(15.1);
        Assert.Equal(0.7, tracker.PerformanceScore, tolerance: 1e-5);

        var rated = _screen.Add(new PerformanceTrackerManager
        {
            UserPerformanceThresholds = new() { Trackers = [new(PerformanceTrackersData.PerformanceTrackerType.Volume, [new(0.5f, -90, 0)])] },
        });
        // Created after the event was raised, so it has to be started by hand.
        rated.StartTracking();
        _app.App.Run(15.1);
        // Begin leaves the VolumeDetector disabled, so this tracker has a volume threshold but no
        // values. Missing values must not cost points.
        Assert.Equal(1, rated.PerformanceScore); // Nobody measured anything, so there was no rating.
        Assert.Empty(rated.UserPerformanceData.Volume);
    }

    /// <summary>What was measured every five seconds of three recorded talks, and how the town takes them.</summary>
    [Theory]
    [InlineData(
        new[] { 149, 133, 108, 150, 180, 120, 120, 144 }, new[] { -33, -26, -26, -26, -60, -27, -30, -27 }, new[] { 4, 9, 24, 21, 0, 11, 2, 15 }, 0.8, 1)]
    [InlineData(
        new[] { 223, 171, 222, 222, 198, 252, 228, 132 }, new[] { -60, -32, -30, -27, -27, -39, -39, -29 }, new[] { 0, 21, 122, 11, 12, 14, 32, 7 }, 0.6, 0.8)]
    [InlineData(
        new[] { 0, 0, 0, 0, 210, 0, 0, 0 }, new[] { -51, -49, -48, -45, -60, -48, -49, -47 }, new[] { 0, 0, 0, 0, 0, 0, 0, 0 }, 0, 0.3)]
    public void TheHallTellsAClearTalkFromARushedAndAMumbledOne(int[] paces, int[] volumes, int[] melodies, double least, double most)
    {
        Begin(0);
        // The limits come from the unit's own content file, so a change to delivery.json can make
        // this test fail without any change in code.
        var sides = JsonConvert.DeserializeObject<PerformanceTrackersData>(
            File.ReadAllText(ContentFolder.PathOf("units/full-hall/delivery.json")))!.Trackers;
        var tracker = _screen.Add(new PerformanceTrackerManager());
        tracker.StartTracking();
        foreach (var (pace, volume, melody) in paces.Zip(volumes, melodies))
        {
            // Each round rates pace, volume and melody against their own side and passes on the
            // sum, so one good side can make up for a bad one. Any type other than pace and volume
            // is given the melody.
            tracker.RecalculateScore(sides.Sum(side => side.Evaluate(side.Type switch
            {
                PerformanceTrackersData.PerformanceTrackerType.Pace => pace,
                PerformanceTrackersData.PerformanceTrackerType.Volume => volume,
                _ => melody,
            })));
        }
        // Only the score after all eight rounds counts, and it depends on their order if a limit
        // cuts it off on the way.
        Assert.InRange(tracker.PerformanceScore, least, most);
    }

    /// <summary>
    /// Has to come first in each test, since it sets both _app and _screen. A loudness of 0 gives 3
    /// s of pure silence.
    /// </summary>
    private void Begin(float loudness)
    {
        _app = new AnswerApp(new AudioClip(
            "tone", [.. Enumerable.Range(0, 3 * 16000).Select(i => loudness * MathF.Sin(2 * MathF.PI * 440 * i / 16000))], channels: 1, rate: 16000));
        var managers = new SceneObject("Analysis");
        managers.Add<PerformanceAnalysisManager>();
        // Present for code that looks for it, but disabled, so it measures nothing by itself.
        managers.Add(new VolumeDetector { Enabled = false });
        _screen = new SceneObject("Screen").Add<Canvas>().Object;
    }
}
