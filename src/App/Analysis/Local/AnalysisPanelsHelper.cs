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

    public static bool NeedsLanguageModel(AnalysisPanelType panelType) => panelType is AnalysisPanelType.LLMFeedback
        or AnalysisPanelType.LLMModelAnswer or AnalysisPanelType.LLMBreakdownCAR or AnalysisPanelType.LLMBreakdownSTAR
        or AnalysisPanelType.LLMChatAnalysis;
}
