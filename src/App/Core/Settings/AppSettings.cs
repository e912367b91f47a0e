using Mirevo.Engine;

namespace Mirevo.Core.Settings;

/// <summary>The application's settings by name and type, over <see cref="ConfigManager"/>, and its pause state.</summary>
public static class AppSettings
{
    /// <summary>Version of the layout of the preferences; older ones are wiped.</summary>
    public const int PrefsVersion = 2;

    public static FeatureStatus Features => State.Features;

    /// <summary>What the device remembers about its account.</summary>
    public static PersistentData Persistent => State.Persistent;

    public static Platforms Platform =>
        Features.VR ? Platforms.PICO : OperatingSystem.IsMacOS() ? Platforms.MACOS : Platforms.WINDOWS;

    /// <summary>Identifies this installation to the backend.</summary>
    public static string DeviceID => World.Current.Services.Get<InstallationKeys>().DeviceID;

    public static string CurrentLanguageCode => Keys.LanguageCode.Value is { Length: > 0 } code
        ? code
        : Locales.GetLanguageCode(Locales.GetSystemLanguage());

    public static bool SharedDevice => GetUsageMode() != UsageMode.Personal;

    /// <summary>Somebody has an account here, if only as a guest.</summary>
    public static bool IsSignedIn
    {
        get => State.IsSignedIn;
        set => State.IsSignedIn = value;
    }

    /// <summary>What whoever is here chooses for themselves is nobody else's business.</summary>
    public static bool OwnChoicesEnd => SharedDevice && IsSignedIn;

    public static bool AnalyticsCollectionAllowed => Keys.AppAnalyticsAllowed.Value;

    public static bool VoiceRecognitionAllowed => Keys.VoiceRecognitionAllowed.Value;

    /// <summary>Buttons listen at any time.</summary>
    public static bool HearsCommands => Keys.SpeechControl.Value && VoiceRecognitionAllowed;

    public static bool LearnerDataCollectionAllowed => Keys.LearnerDataCollectionAllowed.Value;

    /// <summary>What learners do must not reach a backend elsewhere. The built-in one is on this computer.</summary>
    public static bool KeepsLearnerDataHere =>
        !ConfigManager.GetBool(Keys.LearnerDataCollectionAllowed, defaultValue: true) && !Features.HasLocalBackend;

    /// <summary>There is a backend that may know what learners do, as far as this device can tell.</summary>
    public static bool CanReport => Features.Internet && !KeepsLearnerDataHere;

    public static bool AIEnabled => Keys.AIEnabled.Value;

    public static bool CaptionsEnabled => Keys.CaptionsEnabled.Value;

    public static OperationModes OperationMode
    {
        get => ReadOperationMode();
        set => Keys.OperationMode.Set(TextUtils.CamelCase(value.ToString()));
    }

    public static bool KioskMode => OperationMode == OperationModes.Kiosk;

    /// <summary>Names the outside platform that launched the application; empty otherwise.</summary>
    public static string IntegrationContext
    {
        get => Keys.IntegrationContext.Value;
        set => Keys.IntegrationContext.Set(value);
    }

    public static bool IsThirdPartyLaunch => IntegrationContext.Length > 0;

    public static string ExternalUserID
    {
        get => Keys.SessionExternalUserID.Value;
        set => Keys.SessionExternalUserID.Set(value);
    }

    public static string BuildVersion => $"{BuildInfo.ProductName} v{BuildInfo.Version} @{BuildInfo.BUILD_TIME}";

    /// <summary>A panel may open and hold the flow; false while something does.</summary>
    public static bool SoftPauseAllowed
    {
        get => State.SoftPauseAllowed && !SoftPaused;
        set => State.SoftPauseAllowed = value;
    }

    /// <summary>Somebody holds what plays, for instance a panel.</summary>
    public static bool SoftPaused => State.SoftPaused;

    /// <summary>The learner may stop time; false while something holds the flow.</summary>
    public static bool HardPauseAllowed
    {
        get => State.HardPauseAllowed && !SoftPaused;
        set => State.HardPauseAllowed = value;
    }

    /// <summary>Somebody holds time, too.</summary>
    public static bool HardPaused => State.HardPaused;

    /// <summary>Off while something loads: no menu opens.</summary>
    public static bool MenusAllowed
    {
        get => State.MenusAllowed;
        set => State.MenusAllowed = value;
    }

    /// <summary>From the start of the application until the learner can choose, or a unit begins.</summary>
    public static bool AppIsLaunching
    {
        get => State.AppIsLaunching;
        set => State.AppIsLaunching = value;
    }

    /// <summary>With a headset, learners may leave their place without the view going dark: they are about to stand up.</summary>
    public static bool DisableBoundChecks
    {
        get => State.DisableBoundChecks;
        set => State.DisableBoundChecks = value;
    }

    /// <summary>The learner's body may take their size. A body that already sits keeps its own.</summary>
    public static bool AvatarResizing
    {
        get => State.AvatarResizing;
        set => State.AvatarResizing = value;
    }

    /// <summary>Learners are asked to rate themselves. Off, those steps are left out.</summary>
    public static bool AnalyticsEnabled
    {
        get => State.AnalyticsEnabled;
        set => State.AnalyticsEnabled = value;
    }

    private static SettingsState State => World.Current.Services.Get<SettingsState>();

    public static UsageMode GetUsageMode()
    {
        string? mode = Keys.UsageMode.Value;
        switch (mode)
        {
            case "personal":
                return UsageMode.Personal;
            case "shared1":
                return UsageMode.Shared1;
            case "shared2":
                return UsageMode.Shared2;
            default:
                Log.Warning("Settings", $"Unknown usage mode '{mode}'");
                return UsageMode.Personal;
        }
    }

    public static void ClearLocalOperationMode() => Keys.OperationMode.Unset(Layer.Volatile);

    /// <summary>Keeps the device record.</summary>
    public static void Save() => State.Save();

    /// <summary>Deletes every preference and starts a new device record.</summary>
    public static void Reset() => State.Reset();

    private static OperationModes ReadOperationMode()
    {
        string mode = Keys.OperationMode.Value;
        return mode.Length > 0 && Enum.TryParse(TextUtils.Capitalise(mode), out OperationModes known) ? known
            : mode.Length == 0 && Keys.KioskMode.Value ? OperationModes.Kiosk // It was locked to its unit in an earlier run.
            : OperationModes.Normal;
    }
}
