using Mirevo.Core.Errors;
using Mirevo.Dialogs.Recording;
using Mirevo.SceneStaging.Slides;

namespace Mirevo.Activities.Answers;

/// <content>The learner may present slides while they answer.</content>
public sealed partial class RecordingSequence
{
    /// <summary>Whoever has deleted their file meanwhile is told, and does without it.</summary>
    private async Task PrepareSlides()
    {
        if (Slides is null || SlidesManager.Instance is not { } slides
            || await slides.PrepareSlidesForScreens(Slides, isPresenting: true, localisationID: RecordingData.ID)
            || Token.IsCancellationRequested)
            return;
        ErrorHandlingManager.Instance?.HandleError(ErrorConsts.DOCUMENT_DOWNLOAD_FAILED, "The chosen slides cannot be opened");
        Slides = null;
    }

    /// <summary>A strip takes the place of the panel, which would hide the audience.</summary>
    private void BeginSlides()
    {
        if (Slides is null)
            return;
        PlayerSlidesRecorder.Instance?.StartRecording();
        if (DisableUI)
            return;
        ControlPanel.Dialog.HideImmediate();
        SlidesRecordingUI.StartTimer(RecordingData.MaxResponseTime);
        SlidesRecordingUI.Dialog.Show();
    }

    private void EndSlides()
    {
        if (Slides is null || PlayerSlidesRecorder.Instance is not { } recorder)
            return;
        recorder.StopRecording();
        (DialogRecordingManager.Instance?.CurrentTurn as UserDialogTurn)?.SetSlideTimings(recorder.SlideTimingsSession, Slides.RetrieveID);
    }
}
