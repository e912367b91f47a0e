namespace Mirevo.LanguageModel;

/// <summary>What can be wrong with an answer. The backend knows the names.</summary>
public enum LLMReportType
{
    DangerousAdvice,
    Harassment,
    SexualContent,
    HateSpeech,
    OffensiveContent,
    BiasOrMisinformation,
    NonsenseResponse,
    Other,
}
