/*
 * Checks slides from the file on disk to the screens in the room: which page shows, how turns are
 * recorded and replayed, and how pages are drawn and stored. The constructor writes a PDF of
 * coloured pages; tests put its path into the session's state after Stage.Play and before the
 * recording step begins, then run the app until Shown gives the expected page. Shown looks up one
 * pixel of the TV's picture in SamplePdf.Pages, so a colour that is not there gives -1 too.
 */
using Mirevo.Activities.Answers;
using Mirevo.App.Tests.SceneStaging;
using Mirevo.Dialogs.Recording;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Packs.Assets;
using Mirevo.SceneStaging.Screens;
using Mirevo.SceneStaging.Slides;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;
using Mirevo.UI.Documents;
using Newtonsoft.Json;

namespace Mirevo.App.Tests.Documents;

public sealed class SlidesTests : IDisposable
{
    private readonly Stage _stage = new();
    private readonly string _file;

    public SlidesTests()
    {
        _file = Path.Combine(_stage.App.Folder, "talk.pdf");
        File.WriteAllBytes(_file, SamplePdf.Make());
    }

    private static SlidesManager Slides => SlidesManager.Instance!;

    private static WorldSpaceDisplayScreen TV => WorldSpaceDisplayScreen.FindByName("TV")!;

    /// <summary>The page that the audience sees; -1 while the screen is off.</summary>
    private static int Shown => TV.Slide?.Find<Picture>()?.Image is { } image
        ? Array.IndexOf(SamplePdf.Pages, image.PeekPixels().GetPixelColor(5, 5))
        : -1;

    public void Dispose() => _stage.Dispose();

    /// <summary>Most computers that speak English have that of the United States.</summary>
    [Theory]
    [InlineData("en")]
    [InlineData("en-US")]
    [InlineData("de")]
    [InlineData("fr")]
    public void TheHallHasSlidesForEachLearner(string language)
    {
        Keys.LanguageCode.Set(language, Layer.Static);
        // The hall's own list is read from the content folder, so a document added there without a
        // file for one of these languages fails here.
        var slides = JsonConvert.DeserializeObject<DisplayAssets>(
            File.ReadAllText(ContentFolder.PathOf("units/full-hall/slides.json")), new AssetReferenceConverter("full-hall"))!;
        Assert.All(slides.SlideDocuments, static one => Assert.NotNull(one.GetPDFAssetForCurrentLocale()));
    }

    [Fact]
    public void PagesTurnInTheReplayWhenTheyTurnedInTheTalk()
    {
        var world = _stage.App.World;
        // Twelve seconds of a tone at 16000 samples a second, which outlasts both page turns
        // below.
        float[] speech = [.. Enumerable.Range(0, 16000 * 12).Select(static i => 0.3f * MathF.Sin(i / 20f))];
        AudioRecorder.Of(world).Replace(new FileMicrophone(world.Clock, new AudioClip("speech", speech, 1, 16000)));
        Keys.VoiceRecognitionAllowed.Set(true);
        _stage.Embody("ines");
        _stage.Play(Stage.Meeting("Grace"));
        ScenarioManager.Instance!.CurrentSession!.SetState(SlidesManager.USER_SLIDES_SELECTION, _file);
        var task = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace", MaxResponseTime = 10 };
        Stage.Begin(new RecordingNode { RecordingData = task, SkipCountdown = true, UseSlides = true });
        _stage.App.WaitFor("Start");
        // The argument is a step from the current page, not a page number: 0 + 1 gives page 1,
        // before the recording begins.
        Slides.ChangePageIndex(1);
        _stage.App.Run(1);
        _stage.App.Press("Start");
        _stage.App.RunUntil(static () => Shown == 1 && Stage.People.UserAvatar!.AvatarRecorder!.IsRecording);
        Assert.NotNull(WorldSpaceDisplayScreen.FindByName("Laptop")!.Slide?.Find<PresenterPanel>());
        _stage.App.Run(3.2);
        Slides.ChangePageIndex(1);
        _stage.App.Run(4.7);
        Slides.ChangePageIndex(-1);
        _stage.App.RunUntil(static () => StepSequencer.Instance!.CurrentStep is not RecordingNode);
        Assert.Equal(-1, Shown);

        var timings = Assert.Single(task.RecordingTakeData.Recordings).SlideTimings!;
        // The first entry is the page that was already up when the recording began. The turns
        // follow at 3.2 and at 3.2 + 4.7 = 7.9.
        Assert.Equal([1, 2, 1], timings.SlideTimings.Select(static timing => timing.SlidePageIndex));
        Assert.Equal(3.2, timings.SlideTimings[1].Time, tolerance: 0.1);
        Assert.Equal(7.9, timings.SlideTimings[2].Time, tolerance: 0.1);

        Stage.Begin(new PlaybackNode { RecordingData = task });
        _stage.App.RunUntil(static () => Stage.People.UserAvatar!.VoiceSource!.IsPlaying);
        _stage.App.RunUntil(static () => Shown == 1);
        // 5 lies between the turns at 3.2 and 7.9, so the jump has to bring page 2.
        PlayerSlidesRecorder.Instance!.GoToPlayback(5);
        _stage.App.RunUntil(static () => Shown == 2);
        // Leaving in the middle of the replay has to clear the screen as well.
        StepSequencer.Instance!.CurrentStep!.OnExit("exit");
        _stage.App.RunFrame();
        Assert.Equal(-1, Shown);
    }

    [Fact]
    public void WhoeverTypesSeesTheirSlidesTooAndTurnsThem()
    {
        Keys.VoiceAlternativeInput.Set(true);
        _stage.Embody("ines");
        _stage.Play(Stage.Meeting("Grace"));
        ScenarioManager.Instance!.CurrentSession!.SetState(SlidesManager.USER_SLIDES_SELECTION, _file);
        Stage.Begin(new RecordingNode { RecordingData = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace" }, UseSlides = true, DisableUI = true });
        // The controls have to be there even though DisableUI is set; their second button turns
        // one page on.
        _stage.App.RunUntil(() => Shown == 0 && _stage.App.World.Scenes.Find<SlidesControlUI>() is not null);
        _stage.App.World.Scenes.Find<SlidesControlUI>()!.Object.FindAllInChildren<Button>()[1].Clicked.Raise();
        _stage.App.RunUntil(static () => Shown == 1);
        StepSequencer.Instance!.CurrentStep!.OnExit("exit");
        _stage.App.RunFrame();
        Assert.Equal(-1, Shown);
    }

    [Fact]
    public void WhoWantedToSpeakAndTypesAfterAllKeepsTheirSlides()
    {
        var world = _stage.App.World;
        AudioRecorder.Of(world).Replace(new FileMicrophone(world.Clock, new AudioClip("speech", new float[16000], 1, 16000)));
        Keys.VoiceRecognitionAllowed.Set(true);
        _stage.Embody("ines");
        _stage.Play(Stage.Meeting("Grace"));
        ScenarioManager.Instance!.CurrentSession!.SetState(SlidesManager.USER_SLIDES_SELECTION, _file);
        Stage.Begin(new RecordingNode { RecordingData = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace" }, UseSlides = true });
        _stage.App.WaitFor("Start");
        Assert.Equal(0, Shown);
        // The input changes while the step is under way and before Start is pressed. The page has
        // to outlast the change from one form of answer to the other.
        Keys.VoiceAlternativeInput.Set(true);
        _stage.App.WaitFor("Type your answer");
        Assert.Equal(0, Shown);
    }

    /// <summary>Whoever has deleted their file in the meantime speaks without it.</summary>
    [Fact]
    public void SlidesThatAreGoneAreNoReasonNotToSpeak()
    {
        _stage.Embody("ines");
        _stage.Play(Stage.Meeting("Grace"));
        // A file that cannot be found gives false and no exception, with no pages and the screen
        // off.
        Assert.False(Finish(Slides.PrepareSlidesForScreens(Document.Find("gone.pdf"), isPresenting: true)));
        Assert.Equal((0, -1), (Slides.SlideCount, Shown));
    }

    [Theory]
    [InlineData(90, 1920, 1080)]
    [InlineData(16000, 40, 4000)]
    public void NoPageIsLargerThanAGraphicsCardTakes(float height, int width, int expected)
    {
        // Pages are 160 wide. At 90 high, a width of 1920 scales them by 12, to 1080. At 16000
        // high that would make 192000, so the height is held to 4000, a scale of 0.25, and the
        // width falls to 40.
        using var image = Finish(PdfDocument.Read(SamplePdf.Make(height)).DrawAsync(0, 1920));
        Assert.Equal((width, expected), (image.Width, image.Height));
    }

    [Fact]
    public void ATurnOfATalkKeepsItsPagesOnDisk()
    {
        var dialogs = DialogRecordingManager.Instance!;
        dialogs.InitializeSession("talk");
        dialogs.StartUserTurn()!.SetSlideTimings(new() { SlideTimings = [new(0, 0), new(12.5f, 3)] }, "deck");
        dialogs.StopTurn();
        // The turn is stopped before it is loaded. Page 3 holds from 12.5 on, so 13 finds page 3.
        var turn = Assert.IsType<UserDialogTurnData>(Assert.Single(dialogs.LoadTurns(dialogs.CurrentSessionID)));
        Assert.Equal((3, "deck"), (turn.SlideTimings!.FindPageAt(13), turn.SlidesDocumentId));
    }

    /// <summary>
    /// Runs frames until the task is over, so work that needs the app's loop can go on, where
    /// blocking at once could hang. GetResult then throws the task's own exception if it failed.
    /// </summary>
    private T Finish<T>(Task<T> task)
    {
        _stage.App.RunUntil(() => task.IsCompleted);
        return task.GetAwaiter().GetResult();
    }
}
