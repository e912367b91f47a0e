/*
 * Checks the replay of a recorded dialog in a full scene with the learner and Grace. The
 * constructor seats both and records three turns; Begin then plays a graph around the replay step,
 * presses "Watch" and returns once the bar is playing. From there the tests press the bar's
 * buttons, let time pass, and check voices, views, heads and captions. Times on the bar count from
 * the start of the first turn, so a moment tells who is speaking: Grace until 3, the learner until
 * 7, then Grace until 12.
 */
using Mirevo.App.Tests.SceneStaging;
using Mirevo.App.Tests.StepGraph;
using Mirevo.App.Tests.Voice;
using Mirevo.Avatars;
using Mirevo.Avatars.Motion;
using Mirevo.Dialogs;
using Mirevo.Dialogs.Captions;
using Mirevo.Dialogs.Recording;
using Mirevo.Dialogs.Replay;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Audio;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;
using Newtonsoft.Json;

namespace Mirevo.App.Tests.Dialogs;

/// <summary>Grace speaks for 3 seconds, the learner for 4, and Grace again for 5.</summary>
public sealed class ReplayTests : IDisposable
{
    private readonly Stage _stage = new();

    public ReplayTests()
    {
        // The caption test looks for the learner's words on screen, so captions must be on before
        // the replay starts.
        Keys.CaptionsEnabled.Set(true);
        _stage.Embody("ines");
        _stage.Play(Stage.Meeting("Grace"));
        Record();
    }

    /// <summary>
    /// Searches inactive objects as well, because the tests also ask for the bar while it is
    /// hidden.
    /// </summary>
    private static DialogPlaybackControlsUI Bar => StepSequencer.Instance!.Object.FindInChildren<DialogPlaybackControlsUI>(inactive: true)!;

    private static Avatar User => Stage.People.UserAvatar!;

    private static Avatar Grace => Stage.People.GetAvatar("Grace")!;

    private TestApp App => _stage.App;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void TheLearnerHearsThemselvesFromTheOtherSeatAndComesBack()
    {
        Begin();
        Assert.Equal(Grace, Stage.Rig.CurrentPoVAvatar);
        // The turns add up: 3 + 4 + 5 = 12 seconds.
        Assert.Equal(12, Bar.TotalTime, 0.1f);
        // At 3.5 seconds the learner's turn has been running for half a second, so their voice
        // must sound while Grace's is silent.
        App.RunUntil(() => Bar.CurrentTime > 3.5f);
        Assert.True(User.VoiceSource!.IsPlaying);
        Assert.False(Grace.VoiceSource!.IsPlaying);
        App.RunUntil(static () => !Bar.Dialog.Visible);
        App.RunUntil(() => App.FindButton("Watch again") is not null);
        Assert.Equal(User, Stage.Rig.CurrentPoVAvatar);
        App.Run(0.5);
        App.Press("Watch again"); // Nobody is asked before.
        App.RunUntil(static () => Bar is { Dialog.Visible: true, IsPlaying: true });
        Press("replay/close");
        App.RunUntil(() => App.FindButton("Go on") is not null);
        App.Run(0.5);
        App.Press("Go on");
        App.RunUntil(static () => StepSequencer.Instance!.CurrentStep is WaitingStep);
        // Leaving the replay for good also ends the recording session. "Watch again" must not do
        // so, or there would be nothing left to play.
        Assert.Equal("", DialogRecordingManager.Instance!.CurrentSessionID);
    }

    /// <param name="buttons">What is pressed one after the other while the first reply plays.</param>
    [Theory]
    [InlineData("replay/playPause replay/next replay/close")]
    [InlineData("replay/playPause skip")]
    public void APauseNeverOutlivesTheReplay(string buttons)
    {
        Begin();
        App.RunUntil(() => Bar.CurrentTime > 1);
        foreach (string button in buttons.Split(' '))
        {
            if (button == "skip")
                StepSequencer.Instance!.CurrentStep!.SendInterrupt();
            else
                Press(button);
            App.Run(0.5);
        }
        // The replay may end at its closing question or go straight to the next step, and either
        // one ends the wait.
        App.RunUntil(() => App.FindButton("Go on") is not null || StepSequencer.Instance!.CurrentStep is WaitingStep);
        Assert.False(Grace.VoiceSource!.IsPlaying || User.VoiceSource!.IsPlaying);
        Assert.False(AppSettings.SoftPaused);
        var speech = AnimationManager.Instance!;
        // Speech after the replay must run at its normal pace. Had a pause been left behind, the
        // play time would not reach 1 after one second.
        speech.StartRoutine(speech.PlayPart(Line("later", 2)));
        App.Run(1);
        Assert.Equal(1, speech.CurrentPlayTime, 0.2f);
        Assert.True(Grace.VoiceSource.IsPlaying);
    }

    [Fact]
    public void APausedReplyWaits()
    {
        Begin();
        App.RunUntil(() => Bar.CurrentTime > 1);
        Press("replay/playPause");
        App.Run(0.1);
        float time = Bar.CurrentTime;
        App.Run(5);
        // Five seconds pass, but the bar may move by no more than 0.05.
        Assert.Equal(time, Bar.CurrentTime, 0.05f);
        Press("replay/playPause");
        App.Run(1);
        Assert.Equal(time + 1, Bar.CurrentTime, 0.2f);
    }

    /// <summary>Also of whoever lends the learner their eyes.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(1, true)]
    [InlineData(4, false)]
    [InlineData(4, true)]
    public void VoicesWaitBehindAPanel(float moment, bool isPaused)
    {
        Begin();
        App.RunUntil(() => Bar.CurrentTime > moment);
        // Moment 1 lies in Grace's first turn and moment 4 in the learner's, so both voices are
        // tested, each with and without a pause.
        var voice = (moment < 3 ? Grace : User).VoiceSource!;
        if (isPaused)
            Press("replay/playPause");
        App.Run(0.1);
        float before = voice.Time;
        SomePanel.Open();
        App.Run(1);
        // The panel must hold the voice by itself, also when the replay was playing as it opened.
        Assert.Equal(before, voice.Time, 0.1f);
        SomePanel.Close();
        if (isPaused)
            Press("replay/playPause");
        App.Run(1);
        // Counted from the place where the voice stopped: one second after going on, it is one
        // second further. Nothing is skipped or repeated.
        Assert.Equal(before + 1, voice.Time, 0.2f);
    }

    [Fact]
    public void TheVoiceOfWhoHasNoBodyWaitsBehindAPanelToo()
    {
        // Without a body there is no voice source on the learner, so the replay's own AudioSource
        // has to speak the answer.
        Stage.People.UnloadAvatar(User.Object.Name);
        Begin();
        App.RunUntil(static () => Bar.CurrentTime > 4);
        var voice = App.World.Scenes.Find<DialogPlaybackSequence>()!.Object.Get<AudioSource>();
        Assert.True(voice.IsPlaying);
        SomePanel.Open();
        App.Run(1);
        Assert.False(voice.IsPlaying);
        SomePanel.Close();
        App.Run(1);
        Assert.True(voice.IsPlaying);
    }

    [Fact]
    public void ViewsFollowEachOtherWithoutChangingWhatPeopleDo()
    {
        Begin();
        // The replay starts with Grace's view. Each press goes one further: from the side, then
        // the learner's eyes, then Grace's again.
        Press("replay/changeView");
        Assert.Null(Stage.Rig.CurrentPoVAvatar); // From the side.
        var heads = new[] { User, Grace }.Select(static one => one.AverageHeadPosition).ToList();
        // From the side, both heads must lie within the width of the picture.
        Assert.All(heads, head => Assert.InRange(Stage.Rig.Camera!.ToScreen(head).X, 0, Stage.Rig.Camera.PixelSize.Width));
        var move = Grace.AnimationPlayer!.Current!;
        var (clip, moment) = (move.Clip, move.Time);
        Press("replay/changeView");
        Assert.Equal(User, Stage.Rig.CurrentPoVAvatar);
        Press("replay/changeView");
        Assert.Equal(Grace, Stage.Rig.CurrentPoVAvatar);
        // No frames are run between the presses, so clip and time must be exactly the same. A
        // difference would mean that changing the view had restarted the movement.
        Assert.Equal((clip, moment), (Grace.AnimationPlayer.Current!.Clip, Grace.AnimationPlayer.Current.Time));
    }

    /// <summary>From outside; with their own eyes, they look where they want.</summary>
    [Fact]
    public void TheLearnersHeadMovesAsItDid()
    {
        // Frames at 0, 0.1 and so on up to 4 seconds cover the learner's whole turn. The head is
        // held 30 degrees to the side of the body throughout, so the result doesn't depend on the
        // exact moment.
        var motion = new CaptureSession { Fps = 10 };
        for (int i = 0; i <= 40; i++)
            motion.Add(new CaptureFrame { Time = i / 10f, Head = new(Vector3.UnitY, User.Transform.Rotation * Angles.FromEuler(0, 30, 0)) });
        // The recording has just one user turn, so Single finds it. The movement goes into a file
        // of the same name with "user_data" in place of "user_turn", and it must be there before
        // the replay begins.
        string turn = Directory.GetFiles(App.Folder, "user_turn_*.json", SearchOption.AllDirectories).Single();
        File.WriteAllText(turn.Replace("user_turn", "user_data"), JsonConvert.SerializeObject(new { motion }));
        Begin();
        App.RunUntil(() => Bar.CurrentTime > 4);
        Assert.Equal(30, FindTurn(), 3f);
        Press("replay/playPause");
        App.Run(5);
        // A paused replay must hold the head where it is, not let it drift back to the front.
        Assert.Equal(30, FindTurn(), 3f);
        Press("replay/changeView");
        // The second press reaches the learner's own view. The recorded movement then gives way,
        // and the head follows the eyes of the rig.
        Press("replay/changeView");
        Assert.Equal(User, Stage.Rig.CurrentPoVAvatar);
        App.Run(0.2);
        Assert.Equal(TurnOf(Stage.Rig.EyeTransform.Rotation), FindTurn(), 3f);
        Press("replay/next");
        App.Run(0.5);
        // Grace's second reply is now playing, so the learner's recorded movement must have
        // stopped.
        Assert.False(User.AvatarRecorder!.IsPlaying);

        static float FindTurn() => TurnOf(User.Object.Get<Skeleton>()["Head"].Rotation);

        // Gives the angle to the side in degrees, relative to the learner's body. The conjugate
        // takes the body's rotation away, which works because rotations have length 1. Straight
        // ahead gives 0; a turn of 30 degrees gives X = 0.5 and Z = 0.87, and Atan2 makes 30 of
        // them.
        static float TurnOf(Quaternion rotation)
        {
            var forward = Vector3.Transform(Vector3.UnitZ, Quaternion.Conjugate(User.Transform.Rotation) * rotation);
            return MathF.Atan2(forward.X, forward.Z) * Angles.ToDegrees;
        }
    }

    [Fact]
    public void WhoeverSwitchesCaptionsOnAndOffMeanwhileSeesThatAtOnce()
    {
        Begin();
        App.RunUntil(() => App.Find("I made tea.") is not null);
        Keys.CaptionsEnabled.Set(false);
        App.Run(0.1);
        Assert.Null(App.Find("I made tea."));
        Keys.CaptionsEnabled.Set(true);
        App.Run(0.1);
        Assert.NotNull(App.Find("I made tea."));
        // Captions are switched off before closing, so the check below shows that the end of the
        // replay doesn't bring the words back.
        Keys.CaptionsEnabled.Set(false);
        Press("replay/close");
        App.RunUntil(() => App.FindButton("Go on") is not null);
        Assert.Null(App.Find("I made tea."));
        var captions = ScriptTarget.Find(CaptionsTarget.DEFAULT_CAPTIONS_ID)!.Object.FindInChildren<CaptionBox>(inactive: true)!;
        // The caption box must also stand at its usual height again once the replay is over.
        Assert.Equal(CaptionsTarget.DistanceFromBottom, captions.Box.Position.Y);
    }

    [Fact]
    public void WithoutARecordingTheNextStepFollowsAtOnce()
    {
        // With the recording gone there is nothing to offer, so the step must pass on without
        // asking "Watch".
        DialogRecordingManager.DeleteAllRecordedData();
        Stage.Begin(new DialogPlaybackNode());
        Assert.IsType<WaitingStep>(StepSequencer.Instance!.CurrentStep);
    }

    private static SpeechPart Line(string id, double seconds) => new()
    {
        Id = id,
        Character = "Grace",
        Transcript = "So much snow.",
        ScriptAudio = [new ScriptAudio { LanguageCode = "en", Sound = SoundApp.Tone(id, seconds) }],
    };

    private static void Record()
    {
        var recording = DialogRecordingManager.Instance!;
        recording.InitializeSession("test");
        Reply(3);
        var answer = recording.StartUserTurn()!;
        answer.SetUserTranscript("I made tea.");
        answer.SetAudioClip(SoundApp.Tone("answer", 4));
        recording.StopTurn();
        Reply(5);

        void Reply(double seconds)
        {
            var reply = recording.StartCharacterTurn("Grace")!;
            reply.SetSpeechPartData(Line("reply", seconds));
            reply.SetAudioClip(SoundApp.Tone("reply", seconds));
            recording.StopTurn();
        }
    }

    /// <summary>
    /// Submits the button directly, without a pointer and without running frames, so a caller that
    /// needs the effect to spread must run the app afterwards. Single throws unless exactly one
    /// button has the term.
    /// </summary>
    private static void Press(string term) => Bar.Object.FindAllInChildren<Button>().Single(button => button.Term == term).OnSubmit();

    /// <summary>Up to the first word.</summary>
    private void Begin()
    {
        // The replay's repeat output leads back into its own "repeat" input, not into "enter".
        // That is how "Watch again" starts playing without the opening question. The exit leads to
        // a WaitingStep, by which the tests know that the replay is over.
        var graph = new MVNodeGraph("replay");
        var replay = graph.Add("replay", new DialogPlaybackNode());
        graph.Connect(graph.Add("start", new StartNode()), "exit", replay, "enter");
        graph.Connect(replay, DialogPlaybackSequence.RepeatOut, replay, "repeat");
        graph.Connect(replay, "exit", graph.Add("end", new WaitingStep()));
        StepSequencer.Instance!.PopToTopOfStackAndPlay(graph);
        App.RunUntil(() => App.FindButton("Watch") is not null);
        App.Run(0.5);
        App.Press("Watch");
        App.RunUntil(static () => Bar is { Dialog.Visible: true, IsPlaying: true });
    }
}
