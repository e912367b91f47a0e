/*
 * Takes a spoken answer from the first look at the listeners to the saved transcript.
 * RecordingTimelineCR is the path: it prepares the scene, waits for the learner to begin, records,
 * clears up, and then either skips or reports and saves. Apart from the take, its steps hand each
 * other no results; they read the control panel's state, which changes while they wait, and
 * _hasBegun, which the typed way uses too. Settle ends what may still be running when the step is
 * left.
 */
using System.Collections;
using Mirevo.Accessibility;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.People.Moves;
using Mirevo.SceneStaging.Slides;
using Mirevo.Sessions.Reporting;
using Mirevo.UI;
using Mirevo.UI.Recording;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.Activities.Answers;

/// <content>The learner answers aloud. The state of the panel decides how it goes on.</content>
public sealed partial class RecordingSequence
{
    /// <summary>Seconds in which the last words may still be understood.</summary>
    private const float LongestFarewell = 3;

    /// <summary>Seconds between the answer and what comes next.</summary>
    private const float PauseAfterAnswer = 1.5f;

    /// <summary>
    /// Null until an answer, spoken or typed, is about to be measured; Settle can therefore meet it
    /// unset, while SaveTranscript is reached only after it was made.
    /// </summary>
    private AnswerMeasure? _measure;
    private DialogUI? _controller;
    private bool _isSettled;

    /// <summary>
    /// Read afresh on each use, which the waits below rely on: a copy kept in a local would never
    /// change.
    /// </summary>
    private RecordingControlPanel.States State => ControlPanel.State;

    private IEnumerator RecordingTimelineCR()
    {
        var moments = RecordingMoments.Of(World);
        moments.RaiseInitialised();
        yield return PrepareForRecordingCR();
        yield return BeginCR();
        RecordingTake? take = null;
        // Skipped counts as begun. It gets past the exit for those who never started, but makes no
        // take, and leaves through RequestSkip before Report and SaveTranscript, which need one.
        _hasBegun = State is not (RecordingControlPanel.States.Wait or RecordingControlPanel.States.Stopped);
        if (_hasBegun && State != RecordingControlPanel.States.Skipped)
            yield return RecordCR(moments, made => take = made);
        yield return ClearUpAfterRecordingCR();
        if (!_hasBegun)
            yield break;
        EventsManager.Broadcast(new ActivityEvent(LearnerActivity.RecordingVoiceEnded));
        if (State == RecordingControlPanel.States.Skipped)
        {
            RequestSkip();
            yield break;
        }
        yield return Wait.Seconds(PauseAfterAnswer);
        Report(take!);
        SaveTranscript(_measure!);
        OnRecordingFinished?.Invoke();
    }

    private IEnumerator PrepareForRecordingCR()
    {
        if (Speech is { State: SpeechRecognitionManager.ListeningState.Listening })
            Log.Warning("Recording", "Speech recorder is already listening!");
        // Recognition is started only if it is allowed and there is internet; otherwise the answer
        // is still recorded, without this preparation.
        if (AppSettings.VoiceRecognitionAllowed && AppSettings.Features.Internet)
            yield return Speech?.InitAsync();
        LookAtUser();
        yield return ShowListenersCR();
        ControlPanel.ShowsCountdown = false;
        // The button goes only if the step both starts and stops by itself; with just one of the
        // two, the learner still needs it.
        ControlPanel.Setup(ImmediateStart, hideRecordingButton: ImmediateStart && AutoStop, SkipCountdown);
        SkipRecordingButton.Object.ActiveSelf = AllowSkip && !DisableUI;
        if (CurrentlyEmbodiedAvatar is null)
        {
            MVLogger.Log("No user avatar available to record", LogClassification.Error);
        }
        else if (!AppSettings.Features.VR)
        {
            CurrentlyEmbodiedAvatar.Animate(AvatarAnimation.Idle);
            CurrentlyEmbodiedAvatar.SetIK(!CurrentlyEmbodiedAvatar.ShowsHead);
        }
        PlacePanels();
        ShowReminders();
        if (RecordingData.LookAtUser)
            Array.ForEach(Listeners, static listener => listener.SetListeningToUserBehaviour(true));
        if (!DisableUI)
            yield return ControlPanel.Dialog.ShowCR();
    }

    /// <summary>Until the learner is to speak, or does not want to.</summary>
    private IEnumerator BeginCR()
    {
        if (!ImmediateStart)
        {
            yield return Wait.While(() => State == RecordingControlPanel.States.Wait && !HasOtherWish);
            if (State == RecordingControlPanel.States.Countdown && MVMicrophone.Instance is { CanBeOpened: false })
                ControlPanel.StopRecording(); // It went since the step began.
            if (State is not (RecordingControlPanel.States.Countdown or RecordingControlPanel.States.Recording))
                yield break;
        }
        // Holds from here through the recording; ClearUpAfterRecordingCR allows the pause again.
        AppSettings.SoftPauseAllowed = false;
        if (!ImmediateStart && !SkipCountdown)
            FloatingCountdownUI.StartCountdown();
        yield return ShowControllerCR();
        // Without a countdown nothing else would move the state on, so it is set by hand, and the
        // wait below ends at once.
        if (ImmediateStart || SkipCountdown)
            ControlPanel.OverrideStateToRecording();
        yield return Wait.While(() => State == RecordingControlPanel.States.Countdown && !HasOtherWish);
        if (State == RecordingControlPanel.States.Countdown)
            ControlPanel.StopRecording(); // They would rather type.
        FloatingCountdownUI.StopCountdown();
    }

    private IEnumerator RecordCR(RecordingMoments moments, Action<RecordingTake> onTake)
    {
        if (!ImmediateStart)
            ScreenReaderManager.Instance?.BeSilent(); // Its words are not the learner's.
        _measure = MakeMeasure();
        yield return _measure.Start(isTyped: false);
        var meter = ControlPanel.RecordingMeter;
        meter.StartTimer(RecordingData.MaxResponseTime);
        var recorder = CurrentlyEmbodiedAvatar?.AvatarRecorder;
        if (recorder is { IsRecording: false }) // It may be measured already.
            recorder.StartRecording();
        BeginSlides();
        moments.RaiseStarted();
        EventsManager.Broadcast(new ActivityEvent(LearnerActivity.RecordingVoiceStarted));
        // Taken after the measure and the recorders have started, so that their start-up does not
        // use up the learner's time.
        double start = World.Clock.Time;
        while (GoesOn((float)(World.Clock.Time - start)))
            yield return null;
        meter.StopTimer();
        ControlPanel.SetToSetupState(); // What was said is still on its way.
        recorder?.StopRecording();
        EndSlides();
        moments.RaiseStopped();
        MVLogger.Log($"[RecordingSequence] Recording loop exited. State={State}, duration={World.Clock.Time - start:F2}s.", LogClassification.Step);
        // A spoken answer has no typed text to hand over. The measure has to stop before the take
        // is put together, since the take copies its analysis and metadata.
        yield return _measure.Stop("");
        var take = new RecordingTake
        {
            ID = TakeID,
            AudioRecording = Speech?.AudioRecording,
            Motion = recorder?.Recording,
            AnalysisData = _measure.AnalysisData,
            VoiceRecording = _measure.VoiceMetadata,
            RecordedAvatarName = CurrentlyEmbodiedAvatar?.GetName(),
            SlideTimings = Slides is null ? null : PlayerSlidesRecorder.Instance?.SlideTimingsSession,
            SlidesDocumentID = Slides?.RetrieveID,
        };
        if (take.AudioRecording is null)
            MVLogger.Log("[RecordingSequence] There is no sound of the answer.", LogClassification.Error);
        // Waits until the take is stored before passing it on, so whoever is told that the
        // recording is finished finds it there.
        yield return RecordingData.RecordingTakeData.AddRecordingAsync(take, NormalizeMode);
        onTake(take);
        yield return HideControllerCR();
    }

    /// <summary>
    /// Checked once a frame. With a MaxResponseTime of 180 and a MaxSilence of 3, second 2 goes on
    /// however long the silence counter already is; at second 10 a counter of 2.9 goes on and one
    /// of 3 ends the answer; at second 180 it ends in any case. Without AutoStop or a microphone,
    /// only the state and the time limit count.
    /// </summary>
    private bool GoesOn(float seconds)
    {
        if (State != RecordingControlPanel.States.Recording || seconds >= RecordingData.MaxResponseTime)
            return false;
        return !AutoStop || seconds < MaxSilence || MVMicrophone.Instance is not { } microphone || microphone.SilenceCounter < MaxSilence;
    }

    /// <summary>
    /// Runs whether or not the learner began, since the listeners, panels and view were set up
    /// before that was known.
    /// </summary>
    private IEnumerator ClearUpAfterRecordingCR()
    {
        Array.ForEach(Listeners, static listener => listener.SetListeningToUserBehaviour(false));
        LookBack();
        ReminderPanel.Hide();
        SkipRecordingButton.Object.ActiveSelf = false;
        yield return ControlPanel.Dialog.HideCR();
        yield return SlidesRecordingUI.Dialog.HideCR();
        if (Slides is not null && _hasBegun) // Else they are still needed.
            SlidesManager.Instance?.CleanUpScreens();
        // Waits only while recognition may still deliver words, and 3 seconds at most.
        // KeepFullRecording is switched off after that, not before.
        double end = World.Clock.Time + LongestFarewell;
        yield return Wait.While(() => _hasBegun && Speech is { MayHearMore: true } && World.Clock.Time < end);
        Speech?.KeepFullRecording = false;
        AppSettings.SoftPauseAllowed = true;
    }

    /// <summary>Answers that are handed in are reported with their figures.</summary>
    private void Report(RecordingTake take)
    {
        // Without analysis there is nothing to report, and the timeline goes on to the transcript.
        if (take.AnalysisData is not { } analysis)
            return;
        ReportingManager.Post(Verbs.Said, RecordingData.ID.Length > 0 ? RecordingData.ID : "unknown", new SaidEvent(
            AppSettings.CurrentLanguageCode, analysis.Transcript, "azure", analysis.ResponseTime, TakeID, Context));
    }

    /// <summary>A dialog that an add-on brings for what is measured.</summary>
    private IEnumerator ShowControllerCR()
    {
        // If this leaves early or finds no such dialog, _controller stays null and
        // HideControllerCR has nothing to hide. With a headset, a ControllerName of "Meter" is
        // looked up as "Meter_VR".
        if (UseDynamicAnalytics || DisableUI || LocalAnalysis?.CurrentAnalysisUIConfig is not { EnableAdditionalControllerUI: true } config)
            yield break;
        _controller = Scenegraph.Find(Object, config.ControllerName + (AppSettings.Features.VR ? "_VR" : ""))?.Find<DialogUI>();
        yield return _controller?.ShowCR();
    }

    private IEnumerator HideControllerCR()
    {
        yield return _controller?.HideCR();
    }

    /// <summary>Whatever was begun ends, however the step does.</summary>
    private void Settle()
    {
        if (_isSettled)
            return; // The next step may have begun.
        _isSettled = true;
        Array.ForEach(Listeners, static listener => listener.SetListeningToUserBehaviour(false));
        // Undoes PlacePanels, which switches this off to place the panels itself; it is null if
        // that never happened.
        _screen?.Enabled = true;
        _measure?.Abandon();
        CurrentlyEmbodiedAvatar?.AvatarRecorder?.StopRecording();
        if (Slides is not null)
        {
            PlayerSlidesRecorder.Instance?.StopRecording();
            SlidesManager.Instance?.CleanUpScreens();
        }
    }
}
