/*
 * Takes a typed answer instead of a spoken one. TypeInTimelineCR shows the listeners, lets the
 * learner begin or turn away on a first panel, then opens the form and waits for it to be
 * submitted. TakeTypedAnswer stores the text as a take among the spoken ones, and remembers it for
 * the rest of the unit.
 */
using System.Collections;
using Mirevo.Dialogs;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Slides;
using Mirevo.UI;
using Mirevo.UI.Typing;

namespace Mirevo.Activities.Answers;

/// <content>The learner types what they would say, and has as much time as they want.</content>
public sealed partial class RecordingSequence
{
    /// <summary>What the learner typed last, in this step or one before; empty if nothing.</summary>
    public static string GetTheMostRecentEntryInTranscript() => Stay.InUnit.Get<LastTyped>().Text;

    /// <summary>Whoever answers again mostly changes something.</summary>
    private string _typedBefore = "";

    private IEnumerator TypeInTimelineCR()
    {
        LookAtUser();
        if (!MagicWindowMode) // Nobody types and turns their device.
            yield return ShowListenersCR(FaceAngle);
        if (!DisableUI)
            yield return TypeInInitPanelCR();
        if (!_hasBegun)
        {
            ReminderPanel.Hide();
            yield break;
        }
        FreeformTypeInFormHandler.Setup();
        FreeformTypeInFormHandler.Field.Value = _typedBefore;
        FreeformTypeInFormHandler.TakesSilence = AllowSkip;
        if (Slides is not null)
            FreeformTypeInFormHandler.Tools.AddChild<SlidesControlUI>();
        // A term without text leaves the panel's title as it is.
        if (Localisation.GetText(TermOf(TypeInPanelTitleKey), allowEmpty: true) is { Length: > 0 } title)
            FreeformTypeInFormHandler.SetPanelTitleText(title);
        TypeInDialogUI.SetLocalisedText(PopupUI.Header, TermOf(RecordingTitleKey));
        // Has to follow the two titles above: FaceListeners may move the header's text into the
        // panel title and hide the header.
        if (IntendedWatcherAvatar is { } watcher && watcher != CurrentlyEmbodiedAvatar)
            FaceListeners();
        EventsManager.Broadcast(new ActivityEvent(LearnerActivity.RecordingTypingStarted));
        _measure = MakeMeasure();
        yield return _measure.Start(isTyped: true);
        yield return TypeInDialogUI.ShowCR();
        // Only submitting ends this wait; neither MaxResponseTime nor another wish does.
        yield return Wait.Until(() => FreeformTypeInFormHandler.Submitted);
        yield return TakeTypedAnswer(FreeformTypeInFormHandler.GetText());
        SaveTranscript(_measure);
        OnRecordingFinished?.Invoke();
        LookBack();
        ReminderPanel.Hide();
        yield return TypeInDialogUI.HideCR();
        EventsManager.Broadcast(new ActivityEvent(LearnerActivity.RecordingTypingEnded));
    }

    private IEnumerator TypeInInitPanelCR()
    {
        FreeformTypeInPanelManager.Setup();
        ShowReminders();
        yield return FreeformTypeInPanelManager.Dialog.ShowCR();
        yield return Wait.Until(() => FreeformTypeInPanelManager.Completed || HasOtherWish);
        // If the learner completes the panel and has another wish in the same frame, completing it
        // wins.
        _hasBegun = FreeformTypeInPanelManager.Completed;
        yield return FreeformTypeInPanelManager.Dialog.HideCR();
    }

    /// <summary>The learner sees whom they talk to while they type. In a conversation, they answer what was said last.</summary>
    private void FaceListeners()
    {
        TypeInDialogUI.StandBelowFaces();
        FreeformTypeInFormHandler.MakeBrief();
        if (!IsConversation || AnimationManager.Instance?.LastPart is not { Transcript.Length: > 0 } line)
            return;
        // The last words take the top place, and the task moves down to the title above the field;
        // its old heading is hidden so that it does not appear twice.
        var task = Scenegraph.Find(TypeInDialogUI.Object, PopupUI.Header)!;
        TypeInDialogUI.AddLastWords(line.Transcript).Object.SiblingIndex = 0;
        FreeformTypeInFormHandler.SetPanelTitleText(task.Get<Text>().Value);
        task.ActiveSelf = false;
    }

    private async Task TakeTypedAnswer(string text)
    {
        // Comes first, because the analysis in the take and the transcript saved afterwards are
        // read from the stopped measure.
        await _measure!.Stop(text);
        RecordingData.RecordingTakeData.AddRecording(new RecordingTake
        {
            ID = TakeID,
            Task = Task,
            TypedText = text,
            AnalysisData = _measure.AnalysisData,
            RecordedAvatarName = CurrentlyEmbodiedAvatar?.GetName(),
        });
        Stay.InUnit.Get<LastTyped>().Text = text;
        MVLogger.Log($"Voice Alt Type-In Transcript: {_measure.Transcript}", LogClassification.Transcript);
    }

    /// <summary>
    /// Kept by the unit and not by the sequence, so a later step can still read it; empty until
    /// something is typed.
    /// </summary>
    private sealed class LastTyped
    {
        public string Text { get; set; } = "";
    }
}
