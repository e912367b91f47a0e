/*
 * Plays a small unit written for the purpose and checks which texts stand on a screen in the room.
 * The constructor starts the backend with that unit, plays it and hangs a screen named "TV" into
 * the scene. Tests then mostly send triggers through Show, and the slide bank in the scenario
 * turns an id into a template and its texts. Texts reads the result back from the slide's
 * children. Other tests reach the same screen through its close-up, the pause menu or a laptop
 * with notes.
 */
using Mirevo.Accessibility;
using Mirevo.App.Tests.Documents;
using Mirevo.App.Tests.Sessions;
using Mirevo.Core.Commands;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Files;
using Mirevo.SceneStaging.Screens;
using Mirevo.SceneStaging.Slides;
using Mirevo.SceneStaging.Triggers;
using Mirevo.Sessions.Scripts;
using Mirevo.UI;

namespace Mirevo.App.Tests.SceneStaging;

public sealed class DisplayScreenTests : IDisposable
{
    /// <summary>
    /// One app for each test, since xUnit makes a new instance of the class per test case; it holds
    /// the session, the pause state and the slides that the tests change.
    /// </summary>
    private readonly UnitApp _app = new("unit");
    private readonly WorldSpaceDisplayScreen _tv;

    /// <summary>
    /// The order counts: the backend gets the unit's files first, then the catalogue that lists
    /// them is loaded, and then the unit can be played. The screen is added last, so it starts
    /// without a slide and a test must reset it or send it one.
    /// </summary>
    public DisplayScreenTests()
    {
        _app.Backend.Restart(WriteUnit);
        _app.Backend.Finish(UnitApp.Packs.LoadCatalogAsync());
        _app.Play("unit");
        _tv = new SceneObject("TV").Add(new WorldSpaceDisplayScreen { Size = new Vector2(1.6f, 0.9f) });
    }

    /// <summary>
    /// Texts in the order in which the slide's children are found, so the title is expected at
    /// index 0. A screen without a slide gives an empty array instead of failing, which lets a test
    /// check that nothing is shown.
    /// </summary>
    private string[] Texts => [.. _tv.Slide?.FindAllInChildren<Text>().Select(static text => text.Value) ?? []];

    public void Dispose() => _app.Dispose();

    [Fact]
    public void AScreenShowsWhatItIsSentAndBeginsAnewWhenItIsReset()
    {
        // A reset shows the unit's defaultSlideTemplate, "agenda". Its one point gets the number
        // "1", and {{who}} becomes "<b>Ann" with a word joiner (U+2060) after the "<", so a name
        // from the session cannot act as a text tag.
        _tv.ResetDisplay();
        Assert.Equal(["Today", "1", "Meet <\u2060b>Ann"], Texts);
        var first = _tv.Slide;
        // Sending the slide that is already there keeps the very same object, and so does an id
        // that the bank lacks: a wrong trigger must not empty the screen.
        Show("agenda");
        Assert.Same(first, _tv.Slide);
        Assert.Same(_tv, TVCloseUpUI.FindScreen());

        Show("missing");
        Assert.Same(first, _tv.Slide);
        // No answer is in the session yet, so the cloud falls back on its "words": "tea, snow,
        // Tea" gives two, because "Tea" repeats "tea" in another case.
        Show("cloud");
        Assert.Equal(["Words", "tea", "snow"], Texts);
        Show("reset");
        Assert.Equal("Today", Texts[0]);
        _tv.RestoreDisplay();
        Assert.Empty(Texts);
        Assert.Null(TVCloseUpUI.FindScreen());
    }

    [Fact]
    public void ASlideShowsNothingOfTheOneBefore()
    {
        // Both slides use the template "Points", with two points and then one. The text "Two"
        // would remain if the second slide just filled the places of the first.
        Show("plan");
        Assert.Equal(["Plan", "One", "Two"], Texts);
        Show("shorter");
        Assert.Equal(["Shorter", "Alone"], Texts);

        // Again two slides of one template. No frame runs between showing "hurry" and sending 180,
        // so the number must reach the new slide and not "pace". Showing "hurry" once more then
        // keeps the 180, as the slide is not rebuilt.
        Show("pace");
        _app.App.RunFrame();
        Show("hurry");
        TriggerManager.InitTrigger(new Trigger { TriggerType = TriggerType.ScriptTarget, Target = "SpeechRate", AnimationID = "180" });
        Assert.Equal(["Hurry", "180", "words a minute"], Texts);
        Show("hurry");
        Assert.Equal(["Hurry", "180", "words a minute"], Texts);
    }

    [Fact]
    public void APageHasNoNotesOfTheOneBefore()
    {
        // The laptop must exist before the slides are prepared, as the notes are put on the
        // screens found then.
        var laptop = new SceneObject(WorldSpaceDisplayScreen.LAPTOP_SCREEN_ID).Add(new WorldSpaceDisplayScreen { Size = new Vector2(0.3f, 0.2f) });
        _app.Backend.Finish(SlidesManager.Instance!.PrepareSlidesForScreens(Document.Find("deck"), isPresenting: true, localisationID: "notes"));
        Assert.Equal(["Breathe", "Hello"], Notes());
        // From page 0 to page 1. The note of page 1 has "say" but no "before", so "Breathe" must
        // vanish and not just be left unchanged.
        SlidesManager.Instance!.ChangePageIndex(1);
        Assert.Equal(["Thank you"], Notes());

        IEnumerable<string> Notes() => laptop.Slide!.FindAllInChildren<Text>().Select(static text => text.Value);
    }

    [Fact]
    public void ScriptsTellAScreenHowFastSomebodySpeaks()
    {
        Show("pace");
        _app.App.RunFrame();
        TriggerManager.InitTrigger(new Trigger { TriggerType = TriggerType.ScriptTarget, Target = "SpeechRate", AnimationID = "130" });
        // The run of 1.1 seconds gives the slide time to bring the shown number to the 130 it was
        // told.
        _app.App.Run(1.1);
        Assert.Equal(["Your pace", "130", "words a minute"], Texts);
    }

    [Fact]
    public void ACountdownOnAScreenRunsToItsEndAndStandsStillInAPause()
    {
        // Until a time is set the slide shows dashes. The command "90" is a number of seconds,
        // shown as 01:30, and the clock stands still until "start".
        Show("countdown");
        _app.App.RunFrame();
        Assert.Equal(["Your turn", "--:--"], Texts);
        Tell("90");
        Assert.Equal("01:30", Texts[1]);
        Tell("start");
        // 90 - 1.5 leaves 88.5 seconds, shown rounded down as 01:28. The 5 seconds in the pause
        // take nothing away, and the 95 after it are more than is left, so the clock must stop at
        // 00:00 and not go below.
        _app.App.Run(1.5);
        Assert.Equal("01:28", Texts[1]);
        // The pause command needs this permission. The same command begins the pause and ends it.
        AppSettings.HardPauseAllowed = true;
        CommandsCentre.InvokeCommand(Command.Pause);
        _app.App.Run(5);
        Assert.Equal("01:28", Texts[1]);
        CommandsCentre.InvokeCommand(Command.Pause);
        _app.App.Run(95);
        Assert.Equal("00:00", Texts[1]);

        static void Tell(string command) =>
            TriggerManager.InitTrigger(new Trigger { TriggerType = TriggerType.ScriptTarget, Target = "Countdown", AnimationID = command });
    }

    /// <summary>Also in another form; a part of a word is none.</summary>
    [Theory]
    [InlineData("The buses and the GUEST were calm", "bus guests calm")]
    [InlineData("The abuse of a guest", "tea snow")]
    public void ACloudIsMadeOfWhatTheLearnerSaidIfThatIsEnough(string said, string words)
    {
        // The answer must be in the session before the slide is shown, because its "said" is
        // filled from {{answer}}. In the first case "buses" and "GUEST" match in any case of
        // letters and show as the first form of their keyword, "bus" and "guests". In the second
        // "abuse" is no "bus", which leaves one match, and that is too few, so the fixed words
        // appear.
        ScenarioManager.Instance!.CurrentSession!.SetState("answer", said);
        Show("cloud");
        Assert.Equal(words.Split(' '), Texts[1..]);
    }

    [Fact]
    public void TheCloseUpReadsAloudWhatItsAuthorSaysOfTheSlide()
    {
        // The slide "day" names "Empty" as its text for the screen reader. This puts one second of
        // silence where the reader looks for the recording, so nothing has to be fetched or
        // spoken.
        string folder = Path.Combine(_app.App.Folder, "data", "ScreenReader", "mirevo", "en");
        Directory.CreateDirectory(folder);
        AudioFile.Save(Path.Combine(folder, "screen_reader-empty.wav"), AudioClip.Silent("Empty", 8000, 1, 8000));
        Keys.ScreenReader.Set(true);
        _tv.ResetDisplay();
        TVCloseUpUI.Make(DialogStage.AddTo(new SceneObject("Stage"), 0)).Show();
        _app.App.Run(1);
        _app.App.World.Scenes.FindAll<Button>().Find(static button => button.Word == "Read aloud")!.Clicked.Raise();
        // The wait does the work of an assertion: it ends when the clip of that name plays, not
        // just some sound.
        _app.App.RunUntil(static () => ScreenReaderManager.Instance!.Object.Get<AudioSource>() is { IsPlaying: true, Clip.Name: "Empty" });
    }

    [Fact]
    public void NobodyGoesOnWhileTheyLookAtTheScreenFromAPause()
    {
        // Gives the screen a slide, without which TVCloseUpUI finds no screen to look at.
        _tv.ResetDisplay();
        AppSettings.HardPauseAllowed = true;
        CommandsCentre.InvokeCommand(Command.Pause);
        _app.App.WaitFor("Look at the screen");
        _app.App.Run(1);
        _app.App.Press("Look at the screen");
        _app.App.Run(1);
        // With the close-up open, the command that would otherwise end the pause must do nothing.
        // After Hide the pause menu returns, and the same command then lets the session go on.
        CommandsCentre.InvokeCommand(Command.Pause);
        Assert.True(AppSettings.HardPaused);
        _app.App.World.Scenes.Find<TVCloseUpUI>()!.Hide();
        _app.App.WaitFor("Paused");
        _app.App.Run(1);
        CommandsCentre.InvokeCommand(Command.Pause);
        _app.App.Run(1);
        Assert.False(AppSettings.HardPaused);
    }

    /// <summary>
    /// Takes the way a unit takes: the id is looked up in "slideTriggers" of the scenario below.
    /// Tests rely on "missing" not being there.
    /// </summary>
    private static void Show(string slide) => TriggerManager.InitTrigger(new Trigger { TriggerType = TriggerType.SlideBank, SlideBankID = slide });

    /// <summary>
    /// Called by the backend while it restarts, before the catalogue is loaded. The folder of the
    /// unit must exist by then, as File.WriteAllBytes makes none.
    /// </summary>
    private void WriteUnit()
    {
        File.WriteAllBytes(Path.Combine(_app.Content, "units", "unit", "deck.pdf"), SamplePdf.Make());
        _app.Write("unit/terms/en.json", """
            {
                "courseMenu": { "intro": "Beginning", "end": "The end" },
                "day": { "title": "Today", "point1": "Meet {{who}}", "screenReader": "Empty" },
                "plan": { "title": "Plan", "point1": "One", "point2": "Two" },
                "shorter": { "title": "Shorter", "point1": "Alone" },
                "hurry": { "title": "Hurry" },
                "notes": { "deck": { "pageNote0": { "before": "Breathe", "say": "Hello" }, "pageNote1": { "say": "Thank you" } } },
                "pace": { "title": "Your pace" },
                "time": { "title": "Your turn" },
                "cloud": { "title": "Words", "said": "{{answer}}", "keywords": "bus|buses, guests|guest, calm", "words": "tea, snow, Tea" }
            }
            """);
        // A "slidePrefab" chooses the template and a "localisationID" the entry in en.json.
        // Several ids share a template on purpose, so that tests can look for leftovers. "reset"
        // has a command instead of a slide.
        _app.Write("unit/scenario.json", """
            {
                "graph": "graph",
                "localisation": "terms",
                "initSessionState": [{ "key": "who", "value": "<b>Ann" }],
                "defaultSlideTemplate": "agenda",
                "displayAssets": { "slideDocuments": [{ "id": "deck", "pdfDocuments": [{ "languageCode": "en", "pdfAsset": "deck.pdf" }] }] },
                "slideBank": {
                    "slideTriggers": [
                        { "id": "agenda", "slidePrefab": "Agenda", "localisationID": "day" },
                        { "id": "cloud", "slidePrefab": "WordCloud", "localisationID": "cloud" },
                        { "id": "plan", "slidePrefab": "Points", "localisationID": "plan" },
                        { "id": "shorter", "slidePrefab": "Points", "localisationID": "shorter" },
                        { "id": "hurry", "slidePrefab": "SpeechRate", "localisationID": "hurry" },
                        { "id": "pace", "slidePrefab": "SpeechRate", "localisationID": "pace" },
                        { "id": "countdown", "slidePrefab": "Countdown", "localisationID": "time" },
                        { "id": "reset", "tvCommand": "reset" }
                    ]
                }
            }
            """);
    }
}
