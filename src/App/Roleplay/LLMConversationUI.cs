using Mirevo.Accessibility;
using Mirevo.Dialogs.Captions;
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI.Typography;
using Mirevo.LanguageModel;
using Mirevo.Sessions;
using Mirevo.Sessions.Customisations;
using Mirevo.UI;

namespace Mirevo.Roleplay;

/// <summary>
/// The strip below a free talk: whose turn it is, and what the learner can do. Above it stands what was said last. Its
/// buttons tell of themselves by <see cref="ActivityEvent"/>.
/// </summary>
public sealed class LLMConversationUI : BoxComponent
{
    private const string Terms = "dialog/llmConversationUI";
    private const string AllowHelp = "allowHelp";
    private const float Width = 720;
    private const float FadeTime = 0.1f;
    private const int MostLettersOfOwn = 150;

    private LLMConversationMode _mode;
    private Group _group = null!;
    private CaptionBox _words = null!;
    private Icon _sign = null!;
    private Spinner _waiting = null!;
    private VoiceBars _voice = null!;
    private Text _status = null!;
    private Button _report = null!;
    private Button _help = null!;
    private Button _action = null!;
    private Button _exit = null!;

    /// <summary>The learner types instead of speaking.</summary>
    public bool OffersTyping
    {
        get;
        set
        {
            field = value;
            ShowAction(isRecording: false);
        }
    }

    /// <param name="text">What the learner reads first, as a term.</param>
    public void ConfigureUI(string text, LLMConversationMode mode)
    {
        _mode = mode;
        _help.Object.ActiveSelf = mode != LLMConversationMode.AICoach && CustomisationsStorage.Current.GetCurrentCustomisationValue(AllowHelp, false);
        ToggleActionBasedObjects(false, ConversationActionType.Apicall);
        OffersTyping = Keys.VoiceAlternativeInput.Value;
        UpdateButtonStates(action: false, exit: false, report: false);
        SetStatusText(text);
        ShowOwnWords("");
    }

    public void UpdateButtonStates(bool action, bool exit, bool report, bool help = false) =>
        (_action.IsInteractable, _exit.IsInteractable, _report.IsInteractable, _help.IsInteractable) = (action, exit, report, help);

    /// <summary>Changes the button with which the learner begins to speak, and ends.</summary>
    public void ShowAction(bool isRecording)
    {
        // Whoever speaks freely needs none to begin. Where others talk, too, only a button tells that they have done.
        _action.Object.ActiveSelf = isRecording || OffersTyping || RoleplayChoices.GetUserSelectedRoleplayVoiceMode() == VoiceMode.turnBased;
        string term = isRecording ? "buttonStop" : OffersTyping ? "type" : _mode == LLMConversationMode.QnA ? "answer" : "buttonStart";
        _action.Label.Value = GetText($"{Terms}/record/{term}");
        _action.Object.FindInChildren<Icon>(inactive: true)!.Name = isRecording ? "check" : OffersTyping ? "keyboard" : "mic";
    }

    /// <param name="localisationKey">A term of the unit or the application, which may name the speaker. Empty for no text.</param>
    public void SetStatusText(string localisationKey) => _status.Value = localisationKey.Length > 0 ? GetText(localisationKey) : "";

    /// <summary>Tells the learner that it is their turn. Enter presses the main button at once.</summary>
    /// <param name="localisationKey">As for <see cref="SetStatusText"/>.</param>
    public void OfferTurn(string localisationKey)
    {
        SetStatusText(localisationKey);
        if (_action.Object.ActiveInTree)
            UserInterface.Of(World).Selection.Select(_action.Object);
        ScreenReaderManager.Instance?.Explain(_status.Value);
    }

    /// <summary>Shows that something is awaited, or that the learner is heard.</summary>
    public void ToggleActionBasedObjects(bool state, ConversationActionType type)
    {
        _waiting.Object.ActiveSelf = state && type == ConversationActionType.Apicall;
        _voice.Object.ActiveSelf = state && type == ConversationActionType.Record;
        _sign.Object.ActiveSelf = !_waiting.Object.ActiveSelf && !_voice.Object.ActiveSelf;
    }

    /// <param name="text">What the learner says or has said; empty for nothing. Of a long text the end is shown.</param>
    public void ShowOwnWords(string text)
    {
        _words.Object.ActiveSelf = text.Length > 0;
        int letters = (int)(MostLettersOfOwn * 100 / Keys.CaptionsFontSizeMultiplier.Value); // Large ones would reach the face.
        _words.ShowOwn(TextUtils.AsLiteral(TextUtils.KeepEnd(text, letters)), isGrowing: true);
    }

    /// <summary>What the learner answers can be read until they say something.</summary>
    public void ShowWordsOf(string name, string text)
    {
        _words.Object.ActiveSelf = true;
        _words.Show(name, TextUtils.AsLiteral(text));
    }

    public void ShowCanvas() => Fade(1);

    public void HideCanvas() => Fade(0);

    protected override void Build()
    {
        this.Fill();
        _group = Object.Add<Group>();
        var column = this.AddColumn(Space.Small).Sized(Width).Pin(Anchor.Bottom, y: Metrics.MarginY);
        column.Across = Align.Centre;
        _words = column.AddChild<CaptionBox>();
        _words.Widest = Width;
        var strip = column.AddRow(Space.Tiny).Sized(Width, Metrics.Strip);
        strip.Padding = new Edges(Space.Wide, 0, Space.Small, 0);
        strip.Object.Add<Background>().Surface = Surface.Strip;
        var signs = strip.AddRow().Sized(Metrics.Icon + Space.Small);
        _sign = signs.AddIcon("forum", colour: Palette.TextSoft);
        _waiting = signs.AddChild<Spinner>().Sized(Metrics.Icon, Metrics.Icon);
        _voice = signs.AddChild<VoiceBars>();
        _status = strip.AddText("", TypeStyle.Label).Grow();
        _status.IsLiteral = true;
        (_status.MaxLines, _status.Overflow) = (2, Overflow.Ellipsis);
        _report = strip.AddIconButton("flag", $"{Terms}/report", static () => Tell(LearnerActivity.LLMConversationReportClicked), ControlStyle.Bare);
        _action = strip.AddButton("…", static () => Tell(LearnerActivity.LLMConversationActionClicked), ControlStyle.Primary, "mic")
            .Sized(height: Metrics.ButtonCompact);
        _help = strip.AddButton(Localisation.GetText($"{Terms}/help"), static () => Tell(LearnerActivity.LLMConversationHelpMeClicked), ControlStyle.Bare, "lightbulb")
            .Sized(height: Metrics.ButtonCompact);
        _exit = strip.AddButton(Localisation.GetText($"{Terms}/end"), AskToLeave, ControlStyle.Bare, "logout").Sized(height: Metrics.ButtonCompact);
        UpdateButtonStates(action: false, exit: false, report: false);
    }

    private static void Tell(LearnerActivity activity) => EventsManager.Broadcast(new ActivityEvent(activity));

    private static string GetText(string term) =>
        Mustache.Replace(Localisation.GetTextFromScenarioSource(term), ScenarioManager.Instance?.CurrentSession?.GetStates());

    private void AskToLeave()
    {
        string question = $"{Terms}/earlyExit/{$"{_mode}".ToLowerInvariant()}";
        var popup = new PopupOptions(
            Localisation.GetText($"{question}/title"), Localisation.GetText($"{question}/description"), Localisation.GetText("NO"), Localisation.GetText("YES"))
        {
            WayOut = 0,
        };
        SystemUIManager.Show(SystemUIManager.UIType.FitText, popup, callback: pressed =>
        {
            if (pressed != 1 || !this.Exists())
                return;
            UpdateButtonStates(action: false, exit: false, report: false);
            SetStatusText($"{Terms}/termination");
            Tell(LearnerActivity.LLMConversationTerminateClicked);
        });
    }

    private void Fade(float opacity)
    {
        _group.IsInteractable = opacity > 0;
        Tween.Float(_group.Opacity, opacity, FadeTime, share => _group.Opacity = share).Unscaled().For(this);
    }
}
