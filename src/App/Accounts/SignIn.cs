using Mirevo.Backend.Client;
using Mirevo.Core.Launching;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Reporting;
using Mirevo.UI;

namespace Mirevo.Accounts;

/// <summary>Applies the backend's answer to a sign-in: account, configuration, units and profile.</summary>
/// <param name="code">The code that was entered; joining a class sends it again.</param>
internal sealed class SignIn(AppLoginResponse login, string code)
{
    private const string SingleModuleKey = "singleModuleID";

    /// <summary>The one unit that a sign-in locked the device to; empty for none.</summary>
    public static string SingleModule => Preferences.GetString(SingleModuleKey);

    /// <summary>Makes the device one that plays nothing else.</summary>
    public static void LockTo(string module)
    {
        AppSettings.OperationMode = OperationModes.Kiosk;
        Keys.KioskMode.Set(true, Layer.Persistent);
        Keys.SessionContent.Set(module, Layer.Persistent);
    }

    public async Task<ErrorCodes> Finish()
    {
        if (UserProfileManager.Instance is not { } profiles)
        {
            MVLogger.Error("Account", "userProfileManager is null");
            return ErrorCodes.Unknown;
        }
        ContentTracker.Current.ForgetLearner();
        if (AppSettings.SharedDevice)
            profiles.Reset();
        ApplyAccount();
        string module = ChooseSingleModule();
        string content = module.Length > 0 ? module : login.AvailableContent;
        var result = await ApplyProfile(profiles, content);
        ApplyLanguage();
        DashboardReporter.SetUserMetadata("ORGANISATION_ID", login.Account);
        AppSettings.Save();
        return result;
    }

    /// <summary>Loads the learner's profile, with their class and what they may play. A missing profile follows later.</summary>
    /// <param name="mayAsk">An outside platform that names the learner says nothing of who was here before.</param>
    public static async Task<ErrorCodes> Enrol(AppLoginResponse login, UserProfileManager profiles, string content, bool mayAsk = true)
    {
        bool isForClass = !string.IsNullOrEmpty(login.ClassLearner);
        bool takesAlong = mayAsk && profiles.HasPractice && await WantsPractice(login.UserName, isForClass);
        if (takesAlong && isForClass)
            profiles.CopyPractice();
        await profiles.LoadEnrolledUserProfile(login.User, login.UserName, takesAlong, MakeConfig(content, login));
        profiles.Save(syncToServer: false);
        return ErrorCodes.OK;
    }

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

    private static UserSessionConfig MakeConfig(string content, AppLoginResponse? login)
    {
        var config = new UserSessionConfig
        {
            ClassLearnerId = login?.ClassLearner ?? "",
            ClassName = login?.Name ?? "",
            DataSharing = login?.DataSharing,
        };
        config.SetAvailableContent(content);
        return config;
    }

    private void ApplyAccount()
    {
        var device = AppSettings.Persistent;
        (device.AccountID, device.DeviceSessionToken) = (login.Account, login.SessionToken);
        device.DisplayName = login.AccountName;
        AppSettings.Save();
        ReportingManager.Handler.SignIn(login.User, "", login.SessionToken, static result =>
            MVLogger.Log($"[LicenseManager] OnAppLoginResponse => ReportingManager.SignIn completed with result: {result}", LogClassification.Network));
        AppSettings.ClearLocalOperationMode();
        LicenseManager.Instance?.RequireUpdate();
        if (!string.IsNullOrEmpty(login.Config))
            ConfigManager.FromJson(Layer.Volatile, login.Config);
    }

    private string ChooseSingleModule()
    {
        string module = CommandLineActions.GetLaunchModule() is { Length: > 0 } asked ? asked : login.Module ?? "";
        Preferences.SetString(SingleModuleKey, module);
        Preferences.Save();
        if (module.Length > 0)
        {
            AppSettings.Persistent.Content = [module];
            LockTo(module);
        }
        return module;
    }

    private async Task<ErrorCodes> ApplyProfile(UserProfileManager profiles, string content)
    {
        var tracker = ContentTracker.Current;
        switch (login.Type)
        {
            case CodeResponseTypes.PreJoinClass:
                var joined = await new ClassEnrolment(login.Class, code).Run();
                ChooseClass(tracker); // Not before: for a guest everything begins anew.
                return joined;
            case CodeResponseTypes.JoinClass:
                ChooseClass(tracker);
                return await Enrol(login, profiles, login.AvailableContent, mayAsk: code.Length > 0);
            case CodeResponseTypes.UserLogin:
                (tracker.ClassID, tracker.UserContentMode) = (null, ContentTracker.Mode.SelfServe);
                return await Enrol(login, profiles, content, mayAsk: code.Length > 0);
            case CodeResponseTypes.RegisterDevice:
                if (profiles is { UserSignedIn: true, HasPractice: true } && await WantsPractice("", isForClass: false))
                    profiles.BecomeAnonymous();
                profiles.MakeRoom();
                profiles.CreateAnonUserProfile();
                profiles.UserProfile.Agreements.Clear(); // Whoever uses the account's device is asked.
                profiles.UserProfile.UserSessionConfig = MakeConfig(content, login: null);
                profiles.Save(syncToServer: false);
                tracker.UserContentMode = ContentTracker.Mode.SelfServe;
                return ErrorCodes.OK;
            default:
                MVLogger.Error("Account", $"Unknown response type: {login.Type}");
                return ErrorCodes.CodeNotAccepted;
        }
    }

    private void ChooseClass(ContentTracker tracker)
    {
        tracker.ClassID = login.Class;
        tracker.UserContentMode = ContentTracker.Mode.Class;
    }

    private void ApplyLanguage()
    {
        if (!string.IsNullOrEmpty(login.Locale))
            Keys.LanguageCode.Set(login.Locale, Layer.Learner);
        if (Localisation.Language != AppSettings.CurrentLanguageCode) // Somebody before them may have had another one.
            Localisation.SetLanguage(AppSettings.CurrentLanguageCode);
    }
}
