using Mirevo.Accessibility;
using Mirevo.Sessions;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;
using Mirevo.UI.Recording;

namespace Mirevo.Menus.Hub;

/// <summary>What the learner has switched on the pages for captions and accessibility. It counts once it is applied.</summary>
public sealed class AccessibilityChoices
{
    /// <summary>Of every switch that was shown.</summary>
    private readonly Dictionary<FlagSetting, bool> _choices = [];

    private readonly ChosenAtOnce _captionsSize = new(Keys.CaptionsFontSizeMultiplier);

    private readonly ChosenAtOnce[] _others =
        [new(Keys.VoicesVolume), new(Keys.EnvironmentVolume), new(Keys.SFXVolume), new(Keys.KeyboardActionsRebind)];

    /// <summary>Whoever has everything read aloud needs the keys for it, too.</summary>
    public bool this[FlagSetting key]
    {
        get
        {
            _choices.TryAdd(key, key.Value);
            return _choices[key];
        }
        set
        {
            _choices[key] = value;
            if (key == Keys.ScreenReader && value)
                _choices[Keys.KeyboardNavigation] = true;
        }
    }

    /// <summary>The size of captions is seen and stored as soon as it is chosen. Whoever does not apply it gets the old one back.</summary>
    public void TakeBack()
    {
        _captionsSize.TakeBack();
        ConfigManager.SavePersistent();
    }

    /// <summary>Saves everything, whatever can be fetched now.</summary>
    public async Task Apply()
    {
        foreach (var (key, isOn) in _choices)
        {
            if (key.Value != isOn || !IsForNow(key))
                key.Set(isOn, Layer.Own);
        }
        foreach (var one in _others.Append(_captionsSize))
            one.Keep();
        ConfigManager.SavePersistent(); // First of all: fetching may take a while, or fail.
        DashboardReporter.SetUserMetadata("ACC_SPEECH_CONTROL", $"{this[Keys.SpeechControl]}");
        if (!this[Keys.ScreenReader])
        {
            ScreenReaderAssetsHandler.ClearScreenReaderCache();
            return;
        }
        await ScreenReaderAssetsHandler.DownloadScreenReaderAssets_Async(ScreenReaderManager.Instance?.AppBank);
        if (StepSequencer.Instance is { InsideContent: true })
            await ScreenReaderAssetsHandler.DownloadScreenReaderAssets_Async(ScenarioManager.Instance?.CurrentScenario?.ScreenReaderBank);
    }

    /// <summary>Whoever types because nothing can hear them has not chosen that for ever.</summary>
    private static bool IsForNow(FlagSetting key) => ConfigManager.IsForNow(key) || (key == Keys.VoiceAlternativeInput && VoiceCheck.IsUnheard);
}
