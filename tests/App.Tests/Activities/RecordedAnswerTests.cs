/*
 * Records answers from a simulated microphone, plays them back and checks that the learner ends up
 * in their own body with nothing left running. Sit comes first in each test: it plugs in the
 * microphone and seats the learner across from Grace. A RecordingNode then puts a take into its
 * RecordingData, and a PlaybackNode with the same data shows it from the listener's seat.
 * _stage.Play runs a step to its end, while Stage.Begin only starts it, so that a test can pause,
 * leave or change a setting halfway. AssertIsBack holds the conditions that have to be true again
 * after a replay.
 */
using Mirevo.Activities.Answers;
using Mirevo.Activities.Answers.Addons;
using Mirevo.App.Tests.SceneStaging;
using Mirevo.App.Tests.StepGraph;
using Mirevo.App.Tests.Voice.Recognition;
using Mirevo.Avatars;
using Mirevo.Controls;
using Mirevo.Core.Commands;
using Mirevo.Dialogs;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Engine.Drawing;
using Mirevo.Menus.Hub;
using Mirevo.SceneStaging.Cameras;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.UI.Typing;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.App.Tests.Activities;

public sealed class RecordedAnswerTests : IDisposable
{
    private readonly Stage _stage = new();

    /// <summary>
    /// Looked up at each use, and there only once Sit has embodied the learner and set up the
    /// meeting.
    /// </summary>
    private static Avatar User => Stage.People.UserAvatar!;

    private static Avatar Grace => Stage.People.GetAvatar("Grace")!;

    private static MVMicrophone Microphone => MVMicrophone.Instance!;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void WhoHasAnsweredWatchesItFromTheListenersSeatAndComesBack()
    {
        Sit(Speech(seconds: 2));
        var task = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace", MaxResponseTime = 2 };
        _stage.Play(new RecordingNode { RecordingData = task, ImmediateStart = true });
        _stage.Play(new RecordingNode { RecordingData = task, ImmediateStart = true });

        // The step was played twice, but one take is left, because a new recording clears the
        // earlier ones unless ClearRecordingTakesBeforeRecording is false.
        var take = Assert.Single(task.RecordingTakeData.Recordings);
        Assert.InRange(take.AudioRecording!.Seconds, 1.8f, 2.3f);
        // The hum from Speech never goes above 0.5, since its strength swings between 0.1 and 0.5.
        // A peak of 1 shows that the take was made louder on its way into the data.
        Assert.Equal(1, Mirevo.Voice.Sounds.AudioUtility.GetPeak(take.AudioRecording), tolerance: 0.01);
        // Over two seconds this allows about 15 to 25 frames of motion a second.
        Assert.InRange(take.Motion!.Frames.Count, 30, 50);
        Assert.All(take.Motion.Frames, static frame => Assert.True(frame.EyeLock && frame.LeftHand is null));

        Stage.Begin(new PlaybackNode { RecordingData = task });
        _stage.App.RunUntil(static () => User.VoiceSource!.IsPlaying);
        Assert.Equal(Grace, Stage.Rig.CurrentPoVAvatar);
        Assert.True(User.AvatarRecorder!.IsPlaying);
        _stage.App.Run(1);
        Assert.NotNull(User.EyesAndHead!.LookAtTarget);
        _stage.App.RunUntil(static () => StepSequencer.Instance!.CurrentStep is not PlaybackNode);
        AssertIsBack();
    }

    [Fact]
    public void AReplayThatWouldBeginBehindAPanelWaits()
    {
        Sit(Speech(seconds: 2));
        var task = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace", MaxResponseTime = 2 };
        _stage.Play(new RecordingNode { RecordingData = task, ImmediateStart = true });
        Stage.Begin(new PlaybackNode { RecordingData = task });
        // The panel opens before the replay has had a frame to run. The body's replay then already
        // counts as playing while the voice is held back, and the voice may only start once the
        // panel is closed.
        SomePanel.Open();
        _stage.App.RunUntil(static () => User.AvatarRecorder!.IsPlaying);
        _stage.App.Run(1);
        Assert.False(User.VoiceSource!.IsPlaying);
        SomePanel.Close();
        _stage.App.Run(1);
        Assert.True(User.VoiceSource.IsPlaying);
    }

    /// <summary>The last words are heard when the body no longer moves.</summary>
    [Fact]
    public void APanelOverTheLastWordsOfAReplayDoesNotEndIt()
    {
        Sit(Speech(seconds: 2));
        var task = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace", MaxResponseTime = 2 };
        _stage.Play(new RecordingNode { RecordingData = task, ImmediateStart = true });
        AppSettings.Features.VR = true;
        Stage.Begin(new PlaybackNode { RecordingData = task });
        _stage.App.RunUntil(static () => User.VoiceSource!.IsPlaying);
        // From here on only the voice is still running. The panel interrupts it in this last
        // stretch, and the step must not take that silence for the end of the take.
        _stage.App.RunUntil(static () => !User.AvatarRecorder!.IsPlaying);
        Assert.True(User.VoiceSource!.IsPlaying);
        SomePanel.Open();
        _stage.App.Run(1);
        SomePanel.Close();
        // A single frame is enough: the voice has to go on at once after the panel closes.
        _stage.App.RunFrame();
        Assert.True(User.VoiceSource.IsPlaying);
    }

    /// <param name="types">In the settings, for what comes next.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoPutsTheMicrophoneAwayAfterAnAnswerStillWatchesIt(bool types)
    {
        Sit(Speech(seconds: 2));
        var task = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace", MaxResponseTime = 2 };
        _stage.Play(new RecordingNode { RecordingData = task, ImmediateStart = true });
        // The take exists before the microphone is unplugged. A spoken take has to be replayed
        // whatever the microphone or the typing setting says now.
        AudioRecorder.Of(_stage.App.World).Replace(new FileMicrophone(_stage.App.World.Clock, Speech(1)) { IsPluggedIn = false });
        // The loss is noticed only after a while, and starting earlier would test the replay with
        // a microphone that still seems usable.
        _stage.App.RunUntil(static () => !Microphone.CanBeOpened);
        Keys.VoiceAlternativeInput.Set(types);
        Stage.Begin(new PlaybackNode { RecordingData = task });
        _stage.App.RunUntil(static () => User.VoiceSource!.IsPlaying);
    }

    /// <param name="away">How the learner goes: with the key for skipping, or out of the unit's step.</param>
    [Theory]
    [InlineData("skip")]
    [InlineData("leave")]
    public void WhoGoesWhileTheyAnswerOrWatchLeavesNothingOn(string away)
    {
        Sit(Speech(seconds: 20));
        var task = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace", MaxResponseTime = 5 };
        Stage.Begin(new RecordingNode { RecordingData = task, ImmediateStart = true });
        _stage.App.RunUntil(static () => User.AvatarRecorder!.IsRecording);
        _stage.App.Run(1);
        // The step is left after about one of its five seconds. The microphone has to be released,
        // and the unfinished answer must not be kept as a take.
        Go(away);
        _stage.App.RunUntil(static () => !Microphone.IsRecording());
        Assert.False(User.AvatarRecorder!.IsRecording);
        Assert.Empty(task.RecordingTakeData.Recordings);

        _stage.Play(new RecordingNode { RecordingData = task, ImmediateStart = true });
        Stage.Begin(new PlaybackNode { RecordingData = task });
        _stage.App.RunUntil(static () => User.VoiceSource!.IsPlaying);
        Go(away);
        _stage.App.RunUntil(static () => StepSequencer.Instance!.CurrentStep is not PlaybackNode);
        // The step has only just stopped being the current one, so one more frame passes before
        // the learner's place, voice and pause settings are checked.
        _stage.App.RunFrame();
        AssertIsBack();
    }

    [Fact]
    public void WhoLeavesWhileTheirLastWordsComeHasNotAnswered()
    {
        // Recognition answers late in this test, so the recording is over while its words are
        // still on their way.
        using var slow = new SlowSpeech(_stage.App);
        Sit(Speech(seconds: 20));
        var task = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace", MaxResponseTime = 3 };
        Stage.Begin(new RecordingNode { RecordingData = task, ImmediateStart = true, UseDynamicAnalytics = true });
        _stage.App.RunUntil(static () => User.AvatarRecorder!.IsRecording);
        // The recorder stops by itself at the limit of three seconds. The learner leaves one
        // second later, and twelve more give the late words time to arrive. They must not reach
        // the transcript, because the answer was abandoned.
        _stage.App.RunUntil(static () => !User.AvatarRecorder!.IsRecording);
        _stage.App.Run(1);
        Go("leave");
        _stage.App.Run(12);
        Assert.Empty(Mirevo.Analysis.Reports.ReportManager.Instance!.ReportTranscript.Parts);
    }

    [Theory]
    [InlineData(Layer.Persistent, "en-GB")]
    [InlineData(Layer.Unit, "fr-FR")]
    public void OnlyTheTalkOfThisUnitDecidesInWhichLanguageAnswersAreHeard(Layer chosen, string language)
    {
        Sit(Speech(seconds: 20));
        // The same language is stored on two layers. As a Persistent setting it is ignored and
        // recognition stays with "en-GB"; on the Unit layer it is used.
        Keys.RoleplayLanguage.Set("fr-FR", chosen);
        var task = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace", MaxResponseTime = 4 };
        Stage.Begin(new RecordingNode { RecordingData = task, ImmediateStart = true, UseDynamicAnalytics = true });
        _stage.App.RunUntil(static () => User.AvatarRecorder!.IsRecording);
        Assert.Equal(language, SpeechRecognitionManager.Instance!.ServiceLanguage);
    }

    /// <param name="commands">The learner presses buttons by voice, so they are heard in the pause, too.</param>
    /// <param name="stops">In the pause they choose not to do so any longer.</param>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void WhoPausesDuringAnAnswerGoesOnWithItAndNothingInBetweenIsInIt(bool commands, bool stops)
    {
        Sit(Speech(seconds: 20));
        // This listens for spoken commands, which keeps the microphone busy in the pause if
        // SpeechControl is on. What it hears then must stay out of the answer.
        new SceneObject("Control").Add<SpeechButtonController>();
        Keys.SpeechControl.Set(commands);
        var task = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace", MaxResponseTime = 4 };
        Stage.Begin(new RecordingNode { RecordingData = task, ImmediateStart = true });
        _stage.App.RunUntil(static () => User.AvatarRecorder!.IsRecording);
        _stage.App.Run(1);
        PauseControl.SetHard(true);
        // Six seconds of pause are more than the whole limit of four. If paused time counted, the
        // recording would be over before the learner returns. With one second before the pause and
        // about three after it, sound and motion both have to end near four.
        _stage.App.Run(6);
        // Changes something only in the last case, where commands by voice are switched off in the
        // middle of the pause.
        Keys.SpeechControl.Set(commands && !stops);
        Assert.True(User.AvatarRecorder!.IsRecording);
        PauseControl.SetHard(false);
        _stage.App.RunUntil(static () => StepSequencer.Instance!.CurrentStep is not RecordingNode);
        var take = Assert.Single(task.RecordingTakeData.Recordings);
        Assert.InRange(take.AudioRecording!.Seconds, 3.8f, 4.3f);
        Assert.InRange(take.Motion!.Frames[^1].Time, 3.8f, 4.3f);
    }

    [Fact]
    public void AnAnswerWaitsWhileAPanelLiesOverIt()
    {
        Sit(Speech(seconds: 20));
        var task = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace", MaxResponseTime = 3 };
        Stage.Begin(new RecordingNode { RecordingData = task, ImmediateStart = true });
        _stage.App.RunUntil(static () => User.AvatarRecorder!.IsRecording);
        ApplicationUI.Instance!.OpenPanel(ApplicationUI.PanelType.LeaveModule);
        // Ten seconds under the panel are far beyond the limit of three. The answer has to be
        // still running after "Stay" and to come out at about three seconds.
        _stage.App.Run(10);
        _stage.App.Press("Stay");
        _stage.App.Run(1);
        Assert.True(User.AvatarRecorder!.IsRecording);
        _stage.App.RunUntil(() => task.RecordingTakeData.Recordings.Count == 1);
        Assert.InRange(task.RecordingTakeData.Recordings[0].AudioRecording!.Seconds, 2.5f, 3.5f);
    }

    /// <summary>Also if they ask for the pause to end, which is none of theirs.</summary>
    [Fact]
    public void WhoGoesToACheckpointFromAnAnswerFindsNothingThatStillWaits()
    {
        Sit(Speech(seconds: 20));
        Keys.UnlockCheckpoints.Set(true);
        var task = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace", MaxResponseTime = 3 };
        Stage.Begin(new RecordingNode { RecordingData = task, ImmediateStart = true });
        _stage.App.RunUntil(static () => User.AvatarRecorder!.IsRecording);
        ApplicationUI.Instance!.OpenPanel(ApplicationUI.PanelType.Checkpoints);
        _stage.App.WaitFor("The end");
        // This command must not let the answer go on under the open panel. Five seconds pass after
        // it, more than the limit of three, and the recording is still waiting.
        CommandsCentre.InvokeCommand(Command.Pause);
        _stage.App.Run(5);
        Assert.True(User.AvatarRecorder!.IsRecording);
        _stage.App.Press("The end");
        _stage.App.Run(1);
        // The panel and the abandoned answer had both held the app. After the jump no soft pause
        // may remain and the clock has to run at normal speed, or the checkpoint would stand
        // still.
        Assert.Equal((false, 1), (AppSettings.SoftPaused, _stage.App.World.Clock.TimeScale));
        Assert.Empty(task.RecordingTakeData.Recordings);
    }

    [Fact]
    public void WhoChoosesInAPauseToCommandByVoiceIsHeardAtOnce()
    {
        Sit(Speech(seconds: 20));
        var task = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace", MaxResponseTime = 4 };
        Stage.Begin(new RecordingNode { RecordingData = task, ImmediateStart = true });
        _stage.App.RunUntil(static () => User.AvatarRecorder!.IsRecording);
        _stage.App.Run(1);
        PauseControl.SetHard(true);
        _stage.App.Run(1);
        // With commands by voice off, the capture position stands still during a pause, which the
        // second reading confirms. Once the setting is on it has to move within a second, without
        // waiting for the pause to end.
        int held = Microphone.GetCapturePosition();
        _stage.App.Run(1);
        Assert.Equal(held, Microphone.GetCapturePosition());
        Keys.SpeechControl.Set(true);
        _stage.App.Run(1);
        Assert.NotEqual(held, Microphone.GetCapturePosition());
    }

    [Fact]
    public void WhoHasNotBegunMayStillDecideToTypeOrToSpeak()
    {
        Sit(Speech(seconds: 20));
        var task = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace", MaxResponseTime = 2 };
        Stage.Begin(new RecordingNode { RecordingData = task });
        _stage.App.WaitFor("Start");
        // The choice is made and taken back before "Start", so the step has to exchange its button
        // both times and then record as if nothing had happened.
        Keys.VoiceAlternativeInput.Set(true);
        _stage.App.WaitFor("Type your answer");
        Keys.VoiceAlternativeInput.Set(false);
        Press("Start");
        _stage.App.RunUntil(static () => StepSequencer.Instance!.CurrentStep is not RecordingNode);
        Assert.InRange(Assert.Single(task.RecordingTakeData.Recordings).AudioRecording!.Seconds, 1.8f, 2.3f);
    }

    [Fact]
    public void WhoChangesToTypingBeforeTheyBeginHandsInWhatTheyType()
    {
        Sit(Speech(seconds: 20));
        var task = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace", MaxResponseTime = 2 };
        // With UseDynamicAnalytics the typed text also goes to the report manager, where it
        // becomes the transcript of the latest take.
        Stage.Begin(new RecordingNode { RecordingData = task, UseDynamicAnalytics = true });
        _stage.App.WaitFor("Start");
        Keys.VoiceAlternativeInput.Set(true);
        Type("I work at a hotel.");
        _stage.App.RunUntil(static () => StepSequencer.Instance!.CurrentStep is not RecordingNode);
        Assert.Equal("I work at a hotel.", Mirevo.Analysis.Reports.ReportManager.Instance!.GetLatestTake()!.TranscriptMetric.Transcript);
    }

    [Fact]
    public void WhoDecidesDuringTheCountdownToTypeIsNotRecorded()
    {
        Sit(Speech(seconds: 20));
        var task = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace" };
        Stage.Begin(new RecordingNode { RecordingData = task });
        Press("Start");
        // One second after "Start" the countdown is still running. Changing the setting now has to
        // cancel it, and the only take is then the typed one.
        _stage.App.Run(1);
        Keys.VoiceAlternativeInput.Set(true);
        Type("I work at a hotel.");
        _stage.App.RunUntil(static () => StepSequencer.Instance!.CurrentStep is not RecordingNode);
        Assert.Equal("I work at a hotel.", Assert.Single(task.RecordingTakeData.Recordings).TypedText);
    }

    [Fact]
    public void WhoseMicrophoneGoesBeforeTheyBeginTypes()
    {
        Sit(Speech(seconds: 20));
        var task = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace" };
        Stage.Begin(new RecordingNode { RecordingData = task });
        _stage.App.WaitFor("Start");
        AudioRecorder.Of(_stage.App.World).Replace(new FileMicrophone(_stage.App.World.Clock, Speech(1)) { IsPluggedIn = false });
        // Gives the step time to notice the loss. "Start" then leads to a message instead of a
        // recording, and "Continue" leads on to typing.
        _stage.App.Run(2);
        Press("Start");
        _stage.App.RunUntil(static () => SystemUIManager.PopupShowing);
        Press("Continue");
        Type("I work at a hotel.");
        _stage.App.RunUntil(static () => StepSequencer.Instance!.CurrentStep is not RecordingNode);
        Assert.Equal("I work at a hotel.", Assert.Single(task.RecordingTakeData.Recordings).TypedText);
    }

    [Fact]
    public void ThreeAnswersAreWatchedInARowAndAnotherCanGiveThem()
    {
        Sit(Speech(seconds: 2));
        // Keeping earlier takes lets "one" and "two" stand side by side in the same data, where
        // the replays find them by TakeID.
        var task = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace", MaxResponseTime = 1, ClearRecordingTakesBeforeRecording = false };
        foreach (string id in (string[])["one", "two"])
            _stage.Play(new RecordingNode { RecordingData = task, ImmediateStart = true, OverrideTakeID = true, TakeID = id });
        foreach (string id in (string[])["one", "two"])
        {
            _stage.Play(new PlaybackNode
            {
                RecordingData = task,
                OverrideTakeID = true,
                TakeID = id,
                MultiTakePlayback = true,
                ReturnToRecordedBodyAfterPlayback = false,
            });
            // Between the takes the learner stays in Grace's seat with a clear picture, because
            // these replays do not return to the recorded body.
            Assert.Equal((Grace, 0), (Stage.Rig.CurrentPoVAvatar, ScreenFade.Active!.Amount));
        }
        _stage.Play(new PlaybackNode { RecordingData = task }); // There is no third.
        AssertIsBack();

        // Grace gives the answer here instead of the learner, so her voice and her recorder are
        // the ones that have to be silent at the end.
        var other = new PlaybackNode
        {
            RecordingData = task,
            OverrideTakeID = true,
            TakeID = "one",
            PlaybackType = PlaybackSequence.PlaybackType.FromOtherAvatar,
            OtherAvatar = "Grace",
        };
        Stage.Begin(other);
        _stage.App.RunUntil(static () => Grace.VoiceSource!.IsPlaying);
        _stage.App.RunUntil(static () => StepSequencer.Instance!.CurrentStep is not PlaybackNode);
        Assert.False(Grace.VoiceSource!.IsPlaying || Grace.AvatarRecorder!.IsPlaying);
        AssertIsBack();
    }

    /// <summary>The view at the door leaves the learner's body out, which has no head for them.</summary>
    [Fact]
    public void WhereThereIsNothingToWatchNobodyStandsInThePicture()
    {
        Sit(microphone: null);
        _stage.Play(new CameraDirectionNode { CameraInstruction = new() { CameraDirectionID = "doorway" } });
        // Makes sure the learner really starts out hidden. The task has no takes, so the replay
        // has nothing to show, but it still has to bring the view from the door back into the
        // learner's body.
        Assert.True(User.IsHidden);
        _stage.Play(new PlaybackNode { RecordingData = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace" } });
        AssertIsBack();
    }

    [Fact]
    public void WhoTurnsTheirDeviceLooksForTheListenerFirst()
    {
        Sit(Speech(seconds: 2));
        AppSettings.Features.Gyro = true;
        var task = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace", GyroWindow = true };
        Stage.Begin(new RecordingNode { RecordingData = task, ImmediateStart = true });
        _stage.App.RunUntil(static () => Stage.Rig.CameraController!.GetLookAtControl() == CameraControlMode.Gyro);
        // Measured from the moment the gyro takes over the view. Although ImmediateStart is set,
        // the recording has to leave two to five seconds for finding the listener.
        double start = _stage.App.World.Clock.Time;
        _stage.App.RunUntil(static () => User.AvatarRecorder!.IsRecording);
        Assert.InRange(_stage.App.World.Clock.Time - start, 2, 5);
    }

    /// <param name="speaks">Seconds of speech before the silence, which is noticed after a second.</param>
    [Theory]
    [InlineData(0, 5)]
    [InlineData(3, 8)]
    public void SilenceEndsAnAnswerButNotItsFirstSeconds(int speaks, double expected)
    {
        // With no speech the five seconds of MaxSilence run from the start, which gives 5. With
        // three seconds of speech they begin after it, which gives 3 + 5 = 8. Only the lower bound
        // is strict, because an answer must not be cut off early.
        Sit(Speech(speaks));
        var task = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace", MaxResponseTime = 60 };
        Stage.Begin(new RecordingNode { RecordingData = task, ImmediateStart = true, AutoStop = true, MaxSilence = 5 });
        _stage.App.RunUntil(static () => User.AvatarRecorder!.IsRecording);
        double start = _stage.App.World.Clock.Time;
        _stage.App.RunUntil(static () => !User.AvatarRecorder!.IsRecording);
        Assert.InRange(_stage.App.World.Clock.Time - start, expected - 0.05, 30); // Time here is faster than who listens for voices.
    }

    /// <summary>A hum is a voice that nobody understands, and no reason to ask again.</summary>
    /// <param name="speaks">Seconds.</param>
    [Theory]
    [InlineData(0, "silent")]
    [InlineData(1, "short")]
    [InlineData(4, "exit")]
    public void SomebodyAsksAgainOnceIfHardlyAnythingWasSaid(int speaks, string port)
    {
        Sit(Speech(speaks));
        var task = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace", MaxResponseTime = 5 };
        // The add-on asks for three seconds of voice: none is "silent", one is "short" and four go
        // through "exit". The second call builds a new graph and a new step, so the memory of
        // having asked once has to lie outside them. A good answer takes "exit" both times.
        Assert.Equal(port, FindWayOut(task));
        Assert.Equal(port == "exit" ? "exit" : $"{port}Again", FindWayOut(task));
    }

    [Fact]
    public void WhoCannotBeHeardIsToldOnceAndTypes()
    {
        Sit(microphone: null);
        var task = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace" };
        Stage.Begin(new RecordingNode { RecordingData = task, SaveTranscriptToState = true, TranscriptStateKey = "said" });
        _stage.App.RunUntil(static () => SystemUIManager.PopupShowing);
        // Takes Grace's look away, so that the check below proves the typing step turned her to
        // the learner's eyes.
        Grace.LookAt((Avatar?)null);
        Press("Continue");
        Type("I work at a hotel.");
        Assert.Equal(Stage.Rig.EyeTransform, Grace.EyesAndHead!.LookAtTarget);
        _stage.App.RunUntil(static () => StepSequencer.Instance!.CurrentStep is not RecordingNode);
        Assert.Equal("I work at a hotel.", ScenarioManager.Instance!.CurrentSession!.GetState("said"));

        // A second step goes straight to typing. If the message came again, the button for typing
        // would not be reached.
        Stage.Begin(new RecordingNode { RecordingData = task });
        Type("I like it there.");
        _stage.App.RunUntil(static () => StepSequencer.Instance!.CurrentStep is not RecordingNode);

        Keys.VoiceAlternativeInput.Unset(Layer.Volatile); // The take is still a typed one.
        Stage.Begin(new PlaybackNode { RecordingData = task });
        // A typed take has no voice to replay, so a message appears and the view stays with the
        // learner.
        _stage.App.RunUntil(static () => SystemUIManager.PopupShowing);
        Assert.Equal(User, Stage.Rig.CurrentPoVAvatar);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoTypesSeesTheFaceOfWhomTheyAnswerAndReadsTheirTaskOrWhatWasSaidInAConversation(bool isConversation)
    {
        Sit(microphone: null);
        Keys.VoiceAlternativeInput.Set(true);
        var line = new SpeechPart { Id = "half", Character = "Grace", Transcript = "I found an umbrella. And a letter." };
        // Grace says her line before the step begins, so that there is something for the form to
        // quote. In a conversation it shows the whole transcript, both sentences of it, and
        // otherwise the title of the task.
        Stage.Rooms.StartRoutine(AnimationManager.Instance!.PlaySection(new ScriptSection { ID = "half", Parts = [line] }));
        _stage.App.Run(3);
        Stage.Begin(new RecordingNode
        {
            RecordingData = new RecordingData { ID = "task", IntendedWatcherAvatar = "Grace" },
            IsConversation = isConversation,
        });
        Press("Type your answer");
        _stage.App.Run(2);

        var form = _stage.App.World.Scenes.Find<RecordingSequence>()!.TypeInDialogUI;
        Assert.Equal(isConversation ? line.Transcript : Localisation.GetText("task/recordingTitle"), form.Object.FindInChildren<Text>()!.Value);
        Assert.True(form.Box.Size.Y < Metrics.ScreenHeight / 2, $"{form.Box.Size.Y} of {Metrics.ScreenHeight}");
        Assert.Equal(0, form.Box.Pivot.Y);
        // Takes a point 0.14 below Grace's gaze target as her chin and turns it into a share of
        // the picture's height, counted from the top.
        float chin = Camera.Main!.ToScreen(Grace.GazeTarget!.Position - (0.14f * Vector3.UnitY)).Y / Camera.Main.PixelSize.Height;
        // The upper edge of the form, counted the same way. The form stands on the lower edge, so
        // a height of 400 and a margin of 50 on a screen of 1000 give 0.55, and the chin has to
        // lie at a smaller value.
        float panel = 1 - ((form.Box.Size.Y + Metrics.MarginY) / Metrics.ScreenHeight);
        Assert.True(chin < panel, $"The chin is at {chin}, and the panel begins at {panel}.");
    }

    /// <summary>Plays a recording that leads to another step from each port, and tells which it took.</summary>
    private string FindWayOut(RecordingData task)
    {
        var graph = new MVNodeGraph("answer");
        var step = new RecordingNode { RecordingData = task, ImmediateStart = true, AddOnPrefabs = [new MadeAddon(new SilentAnswerAddon { Seconds = 3 })] };
        graph.Connect(graph.Add("start", new StartNode()), "exit", graph.Add("answer", step));
        // Behind each port waits a step that bears the port's name and does not go on by itself.
        // The name of the step where the graph comes to rest is therefore the port that was taken.
        foreach (string port in (string[])["exit", "silent", "short", "silentAgain", "shortAgain"])
            graph.Connect(step, port, graph.Add(port, new WaitingStep()));
        StepSequencer.Instance!.PopToTopOfStackAndPlay(graph);
        _stage.App.RunUntil(static () => StepSequencer.Instance!.CurrentStep is WaitingStep);
        return StepSequencer.Instance!.CurrentStep!.Name;
    }

    /// <summary>A hum that comes and goes.</summary>
    private static AudioClip Speech(int seconds) => new(
        "speech",
        [.. Enumerable.Range(0, seconds * 16000 + 1).Select(static i => MathF.Sin(i / 20f) * (0.3f + 0.2f * MathF.Sin(i / 3000f)))],
        channels: 1,
        rate: 16000);

    /// <summary>The learner sits down across from Grace, where somebody may hear them.</summary>
    private void Sit(AudioClip? microphone)
    {
        var world = _stage.App.World;
        // Null stands for a learner without a microphone: there is still a device with a clip in
        // it, but it is not plugged in. This happens before the meeting is played, so the steps
        // find the device in its final state.
        AudioRecorder.Of(world).Replace(new FileMicrophone(world.Clock, microphone ?? Speech(1)) { IsPluggedIn = microphone is not null });
        Keys.VoiceRecognitionAllowed.Set(true);
        _stage.Embody("ines");
        _stage.Play(Stage.Meeting("Grace"));
    }

    private static void Go(string away)
    {
        // Skipping sends the step an interrupt, which it handles itself. Leaving ends it from
        // outside through its "exit" port, so its cleanup has to work on both ways.
        if (away == "skip")
            StepSequencer.Instance!.CurrentStep!.SendInterrupt();
        else
            StepSequencer.Instance!.CurrentStep!.OnExit("exit");
    }

    private static void AssertIsBack()
    {
        Assert.Equal(User, Stage.Rig.CurrentPoVAvatar);
        Assert.True(User.Puppeting && User.EmbodiedByUser && !Grace.EmbodiedByUser);
        // The camera need not sit exactly in the head, but more than 0.3 away it would still be in
        // another seat or at the door.
        Assert.InRange(Vector3.Distance(Stage.Rig.CameraTransform.Position, User.HeadTransform.Position), 0, 0.3f);
        Assert.False(User.VoiceSource!.IsPlaying || User.AvatarRecorder!.IsPlaying);
        // Both kinds of pause have to be allowed again, or the learner could not pause in what
        // follows.
        Assert.True(AppSettings.SoftPauseAllowed && AppSettings.HardPauseAllowed);
    }

    private void Type(string text)
    {
        Press("Type your answer");
        // The form may not exist yet or may exist but be inactive, and the pattern waits through
        // both.
        _stage.App.RunUntil(() => _stage.App.World.Scenes.Find<FreeformTypeInFormHandler>() is { Object.ActiveInTree: true });
        _stage.App.World.Scenes.Find<FreeformTypeInFormHandler>()!.Field.Value = text;
        Press("Send");
    }

    private void Press(string label)
    {
        // Only buttons that are active count, and the label has to match exactly.
        Button? Find() => _stage.App.World.Scenes.FindAll<Button>().Find(button => button.Object.ActiveInTree && button.Object.FindInChildren<Text>()?.Value == label);
        _stage.App.RunUntil(() => Find() is not null);
        _stage.App.Run(0.5);
        // Searched again instead of kept from before, because the button can be replaced during
        // the half second in between.
        Find()!.Clicked.Raise();
    }
}
