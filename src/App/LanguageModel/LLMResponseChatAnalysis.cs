using System.Globalization;

namespace Mirevo.LanguageModel;

/// <summary>How the learner did in a chat: texts by what they are about, some with a "Score" of the same name.</summary>
public record LLMResponseChatAnalysis : LLMResponseData
{
    /// <summary>Empty if nothing was said about it.</summary>
    public string EvaluateResultString(string variableName) => TextOf(Data[variableName]) ?? "";

    public float EvaluateResultValue(string variableName) =>
        float.TryParse(TextOf(Data[$"{variableName}Score"]), CultureInfo.InvariantCulture, out float score) ? score : 0;
}

public sealed record LLMResponseChatAnalysisActiveListeningHealthcare : LLMResponseChatAnalysis;

public sealed record LLMResponseChatAnalysisActiveListeningWork : LLMResponseChatAnalysis;

public sealed record LLMResponseChatAnalysisDebating : LLMResponseChatAnalysis;
