using Mirevo.Sessions;
using Mirevo.Voice.Recording;

namespace Mirevo.Menus.Hub;

/// <summary>What the learner has chosen on the page of settings. It counts once it is applied.</summary>
public sealed class SettingsChoices
{
    /// <summary>Stands for the language of the computer.</summary>
    public const string DEVICE_STRING_ID = "device";

    public const string USAGEMODE_PERSONAL = "personal";

    private const string USAGEMODE_SHARED1 = "shared1";

    private readonly (string UsageMode, bool UnderstandsSpeech) _shown;
    private bool _hasChosenMicrophone;

    /// <summary>Takes the present settings.</summary>
    public SettingsChoices()
    {
        LanguageCode = InitLanguageCode = Keys.LanguageCode.Value is { Length: > 0 } code ? code : DEVICE_STRING_ID;
        UsageMode = Keys.UsageMode.Value is { Length: > 0 } mode
            ? mode
            : Keys.SharedDeviceMode.Value ? USAGEMODE_SHARED1 : USAGEMODE_PERSONAL;
        UnderstandsSpeech = AppSettings.VoiceRecognitionAllowed;
        _shown = (UsageMode, UnderstandsSpeech);
        ReadMicrophone();
    }

    public static IReadOnlyList<string> LanguageOptions { get; } = [DEVICE_STRING_ID, .. Locales.GetSupportedLanguageCodes()];

    public static IReadOnlyList<string> UsageModeOptions { get; } = [USAGEMODE_PERSONAL, USAGEMODE_SHARED1, "shared2"];

    public string LanguageCode { get; set; }

    public string UsageMode { get; set; }

    public bool UnderstandsSpeech { get; set; }

    /// <summary>
    /// The place of the microphone among the devices, or -1 for the one that the computer has chosen. Only what the learner sets here
    /// changes which one is heard.
    /// </summary>
    public int CurrentMicrophoneDeviceIndex
    {
        get;
        set => (field, _hasChosenMicrophone) = (value, true);
    } = -1;

    /// <summary>The menus have to be made anew.</summary>
    public bool ChangesLanguage => LanguageCode != InitLanguageCode;

    private string InitLanguageCode { get; }

    /// <summary>On a computer that others use, too, only the usage itself outlasts this run.</summary>
    private Layer TargetLayer => UsageMode == USAGEMODE_PERSONAL ? Layer.Persistent : Layer.Volatile;

    private Layer OwnLayer => AppSettings.SharedDevice && !AppSettings.IsSignedIn ? Layer.Volatile : Layer.Own;

    /// <summary>The option after the current one, and the first after the last.</summary>
    public static string NextInArray(IReadOnlyList<string> options, string current) =>
        options[(options.ToList().IndexOf(current) + 1) % options.Count];

    public void Apply()
    {
        var microphones = MVMicrophone.Instance;
        string? microphone = microphones?.GetDeviceByIndex(CurrentMicrophoneDeviceIndex);
        bool ended = AppSettings.OwnChoicesEnd;
        if (IsChosen(Keys.UsageMode, UsageMode != _shown.UsageMode))
        {
            Keys.UsageMode.Set(UsageMode, Layer.Volatile);
            Keys.UsageMode.Set(UsageMode, Layer.Persistent);
        }
        if (IsChosen(Keys.LanguageCode, ChangesLanguage))
        {
            Keys.LanguageCode.Set(LanguageCode == DEVICE_STRING_ID ? "" : LanguageCode, OwnLayer);
            ContentTracker.Current.PreUnitLanguageCode = null; // This one stays after the unit.
        }
        if (IsChosen(Keys.VoiceRecognitionAllowed, UnderstandsSpeech != _shown.UnderstandsSpeech))
            Keys.VoiceRecognitionAllowed.Set(UnderstandsSpeech, OwnLayer);
        if (_hasChosenMicrophone)
        {
            microphones?.Device = microphone ?? "";
            Keys.DefaultMicrophone.Set(microphone ?? "", TargetLayer);
        }
        if (ended && !AppSettings.OwnChoicesEnd)
            ConfigManager.KeepOwn();
        Localisation.SetLanguage(AppSettings.CurrentLanguageCode);
        ConfigManager.SavePersistent();
        Report(microphone);
    }

    /// <summary>What the learner has left as it was may be that of their account or of a unit, and goes with it.</summary>
    private static bool IsChosen(string key, bool isChanged) => isChanged || !ConfigManager.IsForNow(key);

    private void Report(string? microphone)
    {
        DashboardReporter.SetUserMetadata("APP_LANGUAGE", LanguageCode);
        DashboardReporter.SetUserMetadata("USER_TYPE", UsageMode);
        if (microphone is not null)
            DashboardReporter.SetUserMetadata("MICROPHONE_ID", microphone);
        DashboardReporter.SetUserMetadata("SPEECH_RECOGNITION", $"{UnderstandsSpeech}");
    }

    /// <summary>While the chosen one is gone, the computer's own is heard.</summary>
    private void ReadMicrophone()
    {
        if (Keys.DefaultMicrophone.Value is not { Length: > 0 } stored || MVMicrophone.Instance is not { } microphones)
            return;
        CurrentMicrophoneDeviceIndex = microphones.GetDevices().ToList().IndexOf(stored);
        _hasChosenMicrophone = false;
    }
}
