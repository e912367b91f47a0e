using System.Text.Json.Nodes;
using Mirevo.Engine.Hosting;

namespace Mirevo.Monkey;

/// <summary>Knows in which languages the texts of the application and its units are written.</summary>
internal static class Tongues
{
    private static readonly Lazy<ILookup<string, string>> _languages = new(static () => new[] { "en", "fr", "de" }
        .SelectMany(static language => Directory.EnumerateFiles(ContentFolder.Root, $"{language}.json", SearchOption.AllDirectories)
            .SelectMany(static file => FindTexts(JsonNode.Parse(File.ReadAllText(file))))
            .Select(text => (Text: text, Language: language)))
        .ToLookup(static one => one.Text, static one => one.Language, StringComparer.OrdinalIgnoreCase)); // Words to say stand in small letters.

    /// <summary>Names and what people have typed are in none.</summary>
    public static bool IsOther(string text, string language) => _languages.Value[text] is var known && known.Any() && !known.Contains(language[..2]);

    private static IEnumerable<string> FindTexts(JsonNode? node) => node switch
    {
        JsonObject map => map.SelectMany(static one => FindTexts(one.Value)),
        JsonArray list => list.SelectMany(FindTexts),
        JsonValue value when value.TryGetValue(out string? text) => [text],
        _ => [],
    };
}
