using Mirevo.Analysis.Local;

namespace Mirevo.Analysis.Panels;

/// <summary>Shows one figure, and what it means. Each grade has texts of its own.</summary>
public abstract class MetricPanelUI : AnalysisPanelUI
{
    private Text _score = null!;
    private Text _description = null!;

    protected abstract ScoreCriteriaType Type { get; }

    /// <summary>The figure, or a word for it.</summary>
    protected abstract string Score { get; }

    protected virtual string Description => $"{GetTerm($"grade{Criteria.CalculatedGrade}")}\n\n{GetTerm("generic")}";

    /// <summary>For the button.</summary>
    protected virtual string ShortScore => Score;

    /// <summary>A share of 1, in percent.</summary>
    protected string Percentage => Localisation.WritePercent(MathF.Round(Criteria.ResultValue * 100));

    protected static string Round(float value) => MathF.Round(value).ToString(Localisation.Culture);

    protected static string Write(float value) => value.ToString("G7", Localisation.Culture);

    protected override ScoreCriteria? FindCriteria() => Config.GetScoreCriteriaByType(Type);

    protected override string Fill()
    {
        _score.Value = Score;
        _score.Object.ActiveSelf = Score.Length > 0;
        _description.Value = Description;
        return ShortScore;
    }

    protected override void BuildContent()
    {
        _score = this.AddText("", TypeStyle.Number, Palette.Accent);
        _score.Object.ActiveSelf = false;
        _description = this.AddText("");
        this.AddSpace();
    }

    /// <summary>Minutes and seconds; hours are left out.</summary>
    protected string WriteTime(float seconds)
    {
        var time = TimeSpan.FromMilliseconds(Math.Round(seconds * 1000));
        string minutes = time.Minutes == 0 ? "" : $"{time.Minutes}{Localisation.GetText($"{Config.ID}/analysis/minutes")}";
        return $"{minutes}{time.Seconds}{Localisation.GetText($"{Config.ID}/analysis/seconds")}";
    }
}
