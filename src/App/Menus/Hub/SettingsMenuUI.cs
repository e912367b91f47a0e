/*
 * Builds the page of settings as tabs over a footer with cancel and apply. Controls for language,
 * usage, microphone and speech write into SettingsChoices, those for captions and accessibility
 * work with AccessibilityChoices, and neither is applied before ApplyCR runs. Hiding the page
 * without applying takes the accessibility choices back, while the others are simply dropped.
 * While a unit plays, the first two tabs are left out and their choices are not applied.
 */
using System.Collections;
using Mirevo.DevTools;
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.UI.Lists;
using Mirevo.Voice.Recording;
using Mirevo.Voice.Sounds;

namespace Mirevo.Menus.Hub;

/// <summary>The page of settings. Volumes count at once; everything else when the learner applies it.</summary>
public sealed class SettingsMenuUI : DialogUI
{
    private const string Terms = "settings";
    private const float ControlWidth = 264;

    /// <summary>Of what the learner may not change.</summary>
    private const float RestingOpacity = 0.25f;

    /// <summary>A further tab takes a line here.</summary>
    private static readonly (string Icon, string Name, Action<SettingsMenuUI, Column> Fill)[] _tabs =
    [
        ("language", "language", static (menu, page) => menu.FillLanguage(page)),
        ("mic", "voice", static (menu, page) => menu.FillVoice(page)),
        ("subtitles", "captions", static (menu, page) => menu._access.FillCaptions(page)),
        ("accessibility_new", "accessibility", static (menu, page) => menu.FillAccessibility(page)),
    ];

    /// <summary>These can also be changed while a unit plays.</summary>
    private const int FirstTabOfUnits = 2;

    /// <summary>
    /// Reads the present settings when the page is made, so later changes are measured against that
    /// moment.
    /// </summary>
    private readonly SettingsChoices _choices = new();
    private DialogUI? _details;
    private readonly AccessibilityChoices _accessChoices = new();
    private readonly AccessibilityMenu _access;
    private Row _footer = null!;
    private Pagination? _accessPages;

    private bool _isApplied;

    /// <summary>
    /// Both sides share one AccessibilityChoices, so what the menu changes is what this page
    /// applies or takes back. MayDecide is read once here, as a plain value.
    /// </summary>
    public SettingsMenuUI() => _access = new AccessibilityMenu(_accessChoices, MayDecide);

    private static bool MayDecide => Keys.AllowUserOverrideSettings.Value;

    public static SettingsMenuUI Make(DialogStage stage) => Make(stage, openTab: 0);

    /// <summary>The same page, open where everybody finds what helps them.</summary>
    public static SettingsMenuUI MakeForAccessibility(DialogStage stage) => Make(stage, _tabs.Length - 1);

    /// <summary>Takes back the last thing: what explains a setting, or else the page.</summary>
    public void Close()
    {
        // With an explanation open, the first call hides only that and a second one hides the
        // page.
        if (_details is { Visible: true })
            _details.Hide();
        else
            Hide();
    }

    public override void Hide(Action? onComplete = null)
    {
        // Cancel, Close and a selection all end here. ApplyCR sets the flag beforehand, or its own
        // choices would be taken back.
        if (!_isApplied)
            _accessChoices.TakeBack();
        base.Hide(onComplete);
    }

    /// <summary>
    /// The words grow to fill the row, so whatever the caller adds to the returned row stands at
    /// its end.
    /// </summary>
    internal static Row AddSetting(Column page, string term, string? hint = null)
    {
        var row = page.AddRow(Space.Small).Sized(height: Metrics.SettingRow);
        var words = row.AddColumn().Grow();
        words.AddText(Text(term));
        if (hint is not null)
            words.AddText(Text(hint), TypeStyle.Small, Palette.TextSoft);
        return row;
    }

    private static SettingsMenuUI Make(DialogStage stage, int openTab)
    {
        var page = stage.AddPage<SettingsMenuUI>("menu/settings");
        page.OnSelection(_ => page.Hide());
        page.Fill(openTab);
        return page;
    }

    private static string Text(string term) => Localisation.GetText($"{Terms}/{term}");

    private static Dropdown AddChoice(Row row, IReadOnlyList<string> texts, int chosen, Action<int> choose)
    {
        var list = row.AddChild<Dropdown>().Sized(ControlWidth, Metrics.Field);
        list.Options = texts;
        // Set quietly and before the callback is added, so that filling the page does not count as
        // a choice. Otherwise merely opening it would mark a microphone as chosen, and applying
        // would store it.
        list.SetQuietly(chosen);
        list.Changed.Add(choose);
        return list;
    }

    private void Fill(int openTab)
    {
        // Tabs are cut from the front, so the index of each one shifts by this number.
        int first = ApplicationUI.InsideContent ? FirstTabOfUnits : 0;
        var bar = this.AddChild<TabBar>();
        var pages = this.AddChild<Box>("Pages").Grow();
        // Has to exist before the tabs are filled, since FillAccessibility puts its pagination
        // into it, ahead of the space and the buttons.
        _footer = this.AddRow(Space.Small);
        foreach (var (icon, name, fill) in _tabs[first..])
        {
            bar.AddTab(Text(name), icon);
            var page = pages.AddColumn(padding: new Edges(0, Space.Small, 0, 0)).Fill();
            fill(this, page);
        }
        _footer.AddSpace();
        _footer.AddButton(Localisation.GetText("CANCEL"), () => Hide());
        _footer.AddButton(Text("apply"), () => StartRoutine(ApplyCR()), ControlStyle.Primary);
        bar.Changed.Add(ShowTab);
        // During a unit, the accessibility tab at 3 opens as 3 - 2 = 1, and a request for tab 0
        // gives -2 and is raised to 0.
        bar.Open = Math.Max(0, openTab - first);
        ShowTab(bar.Open);

        void ShowTab(int open)
        {
            foreach (var page in pages.Object.Children)
                page.ActiveSelf = page.SiblingIndex == open;
            // Accessibility is the last tab whether or not the first two are shown. Its pagination
            // lies in the shared footer, so it has to be hidden by hand for other tabs, and also
            // when there is only one page.
            _accessPages?.Object.ActiveSelf = open == pages.Object.Children.Count - 1 && _accessPages.Shown is { Count: > 1 };
        }
    }

    private void FillAccessibility(Column page)
    {
        _accessPages = _access.FillAccessibility(page, _footer);
        if (!MayDecide)
            page.AddText(Text("decidedForAll"), TypeStyle.Small, Palette.TextSoft);
    }

    private void FillLanguage(Column page)
    {
        var languages = SettingsChoices.LanguageOptions;
        // The texts keep the order of the codes, so the position in the list leads straight back
        // to the code.
        AddChoice(
            AddSetting(page, "language"),
            [.. languages.Select(static code => Text($"locales/{code}"))],
            languages.ToList().IndexOf(_choices.LanguageCode),
            option => _choices.LanguageCode = languages[option]);
        var modes = SettingsChoices.UsageModeOptions;
        var own = AddOwnSettings(page);
        AddChoice(
            AddSetting(own, "staySignedIn", "staySignedInHint"),
            [.. modes.Select(static mode => Text($"autoLogout/{mode}"))],
            modes.ToList().IndexOf(_choices.UsageMode),
            option => SetUsage(modes[option]));
        page.AddDivider(Space.Tiny);
        var version = page.AddRow().Sized(height: Metrics.SettingRow);
        version.AddText($"{BuildInfo.ProductName} v{BuildInfo.Version} bv{BuildInfo.BUNDLE_VERSION}", colour: Palette.TextSoft).Grow();
        version.Spacing = Space.Small;
        version.AddButton(Localisation.GetText("systemInformation/button"), () => Show(SystemInformationUI.Make(Stage!)), icon: "help");
        version.AddButton(Text("update/button"), () => StartRoutine(UpdateCheck.RunCR()), icon: "refresh");
    }

    private void FillVoice(Column page)
    {
        var microphones = MVMicrophone.Instance?.GetDevices() ?? [];
        // "Device" is offered only where there are several microphones to choose from.
        IReadOnlyList<string> options = microphones.Count switch
        {
            0 => [Text("noMicrophone")],
            1 => microphones,
            _ => [Text("locales/device"), .. microphones],
        };
        int first = options.Count - microphones.Count; // What the computer has chosen stands before them.
        // With three microphones there are four options and first is 1: index -1 shows option 0,
        // and picking option 2 stores index 1. With a single microphone first is 0, and -1 is
        // raised to 0. With none or one the list is locked, so the index stays as it was read.
        AddChoice(
            AddSetting(page, "microphone"),
            options,
            Math.Max(0, _choices.CurrentMicrophoneDeviceIndex + first),
            option => _choices.CurrentMicrophoneDeviceIndex = option - first).IsInteractable = microphones.Count > 1;
        var speech = AddSetting(AddOwnSettings(page), "understandSpeech", "understandSpeechHint");
        // Reads the choice at the moment of the click, so the text fits the switch as it stands,
        // applied or not.
        speech.AddIconButton("info", $"{Terms}/privacy", () => Show(PrivacyInfo.Make(Stage!, _choices.UnderstandsSpeech)), ControlStyle.Bare);
        var toggle = speech.AddChild<Switch>();
        toggle.SetQuietly(_choices.UnderstandsSpeech);
        toggle.Changed.Add(SetUnderstanding);
        page.AddDivider(Space.Hair);
        AddVolume(page, "volumeVoices", Mixer.Group.Voices);
        AddVolume(page, "volumeSurroundings", Mixer.Group.Environmental);
        AddVolume(page, "volumeInterface", Mixer.Group.UI);
    }

    /// <summary>
    /// The control is tied to the mixer group and bypasses the choices, so neither apply nor cancel
    /// touches a volume.
    /// </summary>
    private static void AddVolume(Column page, string term, Mixer.Group group) =>
        AddSetting(page, term).Sized(height: Metrics.Strip).AddChild<AccessibilityAudioControls>().AudioGroupToControl = group;

    /// <summary>What an organisation may have decided for its learners.</summary>
    private static Column AddOwnSettings(Column page)
    {
        var own = page.AddColumn();
        if (MayDecide)
            return own;
        // The group dims and locks whatever the caller adds to this column later. The note goes on
        // the page itself and stays readable.
        var group = own.Object.Add<Group>();
        (group.Opacity, group.IsInteractable) = (RestingOpacity, false);
        page.AddText(Text("decidedForAll"), TypeStyle.Small, Palette.TextSoft);
        return own;
    }

    /// <summary>Whoever has no account pays for it.</summary>
    private void SetUsage(string mode)
    {
        _choices.UsageMode = mode;
        // The mode is already recorded; the popup only informs and offers no way back.
        if (mode != SettingsChoices.USAGEMODE_PERSONAL)
            SystemUIManager.Show(SystemUIManager.UIType.Standard, new PopupOptions("", Text($"autoLogoutWarning/{mode}"), Localisation.GetText("OK")));
    }

    private void SetUnderstanding(bool isOn)
    {
        _choices.UnderstandsSpeech = isOn;
        // Warns only if speech control is on at present, since that is when turning this off
        // matters; the choice stands either way.
        if (!isOn && Keys.SpeechControl.Value)
            SystemUIManager.Show(SystemUIManager.UIType.Standard, new PopupOptions("", Text("speechControl/warning"), Localisation.GetText("OK")));
    }

    /// <summary>Opens a dialog over the page.</summary>
    private void Show(DialogUI details)
    {
        // Kept so that Close can hide the dialog before the page.
        _details = details;
        details.OnHide = details.Object.Destroy;
        details.Show();
    }

    private IEnumerator ApplyCR()
    {
        // During a unit the tabs that fill these choices are missing, so there is nothing of
        // theirs to apply.
        if (!ApplicationUI.InsideContent)
            _choices.Apply();
        var work = _accessChoices.Apply();
        // The loading display appears only if the work has not finished at once.
        yield return work.IsCompleted ? work : SystemUIManager.LoadCR(work);
        _isApplied = true;
        Hide(() =>
        {
            // Still true after Apply, because it compares with the language the page was opened
            // with. The reload waits until the page is hidden.
            if (_choices.ChangesLanguage)
                StepSequencer.Instance?.ReloadCurrentSequence();
        });
    }
}
