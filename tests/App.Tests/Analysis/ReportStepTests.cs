/*
 * Drives the steps that hand in an answer, show its report and ask the learner what to do next,
 * against a test backend. The constructor leaves one typed answer collected, so a test can enter a
 * node or call the report manager at once. Replies that a test needs are queued as faults on
 * "/submissions" before the request is made. The report manager, the step sequencer, the
 * conversation tracker and the settings are reached through static members, so tests change state
 * that the steps read. Most dialogs need a Wait between their opening and the next press.
 */
using Mirevo.Accessibility;
using Mirevo.Analysis.Panels;
using Mirevo.Analysis.Reports;
using Mirevo.Analysis.Steps;
using Mirevo.App.Tests.Sessions;
using Mirevo.Engine.Hosting;
using Mirevo.LanguageModel;
using Mirevo.LocalServices;
using Mirevo.Popups;
using Mirevo.Roleplay.Coaching;
using Mirevo.Sessions.Customisations;
using Mirevo.StepGraph;
using Newtonsoft.Json.Linq;

namespace Mirevo.App.Tests.Analysis;

/// <summary>From the end of an answer to its report.</summary>
public sealed class ReportStepTests : IDisposable
{
    private readonly NodeApp _unit = new();
    private readonly TestBackend _backend;

    /// <summary>
    /// The order matters: the backend needs the app, and the sample has to be started before it can
    /// be stopped with its text. ContinueWith gives the start a value to finish with, which is true
    /// however the start ended.
    /// </summary>
    public ReportStepTests()
    {
        _backend = new TestBackend(_unit.App, ContentFolder.Root);
        Keys.VoiceAlternativeInput.Set(true);
        Reports.Initialise();
        _backend.Finish(Reports.StartCollectingSample(isTyped: true).ContinueWith(static _ => true, TaskScheduler.Default));
        _backend.Finish(Reports.StopCollectingSample("One evening the lights went out. I made tea for forty guests."));
    }

    private static ReportManager Reports => ReportManager.Instance!;

    private static string? CurrentStep => StepSequencer.Instance!.CurrentStep?.Name;

    /// <summary>
    /// The backend was built on the app, so it goes first.
    /// </summary>
    public void Dispose()
    {
        _backend.Dispose();
        _unit.Dispose();
    }

    [Fact]
    public void AServiceThatFailedIsAskedAgain()
    {
        // One fault is queued, so the first request fails and the one after "Try again" gets
        // through.
        _backend.Faults.Add(new Fault { Path = "/submissions", Status = 500 });
        _unit.Enter(new DynamicAnalyticsNode());
        // Menus are off while the report loads. They have to be back once the dialog offers
        // another try, or the learner could not leave.
        _unit.App.RunUntil(static () => !AppSettings.MenusAllowed);
        _unit.App.WaitFor("Try again");
        Assert.True(AppSettings.MenusAllowed);
        Wait();
        _unit.App.Press("Try again");
        _unit.App.WaitFor("Length");
        Assert.NotNull(_unit.App.Find("Press a card to read what it is about."));
        Wait();
        var page = _unit.App.World.Scenes.Find<ReportPage>()!;
        Assert.Contains(Reports.CurrentReport!.Description, UIElement.OpeningOf(page.Object)); // Whoever does not see it hears it.
        // The page has no cross until a card is open, so the cross used below belongs to the card
        // "Length".
        Assert.Null(page.Cross);
        _unit.App.Press("Length");
        Wait();
        page.Cross!.OnSubmit();
        Wait();
        // Holds both when the cross is gone and when it is still there but no longer takes
        // presses.
        Assert.False(page.Cross is { AnswersToPresses: true });
        _unit.App.Press("Length");
        // The card opens a second time after it was closed. The longest text in its panel is taken
        // for the one that quotes the answer, so no position in the layout is relied on.
        Assert.Contains("One evening the lights went out", _unit.App.World.Scenes.FindAll<DynamicAnalysisPanel>().Single()
            .Object.FindAllInChildren<Text>().Select(static text => text.Value).MaxBy(static text => text.Length));
        _unit.App.Press("Done");
        _unit.App.RunUntil(() => CurrentStep == "exit");
    }

    [Fact]
    public void ThirteenSidesFillThreePages()
    {
        var sides = Enumerable.Range(0, 13).Select(static i => new JObject { ["id"] = $"{i}", ["title"] = $"Side {i}", ["gradeType"] = "Good" });
        var report = new JObject { ["id"] = "one", ["sections"] = new JArray(new JObject { ["assessments"] = new JArray(sides) }) };
        _backend.Faults.Add(new Fault { Path = "/submissions", Reply = new JObject { ["data"] = report }.ToString() });
        _unit.Enter(new DynamicAnalyticsNode());
        _unit.App.WaitFor("Side 0");
        // Cards on pages that are not in view count too. Each page is the parent of its own cards,
        // so grouping by parent gives the cards per page: 13 = 6 + 6 + 1.
        var pages = _unit.App.World.Scenes.FindAll<DynamicAnalysisButton>(inactive: true)
            .GroupBy(static card => card.Object.Parent).Select(static page => page.Count());
        Assert.Equal([6, 6, 1], pages);
    }

    /// <summary>Also in another run of the application.</summary>
    /// <param name="types">What the learner does when they read the report.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OnlyWhatWasTypedHasNoVoiceToReadOf(bool types)
    {
        // Section 0 is sent before the take has a sampling frequency, and section 1 after it was
        // given one. That is the difference behind the expected false and true, so these three
        // steps cannot change places.
        Assert.True(_backend.Finish(Reports.PostSubmission(0)));
        Reports.GetLatestTake()!.VoicePitchMetric.SamplingFrequency = 16000;
        string? id = RoleplayConversationTracker.Current.GetSubmissionId();
        Assert.True(_backend.Finish(Reports.PutSubmission(id, submit: false, submitAiCoach: false, sectionIndex: 1)));
        Stay.InUnit.End();
        // Both runs expect the same cards to be readable: what counts is how each section was
        // answered, and not how the learner answers now.
        Keys.VoiceAlternativeInput.Set(types);
        var sections = Enumerable.Range(0, 2).Select(static i => new JObject
        {
            ["sectionIndex"] = i,
            ["assessments"] = new JArray(new JObject { ["title"] = $"Loudness {i}", ["type"] = "VocalVolume", ["gradeType"] = "Poor" }),
        });
        _backend.Faults.Add(new Fault { Path = "/submissions", Reply = new JObject { ["data"] = new JObject { ["sections"] = new JArray(sections) } }.ToString() });
        // Nothing is handed in here, so the report comes from the queued reply, whose section
        // indexes match the two sections sent above.
        _unit.Enter(new DynamicAnalyticsNode { SubmissionMode = DynamicAnalyticsSubmissionMode.NoSubmission, ShowAllSections = true });
        _unit.App.WaitFor("Loudness 0");
        Assert.Equal([false, true], _unit.App.World.Scenes.FindAll<DynamicAnalysisButton>(inactive: true)
            .Select(static card => card.Object.Find<Button>()!.IsInteractable));
    }

    [Fact]
    public void WhoLeftTheAnswerOutIsNotAskedToPressACard()
    {
        // Starting afresh drops the answer that the constructor collected. The report still has
        // its card "Length", but the hint to press one is gone.
        Reports.Initialise();
        _unit.Enter(new DynamicAnalyticsNode());
        _unit.App.WaitFor("Length");
        Assert.Null(_unit.App.Find("Press a card to read what it is about."));
    }

    /// <summary>A reader would read the card.</summary>
    [Fact]
    public void WhoeverGoesToAnotherAnswerIsNotLedBackToTheCardThatWasOpen()
    {
        // The section titles become what is pressed to change between answers, and the side titles
        // differ so that each card can be found by its text.
        var sections = new[] { "First", "Second" }.Select(static title => new JObject
        {
            ["sectionTitle"] = title,
            ["assessments"] = new JArray(new JObject { ["id"] = title, ["title"] = $"Side of {title}", ["gradeType"] = "Good" }),
        });
        var report = new JObject { ["id"] = "one", ["sections"] = new JArray(sections) };
        _backend.Faults.Add(new Fault { Path = "/submissions", Reply = new JObject { ["data"] = report }.ToString() });
        _unit.Enter(new DynamicAnalyticsNode { ShowAllSections = true });
        _unit.App.WaitFor("Side of First");
        Wait();
        _unit.App.Press("Side of First");
        Wait();
        _unit.App.Press("Second");
        // Looked at before the wait, as the selection must have left the card as soon as the other
        // answer is chosen. No selection at all is fine too.
        Assert.Null(UserInterface.Of(_unit.App.World).Selection.Selected?.Find<DynamicAnalysisButton>());
        Wait();
        Assert.NotNull(_unit.App.Find("Side of Second"));
    }

    [Fact]
    public void AnswersThatTheLearnerMayNotReadAreOnlyHandedIn()
    {
        // Has to be set before the node is entered. The node then goes on to its exit without a
        // report, and the submission id shows that the answer was handed in all the same.
        CustomisationsStorage.Current.Use(new JObject { ["disableLearnerFeedback"] = true });
        _unit.Enter(new DynamicAnalyticsNode());
        _unit.App.RunUntil(() => CurrentStep == "exit");
        Assert.Null(_unit.App.Find("Your report"));
        Assert.NotNull(RoleplayConversationTracker.Current.GetSubmissionId());
    }

    [Fact]
    public void WhoeverSkipsWhileSomethingLoadsGetsTheMenusBack()
    {
        // The delay keeps the request open, so the step is left in the middle of loading. One
        // frame later the menus must be back, long before the reply could bring them.
        _backend.Faults.Add(new Fault { Path = "/submissions", DelayMilliseconds = 500 });
        _unit.Enter(new DynamicAnalyticsNode());
        _unit.App.RunUntil(static () => !AppSettings.MenusAllowed);
        StepSequencer.Instance!.CurrentStep!.OnExit("exit");
        _unit.App.RunFrame();
        Assert.True(AppSettings.MenusAllowed);
    }

    /// <summary>Later answers are added by the id, which an odd reply must not take away.</summary>
    [Fact]
    public void TheSubmissionLastsAsLongAsItsSession()
    {
        Assert.True(_backend.Finish(Reports.PostSubmission(0)));
        string? id = RoleplayConversationTracker.Current.GetSubmissionId();
        // An empty object is a reply without a report: the request still counts as done and the
        // current report becomes null, but the id from the first post stays.
        _backend.Faults.Add(new Fault { Path = "/submissions", Reply = "{}" });
        Assert.True(_backend.Finish(Reports.PutSubmission(id, submit: false, submitAiCoach: false, sectionIndex: 1)));
        Assert.Null(Reports.CurrentReport);
        Assert.Equal(id, RoleplayConversationTracker.Current.GetSubmissionId());

        Stay.InUnit.End();
        // The id goes with the session: another session has none, and putting the first one back
        // brings it back.
        ScenarioManager.Instance!.CurrentSession = new Session { ScenarioID = "unit" };
        Assert.Null(RoleplayConversationTracker.Current.GetSubmissionId());
        ScenarioManager.Instance.CurrentSession = _unit.Session; // As if it were resumed.
        Assert.Equal(id, RoleplayConversationTracker.Current.GetSubmissionId());
    }

    [Fact]
    public void AReportThatComesLateIsNotThatOfTheNextUnit()
    {
        // The request is begun but not finished until the session has changed. Its reply then
        // belongs to a unit that is over, and must set neither the id nor the report of the next
        // one.
        var late = Reports.PostSubmission(0);
        Stay.InUnit.End();
        ScenarioManager.Instance!.CurrentSession = new Session { ScenarioID = "next" };
        _backend.Finish(late);
        Assert.Null(RoleplayConversationTracker.Current.GetSubmissionId());
        Assert.Null(Reports.CurrentReport);
    }

    /// <summary>
    /// The coach setting counts only where there was a coach: the first two rows have it on and
    /// still offer submitBase. With a coach it takes away both submitBase and the way out, even if
    /// the submission itself is optional, as in the fourth row. A mandatory submission alone takes
    /// away just the way out.
    /// </summary>
    [Theory]
    [InlineData(false, true, true, "replayChat submitBase")]
    [InlineData(false, false, true, "exitWithoutSubmission replayChat submitBase")]
    [InlineData(true, true, false, "replayChat replayCoach submitBase submitFull")]
    [InlineData(true, false, true, "replayChat replayCoach submitFull")]
    [InlineData(true, false, false, "exitWithoutSubmission replayChat replayCoach submitBase submitFull")]
    public void TheLearnerIsAskedOnlyWhatIsLeftToThem(bool hasCoach, bool isMandatory, bool isCoachMandatory, string buttons)
    {
        if (hasCoach)
            RoleplayConversationTracker.Current.RecordConversationStart("talk", LLMConversationMode.AICoach, "coach");
        CustomisationsStorage.Current.Use(new JObject
        {
            ["submissionMandatory"] = isMandatory,
            ["aiCoachSelfReflectionSubmissionMandatory"] = isCoachMandatory,
        });
        // Enrolled learners are asked about their teacher; without this the popup asks "Once
        // more?" instead.
        UserProfileManager.Instance!.UserProfile.Type = UserProfile.UserType.Enrolled;
        _unit.Enter(new SubmissionPopupNode());
        _unit.App.WaitFor("May your teacher see this?");
        Wait();
        var spawned = _unit.App.World.Scenes.FindAll<GPButtonSpawner>().Single().SpawnedButtons;
        // The names are compared in the order in which the buttons were spawned. The first is also
        // the step that its press must lead to.
        Assert.Equal(buttons, string.Join(' ', spawned.Select(static button => button.ID)));
        spawned[0].Button.Clicked.Raise();
        _unit.App.RunUntil(() => CurrentStep == buttons.Split(' ')[0]);
        // The first button is replayChat or exitWithoutSubmission, and neither may clear the talk
        // with the coach from the record.
        Assert.Equal(hasCoach, RoleplayConversationTracker.Current.GetAllConversations().Count > 0);
    }

    /// <param name="hasBegun">Whoever leaves before the first word has no second talk.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoTalkedAgainWithoutTheCoachHandsInThatTalkAlone(bool hasBegun)
    {
        Talk(LLMConversationMode.Normal, "talk");
        Talk(LLMConversationMode.AICoach, "coach");
        if (hasBegun)
            Talk(LLMConversationMode.Normal, "talk");
        // The coach is skipped in both runs, and the popup then offers no submitFull and no
        // replayCoach, although a talk with the coach is on record.
        Assert.Equal("activitySkipped", _unit.Enter(new AICoachSelectionNode()));
        UserProfileManager.Instance!.UserProfile.Type = UserProfile.UserType.Enrolled;
        _unit.Enter(new SubmissionPopupNode());
        _unit.App.WaitFor("May your teacher see this?");
        Wait();
        var spawned = _unit.App.World.Scenes.FindAll<GPButtonSpawner>().Single().SpawnedButtons;
        Assert.Equal(["replayChat", "submitBase"], spawned.Select(static button => button.ID));

        void Talk(LLMConversationMode mode, string step)
        {
            // The time keeps the two normal talks apart, which would otherwise be recorded with
            // the same arguments. The wait lets the clock move on before the next one.
            RoleplayConversationTracker.Current.RecordConversationStart($"{step} {_unit.App.World.Clock.Time}", mode, step);
            Wait();
        }
    }

    [Fact]
    public void WhoHasNoTeacherIsOnlyAskedWhetherTheyTalkAgain()
    {
        // The type of the profile is left as it is, so no button to submit may appear.
        _unit.Enter(new SubmissionPopupNode());
        _unit.App.WaitFor("Once more?");
        Wait();
        var spawned = _unit.App.World.Scenes.FindAll<GPButtonSpawner>().Single().SpawnedButtons;
        Assert.Equal(["replayChat", "exitWithoutSubmission"], spawned.Select(static button => button.ID));
    }

    [Fact]
    public void ATranscriptShowsEveryWord()
    {
        // Numbered words show a lost, doubled or misplaced one, and 400 of them are far too many
        // for one page of 400 by 300.
        string[] words = [.. Enumerable.Range(0, 400).Select(static i => $"word{i}")];
        var pages = new SceneObject("Screen").Add<Canvas>().AddChild<ChatPages>().Sized(400, 300);
        pages.Fill([("Anna", "And then?"), (Transcript.USER, string.Join(' ', words))]);
        // The second text of a bubble is its message. Splitting at spaces means that a message may
        // be broken between words but not within one; the filter drops what Anna said.
        var shown = pages.Object.FindAllInChildren<ChatMessageUI>(inactive: true)
            .SelectMany(static bubble => bubble.Object.FindAllInChildren<Text>(inactive: true)[1].Value.Split(' '));
        Assert.Equal(words, shown.Where(static word => word.StartsWith("word", StringComparison.Ordinal)));
    }

    /// <summary>Until a dialog has opened, and a press is one of its own.</summary>
    private void Wait() => _unit.App.Run(1);
}
