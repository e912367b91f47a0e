using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Mirevo.LocalServices.Submissions;

/// <summary>How reports are worded in a language: content/feedback, and the filler words that the application looks for.</summary>
internal sealed partial class FeedbackTexts
{
    private const string Fallback = "en";

    private readonly Dictionary<string, Dictionary<string, string>> _texts;
    private readonly Dictionary<string, Regex> _signs = [];

    private FeedbackTexts(string language, Dictionary<string, Dictionary<string, string>> texts, string fillers)
    {
        Language = language;
        _texts = texts;
        Fillers = MakeSearch(string.Join('|', fillers.Split(',', '|').Select(static word => Regex.Escape(word.Trim()))));
    }

    /// <summary>Its code, such as "de".</summary>
    public string Language { get; }

    /// <summary>Finds every filler word.</summary>
    public Regex Fillers { get; }

    /// <param name="language">Such as "de" or "en-GB"; English if we do not write it.</param>
    public static FeedbackTexts Load(string contentFolder, string language)
    {
        // Names come from clients: only those of our files count.
        string code = Directory.EnumerateFiles(Path.Combine(contentFolder, "feedback"), "*.json")
            .Select(Path.GetFileNameWithoutExtension)
            .FirstOrDefault(name => name!.Equals(language.Split('-')[0], StringComparison.OrdinalIgnoreCase)) ?? Fallback;
        var terms = JsonNode.Parse(File.ReadAllText(Path.Combine(contentFolder, "terms", "analysis", $"{code}.json")));
        return new FeedbackTexts(
            code,
            JsonSerializer.Deserialize<Dictionary<string, Dictionary<string, string>>>(
                File.ReadAllText(Path.Combine(contentFolder, "feedback", $"{code}.json")))!,
            terms!["analytics"]!["fillers"]!.GetValue<string>());
    }

    public string Get(string group, string name) => _texts[group][name];

    /// <summary>Whether something is said in a sentence that the signs of a group tell of.</summary>
    public Regex Signs(string name)
    {
        if (!_signs.TryGetValue(name, out var signs))
            _signs[name] = signs = MakeSearch(Get("signs", name));
        return signs;
    }

    /// <param name="values">
    /// By the names that stand in braces in the text. Where one may be null, the text says it in two ways, as in "[“{quote}”|your first sentence]".
    /// </param>
    public string Write(string group, string name, IReadOnlyDictionary<string, string?> values)
    {
        string text = Choices().Replace(Get(group, name), choice =>
            choice.Groups[Places().Matches(choice.Groups[1].Value).All(place => values[place.Groups[1].Value] is not null) ? 1 : 2].Value);
        return Places().Replace(text, place => values[place.Groups[1].Value]!);
    }

    /// <summary>People type either apostrophe.</summary>
    private static Regex MakeSearch(string words) =>
        new($@"(?<!\w)(?:{words.Replace("'", "['’]")})(?!\w)", RegexOptions.IgnoreCase, TimeSpan.FromSeconds(1));

    [GeneratedRegex(@"\[([^|\]]*)\|([^|\]]*)\]")]
    private static partial Regex Choices();

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex Places();
}
