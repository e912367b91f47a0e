/*
 * Sorts panel types by what they depend on: the movement settings in Keys, words to judge, or a
 * language model. The answers follow from the type alone, except that the first method also reads
 * a setting at each call. A type that is not listed is enabled and needs neither words nor a
 * model, so a new AnalysisPanelType that does must be added by hand.
 */
namespace Mirevo.Analysis.Local;

public static class AnalysisPanelsHelper
{
    /// <summary>Whoever cannot move their hands or head is not judged by them.</summary>
    public static bool IsPanelEnabled(AnalysisPanelType panelType) => panelType switch
    {
        AnalysisPanelType.BodyLanguage or AnalysisPanelType.PowerPose or AnalysisPanelType.HandMovement => Keys.HandMovement.Value,
        AnalysisPanelType.EyeContact or AnalysisPanelType.HeadMovement or AnalysisPanelType.GroupEyeContact => Keys.HeadMovement.Value,
        _ => true,
    };

    /// <summary>It needs words that were typed, or heard well.</summary>
    public static bool JudgesWords(AnalysisPanelType panelType) => panelType is AnalysisPanelType.PhraseDetection
        or AnalysisPanelType.FillerWords or AnalysisPanelType.NameUse or AnalysisPanelType.WordCount or AnalysisPanelType.MultipleBucketsAnalysis;

    public static bool NeedsLanguageModel(AnalysisPanelType panelType) => panelType is AnalysisPanelType.LLMFeedback
        or AnalysisPanelType.LLMModelAnswer or AnalysisPanelType.LLMBreakdownCAR or AnalysisPanelType.LLMBreakdownSTAR
        or AnalysisPanelType.LLMChatAnalysis;
}
