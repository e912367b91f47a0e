/*
 * Adapts MetricPanelUI to volume, pitch, duration and a value from the session's unit. The base
 * finds the criterion by Type, shows Score above Description and hands ShortScore to the button,
 * so the classes here only choose terms and figures.
 */
using Mirevo.Analysis.Local;

namespace Mirevo.Analysis.Panels;

public sealed class MicrophoneVolumeAveragePanelUI : MetricPanelUI
{
    public override string Icon => "volume_up";

    protected override ScoreCriteriaType Type => ScoreCriteriaType.MicrophoneVolumeAverage;

    protected override string Score => GetTerm($"gradeTitle{Criteria.CalculatedGrade}");
}

public sealed class PitchIntonationPanelUI : MetricPanelUI
{
    public override string Icon => "graphic_eq";

    protected override ScoreCriteriaType Type => ScoreCriteriaType.Pitch;

    protected override string Score => GetTerm($"gradeTitle{Criteria.CalculatedGrade}");

    /// <summary>
    /// Leaves out the generic paragraph that the base would add.
    /// </summary>
    protected override string Description => GetTerm($"grade{Criteria.CalculatedGrade}");
}

public sealed class ResponseDurationPanelUI : MetricPanelUI
{
    public override string Icon => "timer";

    protected override ScoreCriteriaType Type => ScoreCriteriaType.ResponseDuration;

    protected override bool NeedsInternet => true;

    /// <summary>
    /// Goes by the measured time and not by a grade; zero means no result.
    /// </summary>
    protected override bool HasResult => Data.ResponseTime > 0;

    protected override string Score => WriteTime(Data.ResponseTime);

    /// <summary>
    /// The text repeats the figure: 75 seconds become 1 and 15, each with its unit.
    /// </summary>
    protected override string Description => base.Description.Replace("{TIME}", Score);
}

/// <summary>A value that the unit has worked out itself. Its word is the title.</summary>
public sealed class StateScorePanelUI : MetricPanelUI
{
    public override string Icon => "bar_chart";

    protected override ScoreCriteriaType Type => ScoreCriteriaType.StateScore;

    /// <summary>
    /// An empty figure makes the base hide its line.
    /// </summary>
    protected override string Score => "";

    protected override string ShortScore => GetTerm($"gradeTitle{Criteria.CalculatedGrade}");

    protected override string Description => GetTerm($"grade{Criteria.CalculatedGrade}");

    /// <summary>
    /// Looks up the first listed ID and not the type; an empty list gives null.
    /// </summary>
    protected override ScoreCriteria? FindCriteria() =>
        Panel.UsingScoreCriterias is [var id, ..] ? Config.GetScoreCriteriaByID(id) : null;

    /// <summary>
    /// The base returns ShortScore, which becomes the title here and still goes on to the button.
    /// </summary>
    protected override string Fill() => Title.Value = base.Fill();
}
