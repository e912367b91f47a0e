using Mirevo.Analysis.Reports;
using Grade = Mirevo.Analysis.Reports.Grade;
using Metrics = Mirevo.Engine.UI.Theme.Metrics;

namespace Mirevo.Analysis.Panels;

/// <summary>The card of one side of an answer, with its grade. What could not be judged rests, and says why.</summary>
public sealed class DynamicAnalysisButton : BoxComponent
{
    /// <summary>Seen of an answer that was typed; nobody can hear or see the rest.</summary>
    private static readonly AssessmentType[] _allowedTypesForVoiceAlternative =
        [AssessmentType.LLM, AssessmentType.Keyword, AssessmentType.Fillers, AssessmentType.Length];

    private Button _button = null!;

    public Signal Clicked => _button.Clicked;

    /// <summary>There is something to read.</summary>
    public bool IsOpen => _button.IsInteractable;

    public bool IsChosen { get => _button.IsChosen; set => _button.IsChosen = value; }

    /// <summary>The answer was, whatever the learner does by now.</summary>
    public bool IsTyped { private get; set; }

    public void SetupButton(Assessment assessment)
    {
        var status = StatusOf(assessment, out var grade);
        bool isClickable = status == Status.Ok;
        _button.IsInteractable = isClickable;
        _button.AddIcon(isClickable ? AssessmentLook.IconOf(assessment.Type) : "lock", Metrics.IconLarge, isClickable ? Palette.TextSoft : null);
        _button.AddSpace();
        _button.AddText(assessment.Title ?? "", TypeStyle.Heading).IsLiteral = true;
        if (!isClickable)
            _button.AddText(Localisation.GetText($"analytics/{ReasonFor(assessment.Type, status)}"), TypeStyle.Small);
        else if (AssessmentLook.GradeOf(grade) is { } bars)
            _button.AddGrade(bars, assessment.GradeText ?? "");
        else
            _button.AddText(GetInfoTextForNoGrade(assessment.Type), TypeStyle.Small, Palette.TextSoft);
        if (status == Status.Failed)
            MVLogger.Log($"Analysis failed: {assessment.Id}", LogClassification.Error);
    }

    protected override void Build()
    {
        _button = Object.Add<Button>();
        (_button.Style, _button.ChosenStyle) = (ControlStyle.Card, ControlStyle.CardChosen);
        var column = Object.Add<Column>();
        (column.Padding, column.Spacing) = (new Edges(Space.Normal, Space.Small), Space.Hair);
    }

    private Status StatusOf(Assessment assessment, out Grade grade)
    {
        bool isKnown = AssessmentLook.TryParseGrade(assessment, out grade);
        return !isKnown || NeedsVoice(assessment.Type) || grade == Grade.NotProcessed ? Status.NotProcessed : assessment.Status;
    }

    private bool NeedsVoice(AssessmentType type) => IsTyped && !_allowedTypesForVoiceAlternative.Contains(type);

    /// <remarks>Filler words can be judged in what was typed, but not everybody does that.</remarks>
    private string ReasonFor(AssessmentType type, Status status) =>
        NeedsVoice(type) || (type == AssessmentType.Fillers && IsTyped) ? "only_spoken" : status == Status.Failed ? "failed" : "not_processed";

    private static string GetInfoTextForNoGrade(AssessmentType type) =>
        Localisation.GetText($"analytics/infoText/{(type == AssessmentType.LLM ? "LLMFeedback" : "genericFeedback")}");
}
