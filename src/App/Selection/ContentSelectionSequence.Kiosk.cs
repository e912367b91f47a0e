/*
 * Starts a preselected unit on a kiosk device without a choice by the learner. The coroutine
 * checks the launch parameters and yields on a task, which finds the unit, downloads it if needed,
 * loads its assets, fetches its customisation and checks avatar and outfit. Only a run that gets
 * through these steps hands the choice over; otherwise a log entry is written and control returns
 * to the caller.
 */
using System.Collections;
using Mirevo.People;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;

namespace Mirevo.Selection;

/// <content>A device that was started for one variant of a unit begins it without asking, if nothing is missing.</content>
public sealed partial class ContentSelectionSequence
{
    private IEnumerator LaunchPreselectedUnitCR()
    {
        // The length patterns also fail on null, so a missing ID and an empty one both end here.
        if (!AppSettings.KioskMode || Selection is not
            { CustomisationPreselectedFromLaunchParam: true, SelectedUnitID.Length: > 0, SelectedCustomisationID.Length: > 0 })
        {
            yield break;
        }
        var launch = LaunchPreselectedUnit();
        yield return launch;
        if (!launch.GetAwaiter().GetResult())
            MVLogger.Log("ContentSelectionSequence: preselected kiosk unit cannot start by itself - showing the menu.");
    }

    private async Task<bool> LaunchPreselectedUnit()
    {
        if (ScenarioManager.Instance!.GetUnitInfoByID(Selection.SelectedUnitID!) is not { } unit)
        {
            MVLogger.Error("Menu", $"Could not resolve unit '{Selection.SelectedUnitID}' for auto-launch");
            return false;
        }
        await CheckForDownloadedContent();
        if (!unit.IsDownloaded())
            await Download(unit);
        if (!await HandleScenarioAssetsLoad(unit))
            return false;
        var customisations = Sessions.Customisations.CustomisationsStorage.Current;
        await customisations.FetchCustomisationData(Selection.SelectedCustomisationID!, Localisation.Language);
        if (!AvatarBank.Current.IsAvatarAvailable(UserProfileManager.Instance!.UserProfile.CurrentAvatar) || !DressCode.IsMet(unit))
            return false;
        SetLaunchParametersAndComplete();
        return true;
    }
}
