/*
 * Checks the step that plays a scene for the learner to watch, and the one that waits for a look
 * and reminds. The tests start a step in a DialogApp, run time until a line begins or the voice
 * sounds, act through a button or shortcut, and then look at Begun, the lines started so far. A
 * WaitingStep as the current step is the sign that the watched one has ended.
 */
using Mirevo.Activities.Waiting;
using Mirevo.App.Tests.StepGraph;
using Mirevo.Dialogs.Speaking;
using Mirevo.Dialogs.Watching;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph.Shortcuts;

namespace Mirevo.App.Tests.Dialogs;

public sealed class WatchTests : IDisposable
{
    /// <summary>
    /// Shared by the tests of this class, so none may change it. Line ids begin with the section's
    /// name, which Take relies on.
    /// </summary>
    private static readonly Script _script = new()
    {
        Locale = "en",
        Sections =
        [
            DialogApp.Section("calm", DialogApp.Line("calm 1", 4), DialogApp.Line("calm 2", 1)),
            DialogApp.Section("nervous", DialogApp.Line("nervous 1", 3), DialogApp.Line("nervous 2", 1)),
        ],
    };

    /// <summary>
    /// Each line lasts far longer than the 0.3 that the test runs after an input, so a new line
    /// within that time can only come from the input.
    /// </summary>
    private static readonly Script _long = new()
    {
        Locale = "en",
        Sections = [DialogApp.Section("long", [.. Enumerable.Range(1, 4).Select(static i => DialogApp.Line($"long {i}", 5))])],
    };

    private readonly DialogApp _app = new();

    [Theory]
    [InlineData("calm", 2)]
    [InlineData("missing", 0)]
    public void ASceneIsWatchedToItsEnd(string section, int lines)
    {
        // A section that the script lacks gives no lines, yet the step ends all the same, and the
        // progression controls are enabled afterwards in both cases.
        _app.Play(new WatchNode { Script = _script, Section = section, ShowProgressControls = false });
        _app.App.RunUntil(() => _app.Sequencer.CurrentStep is WaitingStep);
        Assert.Equal(lines, _app.Begun.Count);
        Assert.True(_app.Speech.EnableProgressionControls);
    }

    [Fact]
    public void AButtonLeadsFromLineToLineAndAKeyDoesSoOnce()
    {
        var controls = new SceneObject("Controls").Add<Canvas>().AddChild<ProgressionControls>();
        _app.Sequencer.ClearStackAndPlay(Sample.Graph("menu", new WaitingStep()), "");
        _app.Sequencer.PushStackAndPlay(Sample.Graph(
            "unit",
            new WatchNode { Script = _long, Section = "long" },
            new WatchNode { Script = _long, Section = "long", ShowProgressControls = false }));
        _app.App.RunUntil(() => _app.Voice.IsPlaying);
        _app.App.Run(0.1);
        Assert.True(controls.Visible);
        controls.Object.FindAllInChildren<Button>()[^1].Clicked.Raise();
        _app.App.Run(0.3);
        Assert.Equal("long 2", _app.Begun[^1].ID);
        ShortcutController.RequestShortcut(ControlEvent.FastForward);
        _app.App.Run(0.3);
        // One request moves one line only: 0.3 later the latest is long 3, not long 4.
        Assert.Equal("long 3", _app.Begun[^1].ID);
        // After long 3, long 1 can only begin again in the second node, which has no controls.
        _app.App.RunUntil(() => _app.Begun[^1].ID == "long 1");
        _app.App.Run(0.1);
        Assert.False(controls.Visible);
    }

    [Fact]
    public void ASkippedSceneIsSilentAtOnce()
    {
        _app.Play(new WatchNode { Script = _script, Section = "calm", ShowProgressControls = false, ShowSkipButton = true });
        _app.App.RunUntil(() => _app.Voice.IsPlaying);
        _app.App.Press("Skip");
        // Read before the test runs any more time, so the voice cannot wait for the step to end.
        Assert.False(_app.Voice.IsPlaying);
        _app.App.Run(0.2);
        Assert.IsType<WaitingStep>(_app.Sequencer.CurrentStep);
        Assert.True(_app.Speech.EnableProgressionControls);
    }

    [Fact]
    public void RecordingsChangeBetweenTwoWords()
    {
        var texts = new TermSource("test");
        texts.Add("en", [new("takes/calm/text", "Calm"), new("takes/nervous/text", "Nervous")]);
        Localisation.LoadLocalisationFromScenario(texts);
        // Words pair up by index across the takes: index 2 is at 2 in calm and at 1.5 in nervous.
        var timings = new ScriptSectionWordTimings { SectionsWordTimings = [Take("calm", 0, 1, 2, 3), Take("nervous", 0, 0.6f, 1.5f, 2)] };
        _app.Play(new WatchNode { Script = _script, Section = "calm", WordTimings = timings, LocalisationTabID = "takes" });
        _app.App.RunUntil(() => _app.Speech.CurrentPlayTime > 0.7f);
        _app.App.Press("Nervous");
        _app.App.Press("Calm"); // It changes already.
        _app.App.RunUntil(() => _app.Begun.Count == 2);
        Assert.Equal("nervous 1", _app.Begun[^1].ID);
        // The change waits for calm's word at 2, and nervous comes in at its own word of that
        // index. So 0.1 later its voice reads about 1.6, not 0.1.
        Assert.InRange(_app.Begun[^1].Time - _app.Begun[0].Time, 1.95, 2.1);
        _app.App.Run(0.1);
        Assert.InRange(_app.Voice.Time, 1.5, 1.7);
        _app.App.RunUntil(() => _app.Sequencer.CurrentStep is WaitingStep);
        Assert.Equal("nervous 2", _app.Begun[^1].ID);
    }

    [Fact]
    public void WhoDoesNotKnowTheLanguageReadsTheLines()
    {
        var texts = new TermSource("test");
        texts.Add("fr", [new("multilingual_alternatives/calm 1", "Du calme"), new("multilingual_alternatives/calm 2", "Encore")]);
        Localisation.LoadLocalisationFromScenario(texts);
        Keys.LanguageCode.Set("fr");
        new SceneObject("System popups").Add<Mirevo.UI.SystemUIManager>();
        _app.Play(new WatchNode { Script = _script, Section = "calm", ShowMultilingualAlternatives = true, LeaveEarly = true });
        _app.App.WaitFor("Du calme");
        _app.App.Run(1);
        // The last button leaves the step. No line has begun by then, since the translated lines
        // are read and not spoken.
        _app.App.World.Scenes.FindAll<Button>()[^1].Clicked.Raise();
        _app.App.RunUntil(() => _app.Sequencer.CurrentStep is WaitingStep);
        Assert.Empty(_app.Begun);
    }

    [Fact]
    public void WhoLooksAwayIsRemindedInTheirLanguage()
    {
        var spoken = DialogApp.Line("there", 2, new Caption("There, at the door.", 0));
        // The outer script has only an id and a speaker for the line. The caption is in the
        // English version, so seeing it proves that this version was used.
        var script = new Script
        {
            HasLocalisedVersion = true,
            Sections = [DialogApp.Section("reminder", new SpeechPart { Id = "there", Character = DialogApp.Anna })],
            LocalisedScripts = [new("en", new Script { Locale = "en", Sections = [DialogApp.Section("reminder", spoken)] })],
        };
        _app.Play(new WaitForGazeNode { GazeTargetID = "Walter", ReminderScript = script, ReminderPart = "reminder" });
        // The test never looks at Walter, so the reminder begins by itself.
        _app.App.RunUntil(() => _app.Begun.Count == 1);
        _app.App.Run(0.2);
        Assert.True(_app.Voice.IsPlaying);
        Assert.Equal("There, at the door.", _app.Caption);
    }

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// Makes timings for the first line of a section, whose id must be the section's name followed
    /// by 1. The words all read the same, since only their times count.
    /// </summary>
    private static ScriptSectionTimingsData Take(string section, params float[] words) => new()
    {
        SectionID = section,
        SpeechPartID = $"{section} 1",
        ProcessedWords = [.. words.Select(static time => new TimedWord("word", time))],
    };
}
