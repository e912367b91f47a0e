using System.Text.RegularExpressions;
using Mirevo.LocalServices.Submissions;

namespace Mirevo.LocalServices.Roleplay.Audience;

/// <summary>What a listener would write down of a speech, by the names that questions have for it.</summary>
internal static partial class SpeechNotes
{
    private const int FewestLetters = 5;

    /// <summary>Greetings, thanks and the like, without accents.</summary>
    private static readonly Dictionary<string, string> _polite = new()
    {
        ["en"] = "hello|hi|good (morning|afternoon|evening)|welcome|thank|thanks|glad|my name is",
        ["fr"] = "bonjour|bonsoir|bienvenue|merci|salut|je m'appelle",
        ["de"] = "hallo|guten (morgen|tag|abend)|willkommen|danke|vielen dank|ich heisse|mein name ist|schon, dass",
    };

    private static readonly Dictionary<string, string> _numbers = new()
    {
        ["en"] = "two|three|four|five|six|seven|eight|nine|ten|eleven|twelve|twenty|thirty|forty|fifty|hundred|thousand",
        ["fr"] = "deux|trois|quatre|cinq|six|sept|huit|neuf|dix|onze|douze|vingt|trente|quarante|cinquante|cent|mille",
        ["de"] = "zwei|drei|vier|fünf|sechs|sieben|acht|neun|zehn|elf|zwölf|zwanzig|dreißig|vierzig|fünfzig|hundert|tausend",
    };

    /// <summary>What was not said is left out.</summary>
    public static Dictionary<string, string> Take(string speech, FeedbackTexts texts, string language)
    {
        var notes = new Dictionary<string, string>();
        if (!SmallWords.AreSentences(speech, language))
            return notes; // Nobody asks what "banana, banana" would cost.
        var pieces = new Wording(speech, texts).Whole
            .Where(piece => !texts.Fillers.IsMatch(piece) && !texts.Signs("unsaid").IsMatch(piece) && !IsPolite(piece, language))
            .ToList();
        if (pieces.Count == 0)
            return notes;
        notes["quote"] = pieces[pieces.Count / 2];
        if (pieces.Count > 1)
            notes["last"] = pieces[^1];
        if (pieces.Count > 2)
            notes["first"] = pieces[0];
        Add("word", FindWord(speech, texts));
        Add("number", FindFigure(speech, language));
        return notes;

        void Add(string name, string? found)
        {
            if (found is not null)
                notes[name] = found;
        }
    }

    private static bool IsPolite(string piece, string language) => Regex.IsMatch(SaidWords.MakePlain(piece), $@"\b({_polite[language]})\b");

    /// <summary>A number of something: "nine chairs", and not "by nine there were".</summary>
    private static string? FindFigure(string speech, string language) =>
        Regex.Matches(speech, $@"(?<![\w.,])(?:\d[\d.,]*|{_numbers[language]}) (\p{{L}}{{3,}})", RegexOptions.IgnoreCase)
            .FirstOrDefault(figure => SmallWords.NamesIn(figure.Groups[1].Value, language).Count > 0)?.Value;

    /// <summary>The one that came back most often and says something, in the form in which it was mostly said.</summary>
    private static string? FindWord(string speech, FeedbackTexts texts) => Words().Matches(speech).Select(static word => word.Value)
        .Where(word => word.Length >= FewestLetters && SaidWords.StemsOf(word).Count > 0 && !texts.Fillers.IsMatch(word))
        .GroupBy(static word => SaidWords.StemsOf(word).First())
        .Where(static forms => forms.Count() > 1)
        .MaxBy(static forms => forms.Count())?
        .GroupBy(static form => form).MaxBy(static form => form.Count())!.Key;

    [GeneratedRegex(@"\p{L}+")]
    private static partial Regex Words();
}
