using System.Collections;
using Mirevo.Backend.Client;
using Mirevo.Core.Errors;
using Mirevo.Engine.Timing;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Sessions.Customisations.Steps;

/// <summary>Lets the learner choose how they get the unit, unless their teacher has chosen already.</summary>
public sealed class CustomisationsSelectionSequence : Sequence
{
    private const string Terms = "dialog/customisationSelection";

    private static CustomisationsStorage Storage => CustomisationsStorage.Current;

    private static ContentTracker Selection => ContentTracker.Current;

    public override bool ShouldSkip() => !string.IsNullOrEmpty(Selection.SelectedCustomisationID);

    public override bool AllowUserSkip() => false;

    protected override IEnumerator TimelineCR()
    {
        while (string.IsNullOrEmpty(Selection.SelectedCustomisationID))
        {
            var fetch = Fetch();
            yield return SystemUIManager.LoadCR(fetch);
            if (fetch.GetAwaiter().GetResult() is { } error)
            {
                ErrorHandlingManager.Instance?.HandleError(error, "", ScenarioManager.Instance!.LeaveModule);
                yield return Wait.While(static () => true); // There is no other way than out.
            }
            yield return Storage.CustomisationsDigestList.Count > 0 ? ChooseCR() : WaitForMoreCR();
        }
    }

    /// <returns>The code of what went wrong, if anything did.</returns>
    private async Task<string?> Fetch()
    {
        try
        {
            return await Storage.FetchCustomisationsForContent(ScenarioManager.Instance!.CurrentScenario!.ID, Token)
                ? null
                : ErrorConsts.UNIT_CUSTOMISATIONS_DOWNLOAD_FAIL;
        }
        catch (RequestFailure)
        {
            return ErrorConsts.CUSTOMISATION_INCOMPATIBLE_VERSION;
        }
    }

    /// <summary>Also ends if the learner wants the list to be loaded again.</summary>
    private IEnumerator ChooseCR()
    {
        var dialog = this.AddDialog<CustomisationsSelectionUI>("Customisations");
        dialog.Populate(Storage.CustomisationsDigestList);
        yield return dialog.RunCR();
        Selection.SelectedCustomisationID = dialog.Selected?.ID;
        dialog.Object.Destroy();
    }

    /// <summary>There is nothing to choose from. The learner may look again, or leave.</summary>
    private IEnumerator WaitForMoreCR()
    {
        var dialog = this.AddDialog<DialogUI>("No customisations");
        dialog.AddTexts();
        dialog.AddAnswers();
        dialog.PopulateWithLocalisationIDs($"{Terms}/title", $"{Terms}/empty", "menu/leave", $"{Terms}/lookAgain");
        yield return dialog.RunCR();
        if (dialog.SelectedOption == 0)
            ScenarioManager.Instance!.LeaveModule();
        dialog.Object.Destroy();
    }
}
