/*
 * Runs a dialog with a home view, which has a button for each result, and panels that take its
 * place. RunCR writes the texts, builds panels and buttons from AnalysisUIConfig, waits for the
 * learner and closes, so data and config must be set before it starts. Opening a panel and going
 * home share the routine in _change, which both stop first, so that a pending panel cannot appear
 * after a later choice.
 */
using System.Collections;
using Mirevo.Analysis.Local;
using Mirevo.Controls;
using Mirevo.Engine.Timing;
using Mirevo.UI;
using Mirevo.Voice.Sounds;

namespace Mirevo.Analysis.Panels;

/// <summary>An older list of results: a button for each, and panels that open in the place of the list.</summary>
public sealed class DetailedAnalysisUI : DialogUI
{
    public const float Width = 520;

    private const float PauseBeforePanel = 0.5f;
    private const float PauseAtEnd = 0.3f;
    private const float FadeSeconds = 0.5f;

    /// <summary>
    /// AddPanel refuses types that are not listed here, even those that AnalysisPanels could make,
    /// such as FillerWords.
    /// </summary>
    private static readonly AnalysisPanelType[] _known =
    [
        AnalysisPanelType.BodyLanguage, AnalysisPanelType.PhraseDetection, AnalysisPanelType.Articulation,
        AnalysisPanelType.EyeContact, AnalysisPanelType.NameUse,
    ];

    private readonly List<IAnalysisPanel> _panels = [];
    private Column _home = null!;
    private Text _title = null!;
    private Text _description = null!;
    private Column _buttons = null!;
    private Routine? _change;

    public AnalysisData AnalysisData { get; set; } = new();

    public AnalysisUIConfig AnalysisUIConfig { get; set; } = new() { ID = "" };

    public static bool Shows(AnalysisPanelType type) => _known.Contains(type);

    public override IEnumerator RunCR()
    {
        // Held until the routine ends, and so through the waiting and the closing too.
        using var held = LookLock.Of(World).Hold();
        _title.Value = Localisation.GetText($"{AnalysisUIConfig.ID}/analysisMain/header");
        _description.Value = Localisation.GetText($"{AnalysisUIConfig.ID}/analysisMain/text");
        Scenegraph.DestroyImmediateChildren(_buttons.Object);
        AnalysisUIConfig.AnalysisPanels.ForEach(AddPanel);
        yield return ShowCR();
        yield return WaitForUserSelectionCR();
        yield return Wait.RealSeconds(PauseAtEnd);
        yield return HideCR();
    }

    public void ChangeToHomeState()
    {
        // A panel still in its pause would otherwise open after the learner has returned home.
        _change?.Stop();
        _panels.ForEach(static panel => panel.PanelObject.ActiveSelf = false);
        _home.Object.ActiveSelf = true;
        AudioController.Instance?.PlayUI(UISounds.Click);
    }

    protected override void Build()
    {
        base.Build();
        _home = this.AddColumn(Space.Normal);
        _title = _home.AddText("", TypeStyle.Title);
        _description = _home.AddText("", colour: Palette.TextSoft);
        _buttons = _home.AddColumn(Space.Tiny);
        _home.AddRow().AddButton(Localisation.GetText("steps/continue"), () => ButtonClicked(0), ControlStyle.Primary);
    }

    private void AddPanel(AnalysisPanel entry)
    {
        if (!Shows(entry.Type))
        {
            MVLogger.Error("Analysis", $"No UI available for this type of analysis: {entry.Type}");
            return;
        }
        // Make has already logged why there is no panel, so the entry is left out without another
        // message.
        if (AnalysisPanels.Make(this, entry, AnalysisData, AnalysisUIConfig) is not { } panel)
            return;
        panel.SetCloseAction(ChangeToHomeState, actAsAHomePage: false);
        _panels.Add(panel);
        string label = Localisation.GetText($"{AnalysisUIConfig.ID}/analysis/{entry.GetId()}/button");
        // Ready is read once, after Make has filled the panel; a panel that is not ready keeps a
        // visible button that cannot be pressed.
        _buttons.AddButton(label, () => Open(panel), icon: panel.Icon).IsInteractable = panel.Ready;
    }

    /// <summary>Only the one that was pressed last opens.</summary>
    private void Open(IAnalysisPanel panel)
    {
        // A second press during the pause of the first replaces it and starts a new pause.
        _change?.Stop();
        _change = StartRoutine(ChangeVisiblePanel(panel.PanelObject));
    }

    private IEnumerator ChangeVisiblePanel(SceneObject panel)
    {
        // The home view stays up during the pause, so another button can still be pressed.
        yield return Wait.RealSeconds(PauseBeforePanel);
        _home.Object.ActiveSelf = false;
        panel.ActiveSelf = true;
        // Reuses the group from an earlier opening, so that opening the panel again does not add a
        // second one.
        var group = panel.GetOrAdd<Group>();
        Tween.Float(0, 1, FadeSeconds, value => group.Opacity = value).Unscaled().For(group);
    }
}
