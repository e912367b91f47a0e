using System.Collections;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.StartUp;

/// <summary>Warns a learner without a network that their answers can neither be understood nor kept, if those are wanted.</summary>
public sealed class InternetCheckSequence : Sequence
{
    public override bool ShouldSkip() => AppSettings.Features.Internet;

    protected override IEnumerator TimelineCR()
    {
        AppSettings.HardPauseAllowed = false;
        if (!AppSettings.VoiceRecognitionAllowed && !AppSettings.LearnerDataCollectionAllowed)
            yield break;
        var dialog = this.AddDialog<DialogUI>("Offline");
        dialog.AddTexts();
        dialog.AddAnswers();
        const string Terms = "dialog/offline";
        dialog.PopulateWithLocalisationIDs(
            $"{Terms}/header", $"{Terms}/text", $"{Terms}/retryButton", $"{Terms}/continueButton");
        do
            yield return dialog.RunCR();
        while (dialog.SelectedOption == 0 && !AppSettings.Features.Internet);
    }
}
