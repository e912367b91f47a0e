using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Sessions;

/// <summary>Articles that the learner was given during a session.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record JournalSection
{
    // The spelling of the stored sessions.
    [JsonProperty("sectionLocalisatonId")]
    public string SectionLocalisationId { get; init; } = "";

    public List<JournalArticle> Articles { get; init; } = [];
}

[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record JournalArticle
{
    /// <summary>Its texts are the terms "header" and "text" below this one.</summary>
    public string Id { get; init; } = "";

    public bool Read { get; set; }
}
