using Mirevo.Analysis.Local;

namespace Mirevo.Analysis.Panels;

/// <summary>What all panels of the local analysis have in common: the way back, a title, and what their button shows.</summary>
public abstract class AnalysisPanelUI : BoxComponent, IAnalysisPanel
{
    private Row _header = null!;
    private string _terms = "";

    public abstract string Icon { get; }

    public bool Ready { get; private set; }

    public SceneObject PanelObject => Object;

    public ScoreCriteria.GradeType OverallScore { get; private set; } = ScoreCriteria.GradeType.Unknown;

    public string Statistic { get; private set; } = "";

    public string Summary { get; private set; } = "";

    /// <summary>Closes the panel.</summary>
    public Button Back { get; private set; } = null!;

    protected Text Title { get; private set; } = null!;

    protected AnalysisData Data { get; private set; } = null!;

    protected AnalysisPanel Panel { get; private set; } = null!;

    protected AnalysisUIConfig Config { get; private set; } = null!;

    /// <summary>What the answer is judged by. Only asked for where there is a result.</summary>
    protected ScoreCriteria Criteria { get; private set; } = null!;

    /// <summary>What its texts stand under.</summary>
    protected virtual string TermID => Panel.GetId();

    /// <inheritdoc/>
    public virtual bool UsesWebResponse => false;

    protected virtual ScoreCriteria.GradeType Grade => Criteria.Grade;

    /// <summary>Without it nothing can be measured.</summary>
    protected virtual bool NeedsInternet => false;

    protected virtual bool NeedsVR => false;

    public void Init(AnalysisData analysisData, AnalysisPanel panel, AnalysisUIConfig analysisUIConfig)
    {
        (Data, Panel, Config) = (analysisData, panel, analysisUIConfig);
        _terms = $"{analysisUIConfig.ID}/analysis/{TermID}/";
        Title.Value = GetTerm("title");
        Judge();
    }

    public void SetCloseAction(Action action, bool actAsAHomePage)
    {
        Back.Clicked.Add(OnClose);
        Back.Clicked.Add(action);
        Back.Label.Value = Localisation.GetText(actAsAHomePage ? "steps/continue" : "steps/back");
    }

    /// <summary>Shows the result, if there is one by now.</summary>
    protected void Judge()
    {
        var found = FindCriteria();
        if (found is not { Completed: true } criteria || !HasResult)
        {
            bool isAwaited = UsesWebResponse && found is { CompletionStatus: ScoreCriteria.Status.Waiting };
            bool isForVoices = !Data.IsSpoken && !UsesWebResponse && !NeedsVR;
            Statistic = isAwaited ? ""
                : isForVoices ? Localisation.GetText("dialog/analysis/notAvailable/typed")
                : ReasonWithoutResult;
            FillWithoutResult();
            return;
        }
        Criteria = criteria;
        (Ready, OverallScore) = (true, Grade);
        Statistic = Fill();
        Summary = Summarise();
        if (AssessmentLook.GradeOf(OverallScore) is not Engine.UI.Theme.Grade.NotScored and var grade)
            _header.AddGrade(grade, Localisation.GetText($"{Config.ID}/analysisMain/grade{OverallScore}"));
    }

    protected virtual string ReasonWithoutResult => AnalysisPanelUIHelper.SetErrorStatusText(NeedsInternet, NeedsVR);

    /// <summary>More that a result depends on.</summary>
    protected virtual bool HasResult => true;

    /// <summary>Null, or one without a result, if there is nothing to show.</summary>
    protected abstract ScoreCriteria? FindCriteria();

    /// <summary>Shows the result.</summary>
    /// <returns>The same in a few words.</returns>
    protected abstract string Fill();

    /// <inheritdoc cref="IAnalysisPanel.Summary"/>
    protected virtual string Summarise() => GetTerm($"grade{Criteria.CalculatedGrade}");

    /// <summary>The learner goes back.</summary>
    protected virtual void OnClose()
    {
    }

    /// <summary>What shows even then.</summary>
    protected virtual void FillWithoutResult()
    {
    }

    /// <summary>A text of this panel.</summary>
    protected string GetTerm(string name) => Localisation.GetText(_terms + name);

    protected override void Build()
    {
        var column = Object.Add<Column>();
        (column.Spacing, column.Padding) = (Space.Normal, Metrics.PanelPadding);
        _header = this.AddRow(Space.Small, Align.Centre);
        Title = _header.AddText("", TypeStyle.Title).Grow();
        BuildContent();
        Back = this.AddRow().AddButton("", static () => { });
    }

    /// <summary>Adds what stands between the title and the way back.</summary>
    protected abstract void BuildContent();
}
