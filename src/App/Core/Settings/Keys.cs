namespace Mirevo.Core.Settings;

/// <summary>Keys of <see cref="ConfigManager"/>.</summary>
public static class Keys
{
    public const string DeveloperMode = "developerMode";
    public const string DebugMode = "debugMode";
    public const string KioskMode = "kiosk";
    public const string LanguageCode = "languageCode";
    public const string RegionCode = "RegionCode";
    public const string MirevoRegionalEndpoint = "Mirevo/endpoint";
    public const string MirevoRegionalApikey = "Mirevo/apikey";
    public const string AppAnalyticsAllowed = "privacy/appAnalytics";
    public const string VoiceRecognitionAllowed = "privacy/voiceRecognition";
    public const string LearnerDataCollectionAllowed = "privacy/learnerDataCollection";
    public const string SharedDeviceMode = "privacy/sharedDevice";
    public const string AllowUserOverrideSettings = "privacy/allowUserOverride";
    public const string UsageMode = "privacy/usageMode";
    public const string AIEnabled = "privacy/AIEnabled";
    public const string OperationMode = "operationMode";
    public const string ContentMode = "contentMode";
    public const string ClassID = "classID";
    public const string AllowAnonymous = "allowAnonymous";
    public const string AllowGuests = "allowGuests";
    public const string DefaultMicrophone = "defaultMicrophone";
    public const string UnlockCheckpoints = "unlockCheckpoints";

    /// <summary>Leaves out the checkpoints that the learner may not play.</summary>
    public const string HideLockedCheckpoints = "HideLockedCheckpoints";
    public const string UnlockUnits = "unlockUnits";
    public const string ConversationDebugFlags = "conversationDebugFlags";
    public const string HideCountdown = "hideCountdown";
    public const string AllowLaunchExternalTool = "AllowLaunchExternalTool";
    public const string SessionUser = "session/user";
    public const string SessionContent = "session/content";
    public const string SessionExternalUserID = "session/externalUserId";
    public const string IntegrationContext = "session/integrationContext";

    /// <summary>Seconds.</summary>
    public const string MaxGuestLoginTime = "maxGuestLoginTime";

    /// <summary>Seconds.</summary>
    public const string MaxInactivityTime = "maxInactivityTime";
    public const string TryUpgrade = "tryUpgrade";

    /// <summary>0 to 100, like the other volumes.</summary>
    public const string EnvironmentVolume = "EnvironmentVolume";
    public const string VoicesVolume = "VoicesVolume";
    public const string SFXVolume = "SFXVolume";
    public const string KeyboardNavigation = "keyboardNavigation";
    public const string KeyboardActionsRebind = "keyboardActionsRebind";
    public const string ScreenReader = "screenReader";

    /// <summary>Where recordings for the screen reader lie, without a slash at its end.</summary>
    public const string ScreenReaderAddress = "screenReader/address";
    public const string SpeechControl = "speechControl";

    /// <summary>Such as "wss://{region}.example.org", where the region comes with the access.</summary>
    public const string SpeechToTextHost = "speech/toTextHost";
    public const string TextToSpeechHost = "speech/toSpeechHost";

    /// <summary>The document in which authors keep the voices.</summary>
    public const string VoiceSpreadsheet = "speech/voiceSpreadsheet";
    public const string HeadMovement = "mobility/headMovement";
    public const string HandMovement = "mobility/handMovement";
    public const string Magnifier = "magnifier";
    public const string VoiceAlternativeInput = "voiceAlternativeInput";
    public const string CaptionsEnabled = "captionsEnabled";
    public const string CaptionsBackground = "captionsBackground";
    public const string CaptionsPrefix = "captionsPrefix";

    /// <summary>Percent.</summary>
    public const string CaptionsFontSizeMultiplier = "captionsFontSizeMultiplier";
    public const string Photosensitivity = "photosensitivity";
    public const string TimeBasedAlternative = "timeBasedAlternative";
    public const string RoleplayLanguage = "roleplayLanguage";
    public const string RoleplayVoiceMode = "roleplayVoiceMode";
    public const string AICoachSelectedCoach = "aiCoach/selectedCoach";
    public const string AICoachSelectedStyle = "aiCoach/selectedStyle";
    public const string HidePathways = "hidePathways";
    public const string SkipOnboarding = "skipOnboarding";
}
