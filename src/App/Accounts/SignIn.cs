using Mirevo.Backend.Client;
using Mirevo.Core.Launching;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Reporting;
using Mirevo.UI;
using Mirevo.Voice.Sounds;

namespace Mirevo.Accounts;

/// <summary>
/// Applies the backend's answer to a sign-in: account, configuration, units and profile. Nothing on this computer changes before the
/// learner has answered whatever there is to ask.
/// </summary>
/// <param name="code">The code that was entered; joining a class sends it again. Empty if an outside platform names the learner.</param>
/// <param name="token">Cancelled if the learner does not wait for the end.</param>
internal sealed class SignIn(AppLoginResponse login, string code, CancellationToken token = default)
{
    private const string SingleModuleKey = "singleModuleID";

    /// <summary>The one unit that the device was registered for; empty for none.</summary>
    public static string SingleModule => Preferences.GetString(SingleModuleKey);

    /// <summary>Nothing else is played.</summary>
    /// <param name="layer">The learner's ends with them; on a device that was registered for the unit, it stays.</param>
    public static void LockTo(string module, Layer layer)
    {
        Keys.OperationMode.Set("kiosk", layer);
        Keys.KioskMode.Set(true, layer);
        Keys.SessionContent.Set(module, layer);
    }

    public async Task<ErrorCodes> Finish()
    {
        if (UserProfileManager.Instance is not { } profiles)
        {
            MVLogger.Error("Account", "userProfileManager is null");
            return ErrorCodes.Unknown;
        }
        var found = await FindLearner();
        if (found.Learner is not { } learner)
            return found.Problem;
        bool takesAlong = await TakesPracticeAlong(profiles, learner);
        token.ThrowIfCancellationRequested();
        await Apply(profiles, learner, found.IsGuest, takesAlong);
        profiles.Save(syncToServer: false);
        ApplyLanguage();
        AudioController.Instance?.Mixer.RestoreVolumes(); // Theirs.
        AppSettings.Save();
        return ErrorCodes.OK;
    }

    /// <summary>Whoever enters the code of a class still has to say who they are.</summary>
    private async Task<Enrolment> FindLearner()
    {
        switch (login.Type)
        {
            case CodeResponseTypes.PreJoinClass:
                return await new ClassEnrolment(login, code, token).Run();
            case CodeResponseTypes.JoinClass or CodeResponseTypes.UserLogin or CodeResponseTypes.RegisterDevice:
                return new Enrolment(login, ErrorCodes.OK);
            default:
                MVLogger.Error("Account", $"Unknown response type: {login.Type}");
                return new Enrolment(null, ErrorCodes.CodeNotAccepted);
        }
    }

    /// <summary>An outside platform that names the learner says nothing of who was here before.</summary>
    private async Task<bool> TakesPracticeAlong(UserProfileManager profiles, AppLoginResponse learner) =>
        code.Length > 0 && profiles.HasPractice && (profiles.UserSignedIn || login.Type != CodeResponseTypes.RegisterDevice)
        && await WantsPractice(learner.UserName, isForClass: !string.IsNullOrEmpty(learner.ClassLearner));

    private static Task<bool> WantsPractice(string name, bool isForClass)
    {
        const string Terms = "dialog/takeAlong";
        bool isGuest = UserProfileManager.Instance!.UserSignedIn;
        string kind = isGuest ? "guest" : isForClass ? "class" : "account";
        var answer = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        SystemUIManager.Show(SystemUIManager.UIType.FitText, new PopupOptions(
            Localisation.GetText($"{Terms}/header"),
            Localisation.GetText($"{Terms}/{kind}/text").Replace("{userName}", TextUtils.AsLiteral(name)),
            Localisation.GetText($"{Terms}/{(isGuest ? "delete" : "leave")}"),
            Localisation.GetText($"{Terms}/take")), callback: pressed => answer.TrySetResult(pressed == 1));
        return answer.Task;
    }

    private static UserSessionConfig MakeConfig(string content, AppLoginResponse? learner)
    {
        var config = new UserSessionConfig
        {
            ClassLearnerId = learner?.ClassLearner ?? "",
            ClassName = learner?.Name ?? "",
            DataSharing = learner?.DataSharing,
        };
        config.SetAvailableContent(content);
        return config;
    }

    /// <summary>In one go, before the backend is asked for more: whatever ends the application then, the learner is signed in.</summary>
    private Task Apply(UserProfileManager profiles, AppLoginResponse learner, bool isGuest, bool takesAlong)
    {
        if (profiles.UserSignedIn)
            ReportingManager.Handler.SignOut(); // The backend has to know whom.
        Stay.OfLearner.End();
        if (AppSettings.SharedDevice)
            profiles.Reset();
        ApplyAccount();
        string module = ChooseSingleModule();
        if (login.Type == CodeResponseTypes.RegisterDevice)
        {
            OpenToAll(profiles, module.Length > 0 ? module : login.AvailableContent, takesAlong);
            return Task.CompletedTask;
        }
        var tracker = ContentTracker.Current;
        bool isForClass = login.Type != CodeResponseTypes.UserLogin;
        (tracker.ClassID, tracker.UserContentMode) = isForClass ? (login.Class, ContentTracker.Mode.Class) : (null, ContentTracker.Mode.SelfServe);
        if (takesAlong && !string.IsNullOrEmpty(learner.ClassLearner))
            profiles.CopyPractice();
        var config = MakeConfig(isForClass || module.Length == 0 ? learner.AvailableContent : module, learner);
        config.SingleModule = module;
        return profiles.LoadEnrolledUserProfile(learner.User, learner.UserName, takesAlong, config, isGuest); // A missing profile follows later.
    }

    private void ApplyAccount()
    {
        var device = AppSettings.Persistent;
        (device.AccountID, device.DeviceSessionToken) = (login.Account, login.SessionToken);
        device.DisplayName = login.AccountName;
        AppSettings.Save();
        DashboardReporter.SetUserMetadata("ORGANISATION_ID", login.Account);
        ReportingManager.Handler.SignIn(login.User, "", login.SessionToken, static result =>
            MVLogger.Log($"[LicenseManager] OnAppLoginResponse => ReportingManager.SignIn completed with result: {result}", LogClassification.Network));
        AppSettings.ClearLocalOperationMode();
        LicenseManager.Instance?.RequireUpdate();
        if (!string.IsNullOrEmpty(login.Config))
            ConfigManager.FromJson(login.Type == CodeResponseTypes.RegisterDevice ? Layer.Persistent : Layer.Learner, login.Config);
    }

    private string ChooseSingleModule()
    {
        string module = CommandLineActions.GetLaunchModule() is { Length: > 0 } asked ? asked : login.Module ?? "";
        if (login.Type != CodeResponseTypes.RegisterDevice)
        {
            if (module.Length > 0)
                LockTo(module, Layer.Learner);
            return module;
        }
        Preferences.SetString(SingleModuleKey, module);
        Preferences.Save();
        if (module.Length > 0)
        {
            AppSettings.Persistent.Content = [module];
            LockTo(module, Layer.Persistent);
        }
        return module;
    }

    /// <summary>The device belongs to the account, and whoever uses it needs none.</summary>
    private static void OpenToAll(UserProfileManager profiles, string content, bool keepsPractice)
    {
        if (keepsPractice)
            profiles.BecomeAnonymous();
        profiles.MakeRoom();
        profiles.CreateAnonUserProfile();
        profiles.UserProfile.Agreements.Clear(); // Whoever uses the account's device is asked.
        profiles.UserProfile.UserSessionConfig = MakeConfig(content, learner: null);
        ContentTracker.Current.UserContentMode = ContentTracker.Mode.SelfServe;
    }

    private void ApplyLanguage()
    {
        if (!string.IsNullOrEmpty(login.Locale))
            Keys.LanguageCode.Set(login.Locale, Layer.Learner);
        if (Localisation.Language != AppSettings.CurrentLanguageCode) // Somebody before them may have had another one.
            Localisation.SetLanguage(AppSettings.CurrentLanguageCode);
    }
}
