/*
 * Checks how the add-ons of a recording step judge, count and save typed answers, and what a step
 * remembers of an earlier one. The constructor turns typing on and loads three sets of phrases
 * under asked/. A test plays a RecordingNode and passes its text to Send, which waits for the
 * field, presses the button and runs the app until a WaitingStep is current, so whatever is played
 * has to lead to one. Results are then read from the session's state, the name of the step reached
 * or the analysis data.
 */
using Mirevo.Activities.Answers;
using Mirevo.Activities.Answers.Addons;
using Mirevo.Analysis.Local;
using Mirevo.App.Tests.Dialogs;
using Mirevo.App.Tests.StepGraph;
using Mirevo.Core.Commands;
using Mirevo.SceneStaging.Slides;
using Mirevo.StepGraph;

namespace Mirevo.App.Tests.Activities;

public sealed class AnswerAddonTests : IDisposable
{
    private readonly DialogApp _app = new();

    /// <summary>
    /// xUnit makes a new instance for each test and each row, so every case starts with its own
    /// app, phrases and session.
    /// </summary>
    public AnswerAddonTests()
    {
        Keys.VoiceAlternativeInput.Set(true);
        var terms = new TermSource("test");
        // The order matters: closed is the first set, which wins when nothing matches, and open
        // comes before long, which settles a tie between those two.
        terms.Add("en", [new("asked/closed", "yes or no"), new("asked/open", "what|which, tell me"), new("asked/long", "once upon a time, then, so")]);
        Localisation.LoadLocalisationFromScenario(terms);
    }

    /// <summary>
    /// Looked up on each use, because the current session can be replaced or unloaded while a test
    /// runs.
    /// </summary>
    private static Session Session => ScenarioManager.Instance!.CurrentSession!;

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// Case and punctuation do not count, but whole words do: "Whatever" is no match for "what". In
    /// the third row open matches "what" and "tell me", long matches "then" and "so", and at two
    /// each the earlier set wins. In the last row long has two against one for open.
    /// </summary>
    [Theory]
    [InlineData("WHAT, and which? Tell me!", "open", "1")]
    [InlineData("Whatever", "closed", "1")] // Nothing was said that counts, so the first set wins.
    [InlineData("Then what? So tell me.", "open", "1")] // The first of equals.
    [InlineData("Then, so what", "long", "1")]
    public void TheSetWithTheMostPhrasesGetsAPoint(string answer, string winner, string score)
    {
        Give(answer, new ZEL_PhrasesAnalysisAddon { LocalisationID = "asked/" });
        // The score stays 1 however many phrases matched; the flag is stored beside it as the text
        // "True".
        Assert.Equal((score, "True"), (Session.GetState(winner), Session.GetState($"{winner}_flag")));
        // The two sets that lost must have no state at all, not a zero.
        Assert.Equal(2, new[] { "closed", "open", "long" }.Count(static id => string.IsNullOrEmpty(Session.GetState(id))));
    }

    /// <summary>
    /// The answer holds three phrases of long and only one of open, yet open gets its point in both
    /// rows. With binary output and open as the default, closed stays unset; without them it is
    /// written as 0.
    /// </summary>
    [Theory]
    [InlineData(true, "1", "")]
    [InlineData(false, "1", "0")]
    public void OneSetCanWinByASinglePhrase(bool isBinary, string open, string closed)
    {
        Give("Once upon a time, then, so: what?", new MostPhrasesAnalysisAddon { LocalisationID = "asked/", DefaultID = isBinary ? "open" : "", BinaryOutput = isBinary });
        Assert.Equal((open, closed), (Session.GetState("open"), Session.GetState("closed") ?? ""));
    }

    /// <summary>Whoever is asked again goes on with their text, and nobody judges it before.</summary>
    [Theory]
    [InlineData("Hi!", "short")]
    [InlineData("12 34 56 …", "short")]
    [InlineData("Banana, banana, banana, Banana,", "short")]
    [InlineData("It was cold.", "exit")]
    public void TypedAnswersCountByTheirWords(string answer, string port)
    {
        // The two ports lead to steps named like the ports, so the name of the current step tells
        // which way the answer went.
        var graph = new MVNodeGraph("answer");
        // Three words are needed. "Hi!" has one, the digits count as none, the four bananas count
        // as one because repeats are not counted again, and "It was cold." has exactly three.
        var step = new RecordingNode
        {
            RecordingData = new() { ID = "test" },
            DisableUI = true,
            AddOnPrefabs = [new MadeAddon(new PhrasesCounterAddon { LocalisationID = "asked/" }), new MadeAddon(new SilentAnswerAddon { Words = 3 })],
        };
        graph.Connect(graph.Add("start", new StartNode()), "exit", graph.Add("answer", step));
        graph.Connect(step, "exit", graph.Add("exit", new WaitingStep()));
        graph.Connect(step, "short", graph.Add("short", new WaitingStep()));
        _app.Sequencer.ClearStackAndPlay(graph, "");
        Send(answer);
        // closed gets its point only on the way to exit. "It was cold." matches no phrase, so the
        // first set wins; a short answer must leave that state unset, although the counter stands
        // before the length check in the list.
        Assert.Equal((port, port == "exit"), (_app.Sequencer.CurrentStep!.Name, Session.GetState("closed") == "1"));
        // The add-on is new, so what lets the same answer through the second time cannot be kept
        // in the add-on itself.
        step.AddOnPrefabs = [new MadeAddon(new SilentAnswerAddon { Words = 3 })];
        _app.Sequencer.ClearStackAndPlay(graph, "");
        // The text typed before is back in the field, to be continued. Sent unchanged it now
        // reaches exit, even with too few words.
        Assert.Equal(answer, FindField().Value);
        Send(answer);
        Assert.Equal("exit", _app.Sequencer.CurrentStep!.Name);
        step.AddOnPrefabs = [new MadeAddon(new SilentAnswerAddon { Words = 3 })];
        // Ending what is kept for the unit makes the next attempt a first one again, so a short
        // answer goes to short once more.
        Stay.InUnit.End(); // As at a checkpoint.
        _app.Sequencer.ClearStackAndPlay(graph, "");
        Send(answer);
        Assert.Equal(port, _app.Sequencer.CurrentStep!.Name);
    }

    /// <summary>
    /// An empty answer would count as too short, but AllowSkip takes precedence and leads to exit.
    /// </summary>
    [Fact]
    public void WhereAnAnswerMayBeSkippedNobodyHasToTypeOne()
    {
        var graph = new MVNodeGraph("answer");
        var step = new RecordingNode
        {
            RecordingData = new() { ID = "test" },
            DisableUI = true,
            AllowSkip = true,
            AddOnPrefabs = [new MadeAddon(new SilentAnswerAddon())],
        };
        graph.Connect(graph.Add("start", new StartNode()), "exit", graph.Add("answer", step));
        graph.Connect(step, "exit", graph.Add("exit", new WaitingStep()));
        graph.Connect(step, "short", graph.Add("short", new WaitingStep()));
        _app.Sequencer.ClearStackAndPlay(graph, "");
        Send("");
        Assert.Equal("exit", _app.Sequencer.CurrentStep!.Name);
    }

    [Fact]
    public void ASilenceTakesThePlaceOfWhatWasSaidBefore()
    {
        // Set beforehand, so that the test can tell an overwritten state from one left alone.
        Session.SetState("said", "One summer.");
        var addon = new MadeAddon(new SaveTranscriptToStateAddon { StateID = "said" });
        _app.Play(new RecordingNode { RecordingData = new() { ID = "test" }, DisableUI = true, AllowSkip = true, AddOnPrefabs = [addon] });
        Send("");
        Assert.Equal("", Session.GetState("said"));
    }

    /// <param name="hasAnswered">They skip the rest of the step, not the answer.</param>
    [Theory]
    [InlineData(false, "")]
    [InlineData(true, "One winter.")]
    public void WhoLeavesAnAnswerOutIsNotJudgedByTheOneBefore(bool hasAnswered, string judged)
    {
        // Uses the manager that is there, or else adds one to the scene, so the test does not
        // depend on who made it.
        var analysis = PerformanceAnalysisManager.Instance ?? new SceneObject("Analysis").Add<PerformanceAnalysisManager>();
        Begin(asksFirst: false);
        Send("One summer.");
        Assert.Equal(("One summer.", "One summer."), (Session.GetState("said"), analysis.AnalysisData!.Transcript));
        // With an answer the step opens at the field as before. Without one its own UI comes
        // first, and the step is skipped from there with nothing typed.
        Begin(asksFirst: !hasAnswered);
        _app.App.Run(2);
        if (hasAnswered)
        {
            // Send is not used here: it would wait for the step to be over, and the skip has to
            // come while the rest of the step is still to be played.
            FindField().Value = "One winter.";
            _app.App.Press("Send");
            _app.App.RunUntil(static () => Session.GetState("said") == "One winter.");
        }
        CommandsCentre.InvokeCommand(Command.SkipNode);
        _app.App.RunUntil(() => _app.Sequencer.CurrentStep is WaitingStep);
        // The saved state and the transcript for the analysis must agree: both empty after a
        // skipped answer, both the new text after a given one.
        Assert.Equal((judged, judged), (Session.GetState("said"), analysis.AnalysisData!.Transcript));

        void Begin(bool asksFirst)
        {
            analysis.CallAnalysisAction(AnalysisActionType.StartOnRecording, new() { ID = "test" });
            _app.Play(new RecordingNode { RecordingData = new() { ID = "test" }, DisableUI = !asksFirst, SaveTranscriptToState = true, TranscriptStateKey = "said" });
        }
    }

    [Fact]
    public void ATalkWithOtherSlidesBeginsEmpty()
    {
        // The same graph is played three times and only the chosen slides differ, so they alone
        // decide whether the earlier text returns.
        var graph = Sample.Graph("test", new RecordingNode { RecordingData = new() { ID = "test" }, UseSlides = true, DisableUI = true }, new WaitingStep());
        Assert.Equal("", Begin("summer.pdf"));
        Send("One summer.");
        Assert.Equal("One summer.", Begin("summer.pdf"));
        Send("One summer!");
        Assert.Equal("", Begin("winter.pdf"));

        string Begin(string slides)
        {
            // Has to be set before the step starts, since the field is filled by the time it is
            // found.
            Session.SetState(SlidesManager.USER_SLIDES_SELECTION, slides);
            _app.Sequencer.ClearStackAndPlay(graph, "");
            return FindField().Value;
        }
    }

    [Fact]
    public void WhoLeavesTheUnitDuringAnAnswerLeavesNoError()
    {
        _app.Play(new RecordingNode { RecordingData = new() { ID = "test" }, DisableUI = true, AddOnPrefabs = [new MadeAddon(new SilentAnswerAddon())] });
        FindField();
        // The session goes first and the step is left afterwards, so the step and its add-on have
        // to clean up without a session.
        ScenarioManager.Instance!.UnloadCurrentSession();
        _app.Sequencer.CurrentStep!.OnExit("exit");
        // Waits until the add-on has gone from the scene, so that errors logged during its removal
        // are counted too.
        _app.App.RunUntil(() => _app.App.World.Scenes.Find<SilentAnswerAddon>() is null);
        Assert.Empty(MVLogger.GetLogs(LogClassification.Error));
    }

    private void Give(string answer, StepAddon addon)
    {
        _app.Play(new RecordingNode { RecordingData = new() { ID = "test" }, DisableUI = true, AddOnPrefabs = [new MadeAddon(addon)] });
        Send(answer);
    }

    /// <summary>
    /// Waits for a field that is running, lets the app go on a little, and looks it up again, so
    /// that the caller gets the one in the scene after that time.
    /// </summary>
    private TextField FindField()
    {
        _app.App.RunUntil(() => _app.App.World.Scenes.Find<TextField>() is { IsRunning: true });
        _app.App.Run(1);
        return _app.App.World.Scenes.Find<TextField>()!;
    }

    private void Send(string answer)
    {
        FindField().Value = answer;
        _app.App.Press("Send");
        _app.App.RunUntil(() => _app.Sequencer.CurrentStep is WaitingStep);
    }
}
