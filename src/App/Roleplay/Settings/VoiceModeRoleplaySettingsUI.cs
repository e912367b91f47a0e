/*
 * Shows how the learner speaks and in which language, with controls only for what they may change.
 * Build creates the controls, then ShowWithSettings fills in texts and hides what is preset, so it
 * must come second. The dialog changes no settings itself: the caller reads Mode and WantsLanguage
 * once it has ended.
 */
using Mirevo.LanguageModel;
using Mirevo.UI;

namespace Mirevo.Roleplay.Settings;

/// <summary>How the learner speaks in a free talk, in which language, and who answers.</summary>
public sealed class VoiceModeRoleplaySettingsUI : DialogUI
{
    public const float Width = 560;

    private const string Terms = "settings/roleplay";

    private readonly Dictionary<VoiceMode, Button> _modes = [];
    private Grid _choices = null!;
    private Text _languageDescription = null!;
    private Button _language = null!;

    public VoiceMode Mode
    {
        get;
        private set
        {
            field = value;
            foreach (var (mode, button) in _modes)
                button.IsChosen = mode == value;
        }
    }

    /// <summary>The learner wants to choose another language first.</summary>
    public bool WantsLanguage => SelectedOption == 1;

    public void ShowWithSettings(VoiceMode voiceMode, string languageCode, bool learnerCanOverride, bool languageCanOverride)
    {
        // Set after Build has filled the mode buttons, so that the right one is marked.
        Mode = voiceMode;
        bool types = Keys.VoiceAlternativeInput.Value;
        // Typing makes the voice mode meaningless, so the cards are hidden then even if the
        // learner may choose.
        _choices.Object.ActiveSelf = learnerCanOverride && !types;
        // Typing wins over everything, then the free choice, then the preset. For a preset
        // turnBased the text comes from voiceMode/preset/turnBased, and its placeholder is filled
        // with the text of voiceMode/turnBased.
        string description = types ? GetText("typing/description")
            : learnerCanOverride ? GetText("voiceMode/description")
            : GetText($"voiceMode/preset/{voiceMode}").Replace("{{voiceMode}}", GetText($"voiceMode/{voiceMode}"));
        Populate(GetText(types ? "typing/header" : "voiceMode/header"), description, Localisation.GetText("CONTINUE"));
        _language.Object.ActiveSelf = languageCanOverride;
        // The names of languages are shared with the language dialog, whose terms lie under
        // language/panel/locales.
        _languageDescription.Value = GetText(languageCanOverride ? "language/description" : "language/description/preset")
            .Replace("{{locale}}", GetText($"language/panel/locales/{languageCode}"));
    }

    protected override void Build()
    {
        base.Build();
        Object.Get<Column>().Spacing = Space.Small;
        this.AddTexts();
        _choices = this.AddChild<Grid>();
        (_choices.Columns, _choices.Spacing) = (2, Space.Small);
        AddMode(VoiceMode.turnBased, "mic");
        AddMode(VoiceMode.realTime, "record_voice_over");
        this.AddDivider(Space.Hair);
        var row = this.AddRow(Space.Normal);
        var texts = row.AddColumn(Space.Hair).Grow();
        texts.AddText(GetText("language/header"), TypeStyle.Heading);
        _languageDescription = texts.AddText("", TypeStyle.BodySmall, Palette.TextSoft);
        // The 1 has to agree with WantsLanguage, which tells this button from the normal answer by
        // that number.
        _language = row.AddButton(GetText("language/button"), () => ButtonClicked(1), icon: "language");
        this.AddChild<WhoAnswers>();
        this.AddAnswers();
    }

    private static string GetText(string term) => Localisation.GetText($"{Terms}/{term}");

    /// <summary>
    /// The name of the enum value is part of the term, so renaming a mode requires renaming its
    /// texts.
    /// </summary>
    private void AddMode(VoiceMode mode, string icon)
    {
        var button = _choices.AddButton(GetText($"voiceMode/{mode}"), () => Mode = mode, ControlStyle.Card, icon);
        button.ChosenStyle = ControlStyle.CardChosen;
        _modes[mode] = button;
    }
}
