using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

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
/// <param name="SettingsFile">Where the learner can mend it; null if they have no language model of their own.</param>
public sealed record LLMError(string? Code = null, string? Msg = null, string? StatusCode = null, string? SettingsFile = null)
{
    /// <summary>Nothing has gone wrong: too little was said for a verdict, or about what is never judged.</summary>
    [JsonIgnore]
    public bool IsNothingToJudge => Code == "nothingToJudge";

    /// <param name="reply">What came in place of an answer, with an "error" in it or not.</param>
    public static LLMError Read(string reply)
    {
        try
        {
            return (JToken.Parse(reply) as JObject)?["error"]?.ToObject<LLMError>() ?? new LLMError();
        }
        catch (JsonException)
        {
            return new LLMError();
        }
    }
}
