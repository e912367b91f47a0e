namespace Mirevo.Core.Settings;

/// <summary>What can be set, by layers: see <see cref="ConfigManager"/>. A new setting needs a line here and nothing else.</summary>
public static class Keys
{
    public static readonly FlagSetting DeveloperMode = new("developerMode");
    public static readonly FlagSetting DebugMode = new("debugMode");
    public static readonly FlagSetting KioskMode = new("kiosk");
    public static readonly TextSetting LanguageCode = new("languageCode");
    public static readonly TextSetting RegionCode = new("RegionCode");
    public static readonly TextSetting MirevoRegionalEndpoint = new("Mirevo/endpoint");
    public static readonly TextSetting MirevoRegionalApikey = new("Mirevo/apikey");

    /// <summary>Where everybody's downloads lie, without a slash at its end. Empty if that is the backend.</summary>
    public static readonly TextSetting CloudStorage = new("cloudStorage/endpoint");

    /// <summary>Such as "https://one.example.org https://two.example.org": what a firewall has to let through for the engine.</summary>
    public static readonly TextSetting EngineServiceHosts = new("engineServices/hosts");

    /// <summary>The issue tracker that gets the reports of developers, without a slash at its end.</summary>
    public static readonly TextSetting TrackerHost = new("tracker/endpoint");
    public static readonly TextSetting TrackerToken = new("tracker/token");

    /// <summary>The web page that helps where something does not work, if there is one.</summary>
    public static readonly TextSetting SupportPage = new("supportPage");
    public static readonly FlagSetting AppAnalyticsAllowed = new("privacy/appAnalytics");
    public static readonly FlagSetting VoiceRecognitionAllowed = new("privacy/voiceRecognition");
    public static readonly FlagSetting LearnerDataCollectionAllowed = new("privacy/learnerDataCollection");
    public static readonly FlagSetting SharedDeviceMode = new("privacy/sharedDevice");
    public static readonly FlagSetting AllowUserOverrideSettings = new("privacy/allowUserOverride");
    public static readonly TextSetting UsageMode = new("privacy/usageMode");
    public static readonly FlagSetting AIEnabled = new("privacy/AIEnabled");
    public static readonly TextSetting OperationMode = new("operationMode");
    public static readonly TextSetting ContentMode = new("contentMode");
    public static readonly TextSetting ClassID = new("classID");
    public static readonly FlagSetting AllowAnonymous = new("allowAnonymous");
    public static readonly FlagSetting AllowGuests = new("allowGuests");
    public static readonly TextSetting DefaultMicrophone = new("defaultMicrophone");
    public static readonly FlagSetting UnlockCheckpoints = new("unlockCheckpoints");

    /// <summary>Leaves out the checkpoints that the learner may not play.</summary>
    public static readonly FlagSetting HideLockedCheckpoints = new("HideLockedCheckpoints");
    public static readonly FlagSetting UnlockUnits = new("unlockUnits");
    public static readonly FlagSetting ConversationDebugFlags = new("conversationDebugFlags");
    public static readonly FlagSetting HideCountdown = new("hideCountdown");
    public static readonly FlagSetting AllowLaunchExternalTool = new("AllowLaunchExternalTool");
    public static readonly TextSetting SessionUser = new("session/user");
    public static readonly TextSetting SessionContent = new("session/content");
    public static readonly TextSetting SessionExternalUserID = new("session/externalUserId");
    public static readonly TextSetting IntegrationContext = new("session/integrationContext");

    /// <summary>Seconds.</summary>
    public static readonly NumberSetting MaxGuestLoginTime = new("maxGuestLoginTime", 7200);

    /// <summary>Seconds.</summary>
    public static readonly NumberSetting MaxInactivityTime = new("maxInactivityTime", 1200);
    public static readonly FlagSetting TryUpgrade = new("tryUpgrade");

    /// <summary>0 to 100, like the other volumes.</summary>
    public static readonly NumberSetting EnvironmentVolume = new("EnvironmentVolume", 100);
    public static readonly NumberSetting VoicesVolume = new("VoicesVolume", 100);
    public static readonly NumberSetting SFXVolume = new("SFXVolume", 100);
    public static readonly FlagSetting KeyboardNavigation = new("keyboardNavigation") { IsOfDevice = true };
    public static readonly TextSetting KeyboardActionsRebind = new("keyboardActionsRebind");
    public static readonly FlagSetting ScreenReader = new("screenReader");

    /// <summary>Where recordings for the screen reader lie, without a slash at its end.</summary>
    public static readonly TextSetting ScreenReaderAddress = new("screenReader/address");
    public static readonly FlagSetting SpeechControl = new("speechControl");

    /// <summary>Such as "wss://{region}.example.org", where the region comes with the access.</summary>
    public static readonly TextSetting SpeechToTextHost = new("speech/toTextHost", "wss://{region}.stt.speech.microsoft.com");
    public static readonly TextSetting TextToSpeechHost = new("speech/toSpeechHost", "https://{region}.tts.speech.microsoft.com");

    /// <summary>The document in which authors keep the voices.</summary>
    public static readonly TextSetting VoiceSpreadsheet = new("speech/voiceSpreadsheet", "voices");
    public static readonly FlagSetting HeadMovement = new("mobility/headMovement", true) { IsOfDevice = true };
    public static readonly FlagSetting HandMovement = new("mobility/handMovement", true) { IsOfDevice = true };
    public static readonly FlagSetting Magnifier = new("magnifier");
    public static readonly FlagSetting VoiceAlternativeInput = new("voiceAlternativeInput") { IsOfDevice = true };
    public static readonly FlagSetting CaptionsEnabled = new("captionsEnabled");
    public static readonly FlagSetting CaptionsBackground = new("captionsBackground");
    public static readonly FlagSetting CaptionsPrefix = new("captionsPrefix");

    /// <summary>Percent.</summary>
    public static readonly NumberSetting CaptionsFontSizeMultiplier = new("captionsFontSizeMultiplier", 100);
    public static readonly FlagSetting Photosensitivity = new("photosensitivity") { IsOfDevice = true };
    public static readonly FlagSetting TimeBasedAlternative = new("timeBasedAlternative") { IsOfDevice = true };
    public static readonly TextSetting RoleplayLanguage = new("roleplayLanguage");
    public static readonly TextSetting RoleplayVoiceMode = new("roleplayVoiceMode");
    public static readonly TextSetting AICoachSelectedCoach = new("aiCoach/selectedCoach");
    public static readonly TextSetting AICoachSelectedStyle = new("aiCoach/selectedStyle");
    public static readonly FlagSetting HidePathways = new("hidePathways");
    public static readonly FlagSetting SkipOnboarding = new("skipOnboarding");

    /// <summary>Gives the device its own values. Those that the learner has changed are read afterwards.</summary>
    internal static void WriteDefaultsOfDevice()
    {
        foreach (var setting in typeof(Keys).GetFields().Select(static field => field.GetValue(null)).OfType<Setting>())
        {
            if (setting.IsOfDevice)
                setting.WriteDefault(Layer.Persistent);
        }
    }
}
