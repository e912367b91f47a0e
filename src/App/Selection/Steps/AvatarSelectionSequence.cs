/*
 * Shows the user avatars and makes the chosen one the learner's, asking again until that succeeds.
 * TimelineCR fills the panel, waits in AskCR for a choice, hands it to AvatarManager and closes
 * the panel at the end.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.People;
using Mirevo.Selection.Panels;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;

namespace Mirevo.Selection.Steps;

/// <summary>Lets the learner choose who they are.</summary>
public sealed class AvatarSelectionSequence : PanelSequence<AvatarSelectionUI, string>
{
    private const string ManualLaunch = "onboardingManualLaunch";

    /// <summary>The onboarding asks, which may have been started by itself or by the learner.</summary>
    public bool OnboardingAvatarSelection { get; set; }

    protected override IEnumerator TimelineCR()
    {
        AppSettings.HardPauseAllowed = false;
        if (OnboardingAvatarSelection)
            Panel.HeaderTerm = $"avatarSelection/{(IsManualLaunch() ? "manualLaunch" : "autoLaunch")}/header";
        Panel.Populate(AvatarBank.Current.GetUserAvatars(), UserProfileManager.Instance!.UserProfile.CurrentAvatar);
        for (bool isDone = false; !isDone;)
        {
            // After a failed change the panel is still visible, so AskCR only resets the answer
            // and waits for a new one.
            yield return AskCR();
            Panel.IsBusy = true;
            var change = AvatarManager.Instance!.ChangeUserAvatar(Choice!);
            yield return change;
            // The task is waited for above, so this takes its result without blocking.
            isDone = change.GetAwaiter().GetResult();
            Panel.IsBusy = false;
        }
        yield return CloseCR();
    }

    /// <summary>
    /// A missing manager, session or state counts as an automatic launch.
    /// </summary>
    private static bool IsManualLaunch() => ScenarioManager.Instance?.CurrentSession?.GetState(ManualLaunch) == "true";
}
