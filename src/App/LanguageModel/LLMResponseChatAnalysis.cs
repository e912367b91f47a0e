using Newtonsoft.Json;

namespace Mirevo.LanguageModel;

/// <summary>How the learner did in a chat: texts by what they are about, some with a "Score" of the same name.</summary>
public record LLMResponseChatAnalysis : LLMResponseData
{
    /// <summary>Empty if nothing was said about it.</summary>
    public string EvaluateResultString(string variableName) => Evaluate(() => TextOf(Data[variableName])) ?? "";

    public float EvaluateResultValue(string variableName) => Evaluate(() => NumberOf(Data[$"{variableName}Score"])) ?? 0;

    /// <summary>What is said about one thing may be odd, and that about another not.</summary>
    private static T? Evaluate<T>(Func<T> read)
    {
        try
        {
            return read();
        }
        catch (JsonException error)
        {
            MVLogger.Log($"An error occurred while evaluating the score criteria: {error.Message}", LogClassification.Error);
            return default;
        }
    }
}

public sealed record LLMResponseChatAnalysisActiveListeningHealthcare : LLMResponseChatAnalysis;

public sealed record LLMResponseChatAnalysisActiveListeningWork : LLMResponseChatAnalysis;

public sealed record LLMResponseChatAnalysisDebating : LLMResponseChatAnalysis;
