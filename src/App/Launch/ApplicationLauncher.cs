using System.Collections;
using System.Runtime.InteropServices;
using Mirevo.Accessibility;
using Mirevo.Accounts;
using Mirevo.Backend;
using Mirevo.Backend.Client;
using Mirevo.Controls;
using Mirevo.Core.Launching;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Timing;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Reporting;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Files;

namespace Mirevo.Launch;

/// <summary>Prepares what every part of the application reads, and then plays the launch graph.</summary>
public sealed class ApplicationLauncher : Singleton<ApplicationLauncher>
{
    private DeploymentOptions? _chosen;
    private MVNodeGraph? _launchGraph;

    /// <summary>Those that this application comes with; the first one is used unless the process arguments name another.</summary>
    public required IReadOnlyList<DeploymentOptions> KnownOptions { get; init; }

    public DeploymentOptions DeploymentOptions => _chosen ?? KnownOptions[0];

    /// <summary>What plays first, and lies below everything that plays later.</summary>
    public MVNodeGraph LaunchGraph => _launchGraph ??=
        GraphReader.Load(ContentFolder.PathOf($"graphs/{DeploymentOptions.LaunchGraph}.json"));

    /// <inheritdoc cref="ApplicationRestart.Run"/>
    public static void RestartApp() => ApplicationRestart.Run();

    protected override void OnCreate()
    {
        CheckPreferences();
        AppSettings.AppIsLaunching = true;
        DeploymentOptions.MakeCurrent();
        Keys.WriteDefaultsOfDevice();
        ConfigManager.LoadPersistent();
        if (SignIn.SingleModule is { Length: > 0 } module)
            SignIn.LockTo(module, Layer.Persistent);
        ReportingManager.RegisterHandler(World.Services.Get<MRXReporting>());
        MVLogger.Log($"User launched application on {RuntimeInformation.OSDescription} {AppSettings.Platform} "
            + $"with language {AppSettings.CurrentLanguageCode}", LogClassification.Step);
        UserProfileManager.Instance?.LoadFromDevice();
        if (UserSessionConfig.Current?.SingleModule is { Length: > 0 } own)
            SignIn.LockTo(own, Layer.Learner);
    }

    protected override void OnStart()
    {
        Localisation.SetLanguage(AppSettings.CurrentLanguageCode);
        RegisterCommands(World.Services.Get<DeveloperConsole>());
        StartRoutine(LaunchCR());
        StartRoutine(SuitHeadsetCR());
    }

    /// <summary>Once in a run: this scene is built anew after every unit, and the bias would grow each time.</summary>
    private static IEnumerator SuitHeadsetCR()
    {
        const string Done = "level of detail";
        yield return Wait.Seconds(1); // The headset has told its view by then.
        if (RunMemory.Current.Knows(Done))
            yield break;
        RunMemory.Current.Note(Done);
        var setter = World.Current.Scenes.Find<VRLODBiasSetter>() ?? new SceneObject("VRLODBiasSetter").Add<VRLODBiasSetter>();
        setter.ApplyBiasNow();
    }

    private IEnumerator LaunchCR()
    {
        if (DeploymentOptions.IsLocal && World.Services.Find<LocalBackend>() is { } backend)
        {
            yield return Task.WhenAll(backend.Connect(), Task.Run(() => LaunchGraph)); // Both take a while.
            if (backend.HasLostData)
                TellAnew(backend);
            if (backend.Trouble is not null && AppSettings.Persistent.Content.Count == 0)
                AppSettings.Persistent.Content = [AvailableContent.Everything]; // Nobody says what may be played: all that is here.
        }
        Object.Add<SpeechButtonController>(); // Now that speech can be reached.
        if (Keys.ScreenReader.Value)
            _ = ScreenReaderAssetsHandler.DownloadScreenReaderAssets_Async(ScreenReaderManager.Instance?.AppBank);
        EndSignInOfLastRun(ExternalLaunch.Current.Learner);
        if (ExternalLaunchManager.Instance is { HasLaunchParameters: true } launch)
            yield return launch.BeginCR();
        else if (ExternalLaunch.Current.IsIncomplete)
            yield return ExternalLaunchManager.SendBackCR(ErrorCodes.MissingIntentParameters);
        if (!World.IsQuitting)
            StepSequencer.Instance?.ClearStackAndPlay(LaunchGraph, "");
    }

    /// <summary>What the backend has lost of this learner is on this computer a second time.</summary>
    private static void TellAnew(LocalBackend backend)
    {
        var profile = UserProfileManager.Instance?.UserProfile;
        backend.Adopt(profile?.ID, profile?.DisplayName ?? "");
        if (profile?.ID is not null)
            UserProfileManager.Instance!.SendEverything();
    }

    /// <summary>
    /// Signs out guests and whoever used a shared device before, but not because the scene is made anew, and whoever is not the one
    /// that an outside platform names. The backend hears of it, so it must be known.
    /// </summary>
    private void EndSignInOfLastRun(string? learner)
    {
        if (UserProfileManager.Instance is not { } profiles)
            return;
        var state = World.Services.Get<SettingsState>();
        bool isPassing = profiles.UserProfile.Type == UserProfile.UserType.Guest || AppSettings.SharedDevice;
        if ((isPassing && state.IsFirstStart)
            || AppSettings.GetUsageMode() == UsageMode.Shared2
            || (learner is not null && profiles.UserSignedIn && profiles.UserProfile.LaunchedFor != learner))
        {
            if (profiles.UserSignedIn)
                ReportingManager.Handler.SignOut();
            profiles.Reset();
        }
        state.IsFirstStart = false;
    }

    private static void RegisterCommands(DeveloperConsole console)
    {
        ReportingCommands.Register(console);
        console.Register("RESTART", "Restart the app without quiting the editor!", RestartApp);
        console.Register("ENABLEALLCONTENT", "Enable All content in the experience", static () =>
        {
            AppSettings.Persistent.Content = [AvailableContent.Everything];
            AppSettings.Save();
            UserSessionConfig.Current?.SetAvailableContent(AvailableContent.Everything);
        });
        console.Register("RESETALL", "Reset everything and reboot", static () =>
        {
            Keys.UsageMode.Unset(Layer.Persistent);
            LicenseManager.LeaveAccount();
        });
    }

    /// <summary>Preferences belong to one deployment option and one layout: otherwise they start anew.</summary>
    private void CheckPreferences()
    {
        string storedName = Preferences.GetString(LastingEntries.DeploymentOption);
        string name = ChooseDeployment(storedName);
        int version = Preferences.GetInt(LastingEntries.PreferencesVersion, 1);
        bool isAnother = IDOf(name) != IDOf(storedName);
        if (version == AppSettings.PrefsVersion && !isAnother)
            return;
        // Reading the account here keeps it in memory, so that the next save of the record brings it back.
        if (version == 1 && AppSettings.Persistent.AccountID.Length > 0)
            Keys.TryUpgrade.Set(true, Layer.Volatile);
        SecurePlayerPrefs.DeleteAll();
        if (isAnother)
            DeletePractice();
        Preferences.SetInt(LastingEntries.PreferencesVersion, AppSettings.PrefsVersion);
        Preferences.SetString(LastingEntries.DeploymentOption, name);
        Preferences.Save();
    }

    /// <summary>It is that of people whom nobody knows any longer.</summary>
    private static void DeletePractice()
    {
        ScenarioManager.DeleteSessionFromLocalStorage();
        UserProfileManager.ForgetPractice();
    }

    /// <summary>Whoever chooses none gets the first one, which others choose by its name.</summary>
    private string IDOf(string name) => name.Length > 0 ? name : KnownOptions[0].ID;

    /// <returns>The name by which preferences are kept: empty without a choice, unchanged after a wrong one.</returns>
    private string ChooseDeployment(string storedName)
    {
        if (World.Services.Get<LaunchContext>().Find("deploymentOption") is not { } id)
            return "";
        _chosen = KnownOptions.FirstOrDefault(option => option.ID == id);
        if (_chosen is not null)
            return id;
        MVLogger.Error("Launcher", $"There is no deployment option \"{id}\"; \"{KnownOptions[0].ID}\" is used");
        return storedName;
    }
}
