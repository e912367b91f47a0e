using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Sessions;

/// <summary>Articles that the learner was given during a session.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record JournalSection
{
    /// <summary>In the ids of sections whose title was written during the session.</summary>
    public const string GENERATED_SECTION_ID = "generatedSection";

    // The spelling of the stored sessions.
    [JsonProperty("sectionLocalisatonId")]
    public string SectionLocalisationId { get; init; } = "";

    public List<JournalArticle> Articles { get; init; } = [];

    /// <summary>Empty if nobody named the section; then it is not listed.</summary>
    public string GetHeaderText() => Localisation.GetText(SectionLocalisationId) is { Length: > 0 } title
        ? title
        : ScenarioManager.Instance?.CurrentSession?.GetState($"{SectionLocalisationId}_section") ?? "";

    public int GetUnreadFeedCount() => Articles.Count(static article => !article.Read);

    /// <summary>The first article if none is unread.</summary>
    public int GetOldestUnreadFeedIndex() => Math.Max(0, Articles.FindIndex(static article => !article.Read));
}

[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record JournalArticle
{
    /// <summary>In the ids of articles that were written during the session.</summary>
    public const string GENERATED_JOURNAL_ID = "generatedJournal";

    /// <summary>Its texts are the terms "header" and "text" below this one.</summary>
    public string Id { get; init; } = "";

    public bool Read { get; set; }

    public string GetHeader() => GetTextAt("header");

    public string GetText() => GetTextAt("text");

    private string GetTextAt(string name)
    {
        string term = $"{Id}/{name}";
        bool isGenerated = Id.Contains(GENERATED_JOURNAL_ID, StringComparison.Ordinal);
        string? written = isGenerated ? ScenarioManager.Instance?.CurrentSession?.GetState(term) : null;
        return StateManagement.FillText(string.IsNullOrEmpty(written) ? Localisation.GetText(term, allowEmpty: false) : written);
    }
}
