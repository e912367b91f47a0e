/*
 * Shapes what a step reports as JSON with camel-case names: an id, a type held as text and, for
 * talks, the lines spoken.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Sessions.Scripts;

public enum ResultType
{
    Chat,
    Transcript,
}

/// <summary>Something that a step reports in one piece.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public class Result(string id, ResultType type)
{
    public string Type { get; } = NameOf(type);

    public string Id => id;

    /// <summary>
    /// ResultType.Chat gives "chat". ResultStorage.GetResultByType compares this same text, and
    /// renaming an enum member also changes what is reported.
    /// </summary>
    public static string NameOf(ResultType type) => type.ToString().ToLowerInvariant();
}

/// <summary>What was said, in its order.</summary>
public sealed class ChatResult(string id, ResultType type) : Result(id, type)
{
    [JsonProperty(Order = -1)]
    public List<TranscriptPart> Chat { get; } = [];
}

[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record TranscriptPart(string Speaker, string Transcript);
