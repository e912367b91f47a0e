using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Mirevo.LocalServices.Roleplay.Answers;

using Texts = Dictionary<string, string>;

/// <summary>
/// Judges an answer to an interview question by the parts that it should have, quotes the best one and asks for what is
/// missing: content/interviews/feedback.json.
/// </summary>
internal sealed partial record InterviewFeedback
{
    private const int FewestWords = 5;
    private const int FewestWordsOfStory = 15;
    private const int LongestClaim = 14;
    private const string Deed = "action";

    /// <summary>No part of an answer. Rules miss many a moment, and whoever tells of the past may have told one.</summary>
    private const string Past = "past";

    /// <summary>The parts that show a moment. The others are only told beside one.</summary>
    private static readonly string[] _moments = ["context", "situation", Deed];

    private static readonly Dictionary<string, (string I, string We)> _who = new()
    {
        ["en"] = ("i", "we"),
        ["fr"] = ("je|j", "nous|on"),
        ["de"] = ("ich", "wir"),
    };

    /// <summary>The parts of each kind of answer, in their order.</summary>
    public required Dictionary<string, string[]> Types { get; init; }

    /// <summary>Regular expressions that find a part.</summary>
    public required Dictionary<string, Texts> Signs { get; init; }

    /// <summary>Words that a new clause begins with.</summary>
    public required Texts Joints { get; init; }

    /// <summary>What was good, the best first.</summary>
    public required FoundPart[] Found { get; init; }

    public required Dictionary<string, Texts> Missing { get; init; }

    public required Texts Again { get; init; }

    /// <summary>For who speaks of others only.</summary>
    public required Texts We { get; init; }

    public required Texts Complete { get; init; }

    public required Texts Short { get; init; }

    /// <summary>For a longer answer that tells of no moment at all.</summary>
    public required Texts Nothing { get; init; }

    public static InterviewFeedback Load(string contentFolder) => PartnerFile.Read<InterviewFeedback>(contentFolder, "feedback", "interviews")!;

    /// <param name="example">Null for a question that is not ours, which is not judged.</param>
    /// <returns>Null without a verdict.</returns>
    public JsonObject? Write(JsonObject parameters, InterviewExample? example)
    {
        var answer = new SaidWords($"{parameters["candidate_answer"]}");
        int words = SaidWords.CountWords(answer.Text);
        if (example is null || words < FewestWords || ReadHints($"{parameters["hints"]}") is not { Count: > 0 } hints)
            return null;
        string language = example.Language;
        if (words < FewestWordsOfStory)
            return Reply(Short[language], example);
        string[] parts = Types.Values.First(type => hints.Keys.All(type.Contains));
        string[] found = [.. parts.Where(part => Has(answer, part, language))];
        if (!SmallWords.AreSentences(answer.Text, language) || IsAskedBack(answer, parameters) || TellsNothing())
            return Reply(Nothing[language], example);
        List<string> text = [];
        if (Found.FirstOrDefault(one => found.Contains(one.Part)) is { } best && Quote(answer, best.Part, language) is { } quote)
            text.Add(best.Text[language].Replace("{words}", quote));
        if (parts.Except(found).FirstOrDefault() is not { } missing)
            text.Add(Complete[language]);
        else
            text.AddRange([SpeaksOfOthers(answer, language) ? We[language] : Missing[missing][language], Again[language].Replace("{hint}", hints[missing])]);
        return Reply(string.Join(' ', text), example);

        bool TellsNothing() => parts.Contains(Deed) && !found.Intersect(_moments).Any() && !Has(answer, Past, language);
    }

    /// <summary>Without a score: rules find the parts of an answer, and cannot know whether these belong together.</summary>
    private static JsonObject Reply(string feedback, InterviewExample example) => new()
    {
        ["feedback_for_candidate"] = feedback,
        ["good_example"] = example.Text,
    };

    /// <summary>Nothing was said but the question itself.</summary>
    private static bool IsAskedBack(SaidWords answer, JsonObject parameters)
    {
        string question = SaidWords.MakeBare($"{parameters["interview_question"]}");
        return Sentences().Split(answer.Text).All(sentence => question.Contains(SaidWords.MakeBare(sentence), StringComparison.Ordinal));
    }

    private static Texts? ReadHints(string hints)
    {
        try
        {
            return JsonSerializer.Deserialize<Texts>(hints);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private static Match Search(string pattern, string text) => Regex.Match(text, pattern, RegexOptions.CultureInvariant, TimeSpan.FromSeconds(1));

    private static bool SpeaksOfOthers(SaidWords answer, string language) =>
        Regex.Count(answer.Plain, $@"\b({_who[language].We})\b") > Regex.Count(answer.Plain, $@"\b({_who[language].I})\b");

    private bool Has(SaidWords answer, string part, string language) => part switch
    {
        "claim" => SaidWords.CountWords(FindOpening(answer.Text, language)) <= LongestClaim,
        "result" => Search(Signs[part][language], answer.Plain[(answer.Plain.Length / 2)..]).Success,
        _ => Search(Signs[part][language], answer.Plain).Success,
    };

    /// <summary>The first sentence. Recognisers do not hear where one ends: of a spoken answer, it is the first clause.</summary>
    private string FindOpening(string answer, string language)
    {
        string[] sentences = Sentences().Split(answer.Trim(' ', '.'));
        return sentences.Length > 1 ? sentences[0] : Clauses(answer, language)[0];
    }

    private string[] Clauses(string answer, string language) =>
        Regex.Split(answer, $@"[.!?;:,…–—]+|\s+(?=(?:{Joints[language]})\b)", RegexOptions.IgnoreCase);

    /// <summary>The sentence in which the part was found, if it can be said back.</summary>
    private string? Quote(SaidWords answer, string part, string language) =>
        Search(Signs[part][language], answer.Plain) is { Success: true } match
            ? answer.QuoteSentence(match.Index + match.Length, language)?.Trim(' ', ',', '.', '!', '…')
            : null;

    [GeneratedRegex("[.!?…]+")]
    private static partial Regex Sentences();

    internal sealed record FoundPart(string Part, Texts Text);
}
