using System.Text.Json;
using System.Text.RegularExpressions;

namespace Mirevo.LocalServices.Roleplay;

/// <summary>How people in a talk take what the learner says: content/partners/rules.json. Texts are by language.</summary>
internal sealed record PartnerRules
{
    /// <summary>What language models are told of whoever they play.</summary>
    public required string[] Persona { get; init; }

    /// <summary>How a voice sounds in each mood.</summary>
    public required Dictionary<string, string> Tones { get; init; }

    /// <summary>The first that fits decides what the reaction is about.</summary>
    public required Act[] Acts { get; init; }

    /// <summary>Times that are still to come.</summary>
    public required Dictionary<string, string> When { get; init; }

    /// <summary>Those that nobody would say back.</summary>
    public required Dictionary<string, string> Now { get; init; }

    /// <summary>Signs that a sentence tells of something that is over.</summary>
    public required Dictionary<string, string> Past { get; init; }

    /// <summary>Signs that something may not be.</summary>
    public required Dictionary<string, string> Not { get; init; }

    /// <summary>What of the words that count as silence is an answer.</summary>
    public required Dictionary<string, string> YesOrNo { get; init; }

    /// <summary>What questions begin with that want to hear more.</summary>
    public required Dictionary<string, string> More { get; init; }

    /// <summary>What only makes a question polite: "could you tell me", before "how it was".</summary>
    public required Dictionary<string, string> Asking { get; init; }

    /// <summary>Signs of what could have been: nobody offers that any more.</summary>
    public required Dictionary<string, string> Missed { get; init; }

    /// <summary>Signs of a question about how somebody is, or how something was for them.</summary>
    public required Dictionary<string, string> HowItWas { get; init; }

    /// <summary>Signs of a question about when something suits somebody.</summary>
    public required Dictionary<string, string> WhenItSuits { get; init; }

    public static PartnerRules Load(string contentFolder)
    {
        var rules = PartnerFile.Read<PartnerRules>(contentFolder, "rules")!;
        return rules with { Acts = [.. rules.Acts.Select(act => act with { Signs = act.Signs.ToDictionary(static one => one.Key, rules.Fill) })] };
    }

    public Act Get(string act) => Acts.First(one => one.ID == act);

    /// <param name="plain">See <see cref="SaidWords.Plain"/>.</param>
    public bool SaysYesOrNo(string plain, string language) => Regex.IsMatch(plain, $@"\b({YesOrNo[language]})\b");

    /// <summary>"Why?" and "And?" are about whatever was just said.</summary>
    public bool WantsMore(string question, string language) =>
        Regex.IsMatch(SaidWords.MakeBare(SaidWords.LeaveOutLead(question.Trim(), language)), $@"^(({More[language]})\b|$)");

    public bool IsAbout(Line line, string question, string language) =>
        line.IsAbout(question, language)
        || (line.TellsHowItWas && Regex.IsMatch(question, $@"\b({HowItWas[language]})"))
        || (line.TellsWhenItSuits && Regex.IsMatch(question, $@"\b({WhenItSuits[language]})"));

    /// <summary>"Could you tell me how it was?" is the same question as "How it was?"</summary>
    public string LeaveOutAsking(string question, string language) => Regex.Replace(question, $@"^.*?\b({Asking[language]})\b", "");

    /// <summary>Signs may hold "{when}" and "{asking}".</summary>
    private string Fill(KeyValuePair<string, string> signs) => signs.Value.Replace("{when}", When[signs.Key]).Replace("{asking}", $"({Asking[signs.Key]})");
}

/// <summary>Something that a learner does with words, such as to apologise.</summary>
internal sealed record Act
{
    public required string ID { get; init; }

    /// <summary>How much easier the other becomes.</summary>
    public int Ease { get; init; }

    /// <summary>It spoils whatever else was said.</summary>
    public bool Harm { get; init; }

    /// <summary>What it gives the other.</summary>
    public string[] Needs { get; init; } = [];

    /// <summary>The one talk in which it happens.</summary>
    public string? Only { get; init; }

    /// <summary>A regular expression for each language.</summary>
    public Dictionary<string, string> Signs { get; init; } = [];
}

internal static class PartnerFile
{
    private static readonly JsonSerializerOptions _json = new(JsonSerializerDefaults.Web);

    /// <returns>Null if there is no such file.</returns>
    public static T? Read<T>(string contentFolder, string name, string kind = "partners") where T : class
    {
        string folder = Path.Combine(contentFolder, kind);
        // Names come from clients: only those of files in the folder count.
        string? path = Directory.Exists(folder)
            ? Directory.EnumerateFiles(folder, "*.json").FirstOrDefault(file => Path.GetFileNameWithoutExtension(file) == name)
            : null;
        return path is null ? null : JsonSerializer.Deserialize<T>(File.ReadAllText(path), _json);
    }
}
