namespace Mirevo.LanguageModel;

/// <summary>How far a question to the language model has got.</summary>
public enum LLMResponseStatus
{
    NotStarted,
    Waiting,
    Success,
    Failed,
}

/// <summary>What the backend says of a failure.</summary>
public sealed record LLMError(string Code = "", string Msg = "", string StatusCode = "");
