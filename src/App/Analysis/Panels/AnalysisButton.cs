/*
 * Shows one analysis panel as a card with its title, statistic, summary and grade, and a spinner
 * while a web result is awaited. Build creates the widgets, and Setup then ties them to a panel
 * and fills them; refreshing before Setup would meet unset panel fields. Later news arrives
 * through the criteria callbacks or the Finished signal of a language model panel, and both end in
 * Finish, which reads the panel again.
 */
using Mirevo.Analysis.Local;
using Mirevo.UI;
using SkiaSharp;
using ThemeGrade = Mirevo.Engine.UI.Theme.Grade;

namespace Mirevo.Analysis.Panels;

/// <summary>Leads to a panel of the local analysis, and shows its result in short.</summary>
public sealed class AnalysisButton : BoxComponent
{
    private Button _button = null!;
    private Icon _icon = null!;
    private Text _title = null!;
    private Text _stats = null!;
    private Text _summary = null!;
    private Row _grade = null!;
    private GradeMark _bars = null!;
    /// <summary>
    /// Takes the place of the grade bars when the panel brings a valid bar colour of its own.
    /// </summary>
    private Background _bar = null!;
    private Text _gradeWord = null!;
    private Spinner _spinner = null!;
    private IAnalysisPanel _attachedPanel = null!;
    private AnalysisPanel _panel = null!;
    /// <summary>
    /// Prefix of the text keys; empty if the answer has no config.
    /// </summary>
    private string _analysisID = "";

    public Signal Clicked => _button.Clicked;

    public void Setup(IAnalysisPanel analysisPanel, AnalysisPanel panel, AnalysisData analysisData)
    {
        (_attachedPanel, _panel, _analysisID) = (analysisPanel, panel, analysisData.Identifiable?.ID ?? "");
        _icon.Name = analysisPanel.Icon;
        _title.Value = Localisation.GetText($"{_analysisID}/analysis/{panel.GetId()}/button");
        // A colour that cannot be parsed leaves the card style from Build.
        if (panel.ColorOverride && SKColor.TryParse(panel.ButtonTintColor, out var tint))
            _button.Style = ControlStyle.Card with { Normal = new ControlLook(new Surface(tint, Radius.Card, Palette.Line), Palette.Text) };
        UpdateButtonAppearanceAndInteraction(analysisPanel.Ready);
        // Ready is read when the signal fires, not now, so the button opens only if the answer
        // really came. Each call adds a handler, so set up a button once.
        if (analysisPanel is LLMPanelUI answer)
            answer.Finished.Add(() => Finish(answer.Ready));
    }

    /// <summary>What the panel waited for has come.</summary>
    public void OnScoreCriteriaComplete() => Finish(scoreCriteriaComplete: true);

    /// <summary>What the panel waited for will not come.</summary>
    public void OnScoreCriteriaFailed() => Finish(scoreCriteriaComplete: false);

    public void DisplaySpinner(bool enabled) => _spinner.Object.ActiveSelf = enabled;

    /// <summary>
    /// The argument alone decides whether the button can be pressed; everything else is read from
    /// the panel, which must have been judged before.
    /// </summary>
    public void UpdateButtonAppearanceAndInteraction(bool scoreCriteriaComplete)
    {
        var grade = AssessmentLook.GradeOf(_attachedPanel.OverallScore);
        DisplaySpinner(_attachedPanel is { UsesWebResponse: true, Ready: false });
        _button.IsInteractable = scoreCriteriaComplete;
        _stats.Value = _attachedPanel.Statistic;
        _stats.Object.ActiveSelf = !_panel.HideStatsText;
        _summary.Value = _attachedPanel.Summary;
        _summary.Object.ActiveSelf = _attachedPanel.Summary.Length > 0;
        // Hides the whole row, so bars and grade word vanish without a score, whatever their own
        // switches below say.
        _grade.Object.ActiveSelf = grade != ThemeGrade.NotScored;
        _gradeWord.Value = Localisation.GetText($"{_analysisID}/analysisMain/grade{_attachedPanel.OverallScore}");
        _gradeWord.Colour = GradeBars.ColourOf(grade);
        _gradeWord.Object.ActiveSelf = !_panel.HideGradeTitles;
        _bars.Grade = grade;
        // Needs a start value because TryParse is skipped without an override; it is used only if
        // hasColour is true.
        SKColor colour = default;
        bool hasColour = _panel.ColorOverride && SKColor.TryParse(_panel.BarColor, out colour);
        // At most one of the two bars shows: the graded one without a custom colour, the plain one
        // with it, and neither under HideBar.
        _bars.Object.ActiveSelf = !_panel.HideBar && !hasColour;
        _bar.Object.ActiveSelf = !_panel.HideBar && hasColour;
        if (hasColour)
            _bar.Surface = new Surface(colour, Radius.Pill);
    }

    protected override void Build()
    {
        _button = Object.Add<Button>();
        _button.Style = ControlStyle.Card;
        var column = Object.Add<Column>();
        (column.Padding, column.Spacing) = (new Edges(Space.Normal, Space.Small), Space.Tiny);
        var header = this.AddRow(Space.Tiny);
        _icon = header.AddIcon("info", Metrics.IconLarge, Palette.TextSoft);
        _title = header.AddText("", TypeStyle.Heading);
        _stats = this.AddText("", TypeStyle.Small, Palette.TextSoft);
        _summary = this.AddText("");
        this.AddSpace();
        _grade = this.AddRow(Space.Tiny);
        // Bars and word are children of the grade row, which lets one switch hide them together.
        _bars = _grade.AddChild<GradeMark>();
        _bar = _grade.AddChild<Background>().Sized(GradeBars.Width, GradeBars.Height);
        _gradeWord = _grade.AddText("", TypeStyle.Tag);
        _spinner = this.AddChild<Spinner>().Sized(Metrics.Icon, Metrics.Icon);
    }

    private void Finish(bool scoreCriteriaComplete)
    {
        UpdateButtonAppearanceAndInteraction(scoreCriteriaComplete);
        // Must come last: after a failed web request the panel is still not ready, and the refresh
        // above would turn the spinner on again.
        DisplaySpinner(false);
    }
}
