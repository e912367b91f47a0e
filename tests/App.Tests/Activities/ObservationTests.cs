/*
 * Plays short scripted scenes, raises flags at chosen lines and checks the score, the flags left,
 * the reports and what screens show. Most tests go through Play, which builds the scene and
 * returns the round that is scored, and then through WaitForLine, which runs the app until a line
 * has begun. The constructor hides the countdown and registers the reporter before any scene
 * starts. The app's list of begun lines grows through a whole test, so a test that plays a scene
 * twice has to clear it or look at its last entry.
 */
using Mirevo.Activities.Observing;
using Mirevo.Activities.Observing.Screens;
using Mirevo.App.Tests.Dialogs;
using Mirevo.App.Tests.Sessions;
using Mirevo.App.Tests.StepGraph;
using Mirevo.SceneStaging.Screens;
using Mirevo.Sessions.Reporting;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;
using Newtonsoft.Json.Linq;
using static Mirevo.Activities.Observing.Observation.CategoryEnum;

namespace Mirevo.App.Tests.Activities;

public sealed class ObservationTests : IDisposable
{
    /// <summary>
    /// Longer than the 2.1 seconds of the late case below, so both of its flags fall within "free
    /// 1", and so do two flags 1.5 seconds apart within "free 0".
    /// </summary>
    private const double LineSeconds = 2.2;

    private readonly DialogApp _app = new();
    private readonly TestReporter _reports = new();

    public ObservationTests()
    {
        Keys.HideCountdown.Set(true);
        ReportingManager.RegisterHandler(_reports);
    }

    private ObservationSequence Watch => _app.App.World.Scenes.Find<ObservationSequence>()!;

    public void Dispose() => _app.Dispose();

    [Theory]
    [InlineData(1.9, true)]
    [InlineData(2.1, false)]
    public void ABehaviourCanBeFlaggedForAMomentAfterItsLine(double seconds, bool counts)
    {
        var round = Play(behaviours: 1);
        WaitForLine("free 1");
        // The time is split in two halves, with five seconds of pause and five of an open panel
        // between them. Only the halves may count: 0.95 + 0.95 = 1.9 is still in time, although
        // nearly twelve seconds have passed. If either interruption counted, the first case would
        // fail.
        _app.App.Run(seconds / 2);
        PauseControl.SetHard(true);
        _app.App.Run(5);
        PauseControl.SetHard(false);
        SomePanel.Open();
        _app.App.Run(5);
        SomePanel.Close();
        _app.App.Run(seconds / 2);
        Watch.RaiseFlag(Negative);
        Assert.Equal(counts ? 1 : 0, round.CurrentScore);
    }

    [Fact]
    public void ASecondFlagCountsOnlyAfterAWhile()
    {
        // A flag costs one of the ten lives even where there is nothing to notice. The one after
        // 1.4 seconds is ignored and costs nothing. The next comes 1.5 seconds after the first and
        // counts, so an ignored flag does not start the wait again.
        Play(behaviours: 1);
        WaitForLine("free 0");
        Watch.RaiseFlag(Negative);
        _app.App.Run(1.4);
        Watch.RaiseFlag(Negative);
        Assert.Equal(9, Watch.Lives);
        _app.App.Run(0.1);
        Watch.RaiseFlag(Negative);
        Assert.Equal(8, Watch.Lives);
    }

    [Fact]
    public void ButtonsAnswerOnlyWhileTheSceneGoesOnAndFlagsAreLeft()
    {
        // With a single life the button goes through its three states: off before the first line,
        // on while the scene runs, and off again once the only flag is spent.
        Play(behaviours: 1, lives: 1);
        _app.App.WaitFor("1");
        Assert.False(Flag().IsInteractable);
        WaitForLine("free 0");
        Assert.True(Flag().IsInteractable);
        Watch.RaiseFlag(Positive);
        Assert.False(Flag().IsInteractable);

        Button Flag() => Watch.FlagsUI.Object.FindInChildren<Button>()!;
    }

    [Fact]
    public void ARoundThatDoesNotCountFlagsTakesThemAlsoAfterOneThatUsedThemUp()
    {
        // The first round is categorised and has one life, which is gone after "before". The
        // second is not categorised, so its flag has to score although no life was left at the end
        // of the first.
        var seen = new Observation { Key = "1", SpeechPartIDs = ["seen"], Category = Neutral };
        var free = new ObservationRound { ShowNeutralButton = true, Observations = [seen] };
        _app.Play(new ObservationNode
        {
            Observation = new()
            {
                Script = new Script { Sections = [DialogApp.Section("scene", DialogApp.Line("before", LineSeconds), DialogApp.Line("seen", LineSeconds), DialogApp.Line("after", LineSeconds))] },
                Rounds = [new() { Categorised = true, RoundLives = 1 }, free],
            },
        });
        WaitForLine("before");
        Watch.RaiseFlag(Positive);
        Assert.Equal(0, Watch.Lives);
        Watch.RequestSkip();
        _app.App.RunUntil(() => Watch.ReviewUI.Visible);
        _app.App.Run(1);
        // Lines of the first round stay in this list, and a wait for "seen" could otherwise end on
        // one of them before the second round reaches it.
        _app.Begun.Clear();
        Watch.ReviewUI.ButtonClicked(0);
        WaitForLine("seen");
        Watch.RaiseFlag(Neutral);
        Assert.Equal(1, free.CurrentScore);
    }

    /// <summary>
    /// Halves are rounded to the even neighbour: 1 of 8 is 12.5 and gives 12, while 3 of 8 is 37.5
    /// and gives 38. Rounding always up would report 13, and always down 37.
    /// </summary>
    [Theory]
    [InlineData(1, 12)]
    [InlineData(3, 38)]
    public void ResultsAreReportedAndATryAgainBeginsAnew(int noticed, int percentage)
    {
        var round = Play(behaviours: 8);
        for (int i = 1; i <= noticed; i++)
        {
            // Behaviours are two lines, or 4.4 seconds, apart, so no flag falls into the wait
            // after the one before it.
            WaitForLine($"seen {i}");
            Watch.RaiseFlag(Negative);
        }
        Watch.RequestSkip(); // What else there was escapes them.
        _app.App.RunUntil(() => Watch.ReviewUI.Visible);
        Assert.Equal(noticed, round.CurrentScore);
        Assert.Equal((1, percentage, 8), LastReport());
        _app.App.Run(1);
        Watch.ReviewUI.ButtonClicked(0);
        // WaitForLine would return at once here, because "free 0" has already begun in the first
        // attempt. The last entry shows that the scene has started again.
        _app.App.RunUntil(() => _app.Begun[^1].ID == "free 0");
        Assert.Equal(0, round.CurrentScore);
        Watch.RequestSkip();
        _app.App.RunUntil(() => Watch.ReviewUI.Visible);
        Assert.Equal((2, 0, 8), LastReport());

        (int, int, int) LastReport()
        {
            // Takes the latest report, since a second attempt adds another. Splitting into at most
            // three pieces leaves the JSON whole in the third, even if it contains spaces itself.
            var report = JObject.Parse(_reports.Told.FindLast(static told => told.StartsWith("Observed", StringComparison.Ordinal))!.Split(' ', 3)[2]);
            return ((int)report["attempt"]!, (int)report["percentageCorrect"]!, (int)report["maxObservations"]!);
        }
    }

    [Fact]
    public void WhoAnswersAfterEachLineIsAskedAboutThatLine()
    {
        Keys.TimeBasedAlternative.Set(true);
        var round = Play(behaviours: 2);
        // Three flags take three of the ten lives, which leaves 7, but only the two on "seen 1"
        // and "seen 2" score. The flag on "free 1" is a wrong one, although it comes right after a
        // behaviour.
        string[] answers = ["none", "flag", "flag", "flag"]; // A free line, a behaviour, a free one, and a behaviour.
        foreach (string answer in answers)
        {
            var question = Watch.TimeBasedAlternative.TimeBasedAlternativeUI;
            _app.App.RunUntil(() => question.Visible);
            _app.App.Run(1);
            question.ButtonClicked(answer == "flag" ? 1 : 2);
            // Without this wait the next turn could find the same question still visible and
            // answer it twice.
            _app.App.RunUntil(() => !question.Visible);
        }
        _app.App.Run(0.5);
        Assert.Equal(2, round.CurrentScore);
        Assert.Equal(7, Watch.Lives);
    }

    /// <summary>
    /// The outcomes are ranges of scores, and the position of the matching one is the way out. 0
    /// lies in "0:2" and gives 0, 3 begins "3:5" and gives 1, and 7 lies in neither and falls back
    /// to 0.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(3, 1)]
    [InlineData(7, 0)]
    public void TheScoreDecidesTheWayOut(int score, int way)
    {
        var round = new ObservationRound { Observations = [.. Enumerable.Range(0, 9).Select(static i => new Observation { Key = $"{i}" })] };
        foreach (var one in round.Observations.Take(score))
            one.Detect(Negative);
        Assert.Equal(way, new ObservationOutputNode { ObservationRound = round, Outcomes = ["0:2", "3:5"] }.ExitVia());
    }

    /// <summary>
    /// Without an override, five behaviours are split with the larger half on the left, 3 and 2. An
    /// override of 4 fills the left column up to that number and leaves 1 for the right.
    /// </summary>
    [Theory]
    [InlineData(null, 3)]
    [InlineData(4, 4)]
    public void AScreenListsAndMarksBehaviours(int? most, int left)
    {
        var screen = new SceneObject("Wall").Add<Canvas>().AddChild<TVAnimationMaster>();
        var columns = new[] { DisplayObservationSlideTable.LeftColumn, DisplayObservationSlideTable.RightColumn }.Select(name => screen.AddChild<Column>(name)).ToList();
        Play(behaviours: 5, addOns: new MadeAddon(new DisplayObservationSlideTable
        {
            OverrideMaxPerColumnSingleCategory = most is not null,
            MaxPerColumnOverride = most ?? 0,
        }));
        WaitForLine("seen 1");
        Watch.RaiseFlag(Negative);
        WaitForLine("seen 3");
        Assert.Equal((left, 5 - left), (columns[0].Object.Children.Count, columns[1].Object.Children.Count));
        // At this point "seen 1" was flagged, "seen 2" has passed without a flag, and "seen 3" has
        // only just begun, so its outcome is not shown yet.
        Assert.Equal(["guessed", "missed", "Hidden"], new[] { "1", "2", "3" }.Select(key => screen.FindAnimator(key)!.State));
    }

    [Fact]
    public void WhatWasThereDuringAFlagStandsOutOnTheScreen()
    {
        var tv = new SceneObject("TV").Add(new WorldSpaceDisplayScreen { Size = new Vector2(1.6f, 0.9f) });
        var slide = new SceneObject("Slide").Add<Column>();
        var list = slide.AddChild<ListWithHighlightableElementsUI>();
        list.AddItem("1", "Reads");
        list.AddItem("2", "Asks back");
        var sentence = slide.AddText("Who reads, and who Asks back?");
        tv.SetUI(slide);
        var texts = new TermSource("test");
        texts.Add("en", [new("observation/1", "Reads"), new("observation/2", "Asks back")]);
        Localisation.LoadLocalisationFromScenario(texts);
        Play(behaviours: 2, addOns:
        [
            new MadeAddon(new SlideModifyOnObservationTrigger { TargetTVID = "TV" }),
            new MadeAddon(new SlideModifyOnObservationTrigger { TargetTVID = "TV", Action = SlideModifyOnObservationTrigger.ActionType.HighlightList }),
            new MadeAddon(new SlideModifyOnObservationTrigger { TargetTVID = "Scene" }),
        ]);
        // Nothing is there to notice during "free 0", so this flag must leave the slide as it is.
        WaitForLine("free 0");
        Watch.RaiseFlag(Negative);
        Assert.DoesNotContain("<b>", sentence.Value);
        WaitForLine("seen 2");
        // Two seconds are still within the 2.2 of the line, so the second behaviour is the one
        // that was there. Only its text may be marked, in the sentence and in the list, while the
        // first item keeps its soft colour.
        _app.App.Run(2);
        Watch.RaiseFlag(Observation.CategoryEnum.Positive);
        Assert.Equal("Who reads, and who <b>Asks back</b>?", sentence.Value);
        Assert.Equal([Palette.TextSoft, Palette.Accent], list.Object.FindAllInChildren<Text>().Select(static item => item.Colour));
    }

    [Fact]
    public void UnfairExercisesAreNamed()
    {
        // The first round has one example of each problem: four behaviours for three lives, "a"
        // and "b" in neighbouring lines, "d" at the end, and "x" without a line. The second also
        // has more behaviours than lives, but it is not categorised, so no complaint is expected.
        // Its "a" and "c" have "b" between them, which is an ordinary line in that round.
        var data = new ObservationData
        {
            Script = new Script { Sections = [DialogApp.Section("scene", [.. new[] { "a", "b", "c", "d" }.Select(static id => new SpeechPart { Id = id })])] },
            Rounds =
            [
                new() { Categorised = true, RoundLives = 3, Observations = [Of("a"), Of("b"), Of("d"), Of("x")] },
                new() { RoundLives = 1, Observations = [Of("a"), Of("c")] },
            ],
        };
        Assert.Equal(
        [
            "a round has 4 behaviours, but only 3 flags",
            "behaviour \"b\" follows \"a\" without an ordinary line between them",
            "behaviour \"d\" is in the last line, so nobody has time to notice it",
            "behaviour \"x\": there is no line \"x\" in the scene",
        ], data.FindProblems());

        static Observation Of(string line) => new() { Key = line, SpeechPartIDs = [line] };
    }

    /// <summary>Before and after each behaviour comes a line without one.</summary>
    private ObservationRound Play(int behaviours, int lives = 10, params List<StepTemplate> addOns)
    {
        // Two behaviours give "free 0", "seen 1", "free 1", "seen 2", "free 2". The free line
        // after a behaviour leaves time to flag it before the next one comes.
        var lines = new List<SpeechPart> { DialogApp.Line("free 0", LineSeconds) };
        for (int i = 1; i <= behaviours; i++)
            lines.AddRange([DialogApp.Line($"seen {i}", LineSeconds), DialogApp.Line($"free {i}", LineSeconds)]);
        var round = new ObservationRound
        {
            Categorised = true,
            RoundLives = lives,
            Observations = [.. Enumerable.Range(1, behaviours).Select(static i => new Observation { Key = $"{i}", SpeechPartIDs = [$"seen {i}"] })],
        };
        _app.Play(new ObservationNode
        {
            Observation = new() { Script = new Script { Sections = [DialogApp.Section("scene", [.. lines])] }, Rounds = [round] },
            AddOnPrefabs = addOns,
        });
        // The sequence scores this very object, so callers can read CurrentScore from it while the
        // scene runs.
        return round;
    }

    /// <summary>
    /// Returns when the line begins, not when it ends, and at once if it has begun at any time
    /// since the list was last cleared.
    /// </summary>
    private void WaitForLine(string id) => _app.App.RunUntil(() => _app.Begun.Exists(line => line.ID == id));
}
