/*
 * Holds a customisation's heading data and works out the texts to display. Title and Description
 * ask FromData first and fall back to the plain properties only when Data has no such entry.
 */
using Mirevo.Sessions.Courses;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.Sessions.Customisations;

/// <summary>What menus show of a customisation.</summary>
[JsonObject(ItemNullValueHandling = NullValueHandling.Ignore)]
public sealed record CustomisationDigest
{
    /// <summary>
    /// Nulls in the JSON are ignored for this type, so ID and Data keep their empty defaults and
    /// FromData can index Data without a check.
    /// </summary>
    [JsonProperty("id")]
    public string ID { get; init; } = "";

    [JsonProperty("title")]
    [JsonConverter(typeof(StringOrDictionaryConverter))]
    public Dictionary<string, string>? Titles { get; init; }

    [JsonProperty("description")]
    public string? PlainDescription { get; init; }

    [JsonProperty("customisationTemplateTitle")]
    [JsonConverter(typeof(StringOrDictionaryConverter))]
    public Dictionary<string, string>? TemplateTitles { get; init; }

    public Author? CreatedBy { get; init; }

    public string? Visibility { get; init; }

    public int MinimumAppBundleVersion { get; init; }

    /// <summary>Values by name; a "title" and a "description" in here go before those above.</summary>
    public JObject Data { get; init; } = [];

    public string Title() => FromData("title") ?? Localisation.GetLocalised(Titles);

    public string Description() => FromData("description") ?? PlainDescription ?? "";

    public string CustomisationTemplateTitle() => Localisation.GetLocalised(TemplateTitles);

    /// <summary>
    /// An object whose values are all strings is taken as texts by language and localised. Anything
    /// else becomes its text form, so a plain string comes back as it is and a number as its
    /// digits.
    /// </summary>
    private string? FromData(string name) => Data[name] switch
    {
        null => null,
        JObject texts when texts.Values().All(static text => text.Type == JTokenType.String) =>
            Localisation.GetLocalised(texts.ToObject<Dictionary<string, string>>()),
        var text => text.ToString(),
    };

    public sealed record Author(string? Id, string? DisplayName);
}
