using Mirevo.Analysis.Local;
using Mirevo.Analysis.Reports;
using Grade = Mirevo.Analysis.Reports.Grade;
using ThemeGrade = Mirevo.Engine.UI.Theme.Grade;

namespace Mirevo.Analysis.Panels;

/// <summary>How the sides of an answer and their grades are shown.</summary>
internal static class AssessmentLook
{
    public static string IconOf(AssessmentType type) => type switch
    {
        AssessmentType.LLM => "psychology",
        AssessmentType.Keyword => "checklist",
        AssessmentType.Gaze => "visibility",
        AssessmentType.GazeInclusivity => "groups",
        AssessmentType.Fillers => "chat",
        AssessmentType.Gestures or AssessmentType.HandMovement => "back_hand",
        AssessmentType.BodyLanguage => "accessibility_new",
        AssessmentType.VocalVolume => "volume_up",
        AssessmentType.VocalPitch => "graphic_eq",
        AssessmentType.Length => "article",
        AssessmentType.WordsPerMinute => "speed",
        AssessmentType.DurationTarget => "timer",
        _ => "subtitles",
    };

    /// <summary>Null for one that has no bars.</summary>
    public static ThemeGrade? GradeOf(Grade grade) => grade switch
    {
        Grade.Poor => ThemeGrade.NeedsPractice,
        Grade.Good => ThemeGrade.Good,
        Grade.Excellent => ThemeGrade.Excellent,
        _ => null,
    };

    /// <summary>The same for an answer that was judged on this device. A model answer and the like have no grade.</summary>
    public static ThemeGrade GradeOf(ScoreCriteria.GradeType grade) => grade switch
    {
        ScoreCriteria.GradeType.PayAttention => ThemeGrade.NeedsPractice,
        ScoreCriteria.GradeType.Good => ThemeGrade.Good,
        ScoreCriteria.GradeType.Optimal => ThemeGrade.Excellent,
        _ => ThemeGrade.NotScored,
    };

    /// <returns>False, and a line in the log, if the backend sent no grade that we know.</returns>
    public static bool TryParseGrade(Assessment assessment, out Grade grade)
    {
        if (Enum.TryParse(assessment.GradeType, out grade) && Enum.IsDefined(grade))
            return true;
        MVLogger.Log($"Failed to parse grade: {assessment.GradeType}", LogClassification.Error);
        return false;
    }
}
