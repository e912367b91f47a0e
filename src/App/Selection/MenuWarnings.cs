using Mirevo.Accounts;
using Mirevo.Core.Launching;
using Mirevo.Menus.Hub;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.UI;

namespace Mirevo.Selection;

/// <summary>What learners have to know before they choose; one thing at a time.</summary>
internal static class MenuWarnings
{
    private const string AnonymousWarning = "anonymousWarning";
    private const int SignOut = 0;

    /// <summary>Seconds.</summary>
    private const float NoticeTime = 5;

    /// <summary>What was said to whoever is here.</summary>
    private static RunMemory Said => Stay.OfLearner.Get<RunMemory>();

    private static UserProfile Profile => UserProfileManager.Instance!.UserProfile;

    private static bool IsAnonymous => Profile.Type == UserProfile.UserType.Anon;

    /// <summary>On a personal computer it is always the same learner.</summary>
    private static bool KnowsFromEarlier => !AppSettings.SharedDevice && Preferences.HasKey(AnonymousWarning);

    /// <summary>Somebody has played here, and may have left since.</summary>
    private static bool MayBeSomebodyElse => AppSettings.SharedDevice
        && Profile.ModuleProgression.HasStartedAnyModules()
        && ScenarioManager.GetNumOfUnitLaunchesThisAppSession() > 0;

    public static void Show()
    {
        if (MayBeSomebodyElse)
            AskWhoIsThere();
        else if (ExternalLaunch.Current.HasLaunchParameters)
            return;
        else if (ContentSelectionSequence.ForceMirevoDeskLogin)
            ApplicationUI.Instance?.OpenPanel(ApplicationUI.PanelType.Pincode);
        else if (IsAnonymous && !Said.Knows(AnonymousWarning) && !KnowsFromEarlier)
            WarnOfBeingAnonymous();
    }

    /// <summary>Whoever starts afresh is signed out, like whoever says that they are done.</summary>
    private static void AskWhoIsThere()
    {
        var (text, goOn, leave) = IsAnonymous
            ? ("resetOnStartOption", "resume", "startFromBeginning")
            : ("resetOnCompleteOption", "CONTINUE", "signout");
        SystemUIManager.Show(SystemUIManager.UIType.FitText, new PopupOptions(
            "", Localisation.GetText($"dialog/{text}/text"), Localisation.GetText(leave), Localisation.GetText(goOn)), callback: answer =>
        {
            if (answer == SignOut)
                LicenseManager.SignOut();
        });
    }

    /// <summary>Once is enough.</summary>
    private static void WarnOfBeingAnonymous()
    {
        Said.Note(AnonymousWarning);
        Preferences.SetString(AnonymousWarning, "true");
        Preferences.Save();
        string text = Localisation.GetText($"dialog/anonymousModeWarning/{(AppSettings.SharedDevice ? "shared" : "text")}");
        SystemUIManager.ShowNotification(text, NoticeTime, Anchor.Top);
    }
}
