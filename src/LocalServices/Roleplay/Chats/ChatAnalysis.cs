using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Mirevo.LocalServices.Roleplay.Chats;

/// <summary>Judges by rules how the learner did in a chat, with their own sentences.</summary>
internal static partial class ChatAnalysis
{
    private const int FewestTurns = 3;
    private const int MostWordsToQuote = 14;

    /// <summary>The act of whoever says nothing, or nearly so.</summary>
    private const string Quiet = "quiet";

    private const string Feel = "feel";
    private const string Back = "back";
    private const string Open = "open";

    /// <summary>Whoever also did harm did not do it as well as one can.</summary>
    private const int BestWithSlip = 50;

    /// <param name="turns">What the learner said.</param>
    /// <returns>A text for each side, and a score for it; null if too little was said.</returns>
    public static JsonObject? Write(ChatScript script, IReadOnlyList<string> turns, string language)
    {
        if (turns.Count < FewestTurns || turns.All(string.IsNullOrWhiteSpace))
            return null;
        turns = [.. turns.DistinctBy(SaidWords.MakeBare)]; // Whoever says the same three times has said it once.
        string[] echoes = [script.Echo[language], .. script.Story.Select(static piece => piece.Echo).OfType<Dictionary<string, string>>().Select(echo => echo[language])];
        var moments = turns.SelectMany(text => FindActs(text).Select(act => (Act: act, Text: text))).ToList();
        string? weak = moments.Where(static moment => moment.Act.Harm).Select(Shorten).FirstOrDefault(static sentence => sentence is not null);
        var answer = new JsonObject();
        foreach (var (side, verdict) in script.Analysis)
        {
            var shown = moments.FindAll(moment => verdict.Counts.Contains(moment.Act.ID));
            if (shown.TrueForAll(static moment => moment.Act.ID == Quiet))
                shown.Clear(); // A "hm" says something only beside a sentence.
            string? best = shown.Select(Shorten).MaxBy(static sentence => sentence?.Length ?? 0);
            var result = verdict.Results.Last(one => one.From <= shown.Count && (one.Weak ?? weak is not null) == weak is not null);
            string text = result.Text[language];
            if (best is null)
                text = Capitalise(QuotedBeginning().Replace(text, ""));
            int score = result.Score;
            if (weak is not null && shown.Count > 0 && verdict.Slip is { } slip)
                (text, score) = ($"{text} {slip[language]}", Math.Min(score, BestWithSlip));
            answer[side] = text.Replace("{best}", best).Replace("{weak}", weak);
            answer[$"{side}Score"] = $"{score}";
        }
        return answer;

        // "Six years. That is hard. And then?" does three things, "Six years is a long time" two.
        IEnumerable<ChatAct> FindActs(string text)
        {
            var act = script.FindAct(text, echoes, language);
            yield return act;
            if (act.Harm)
                yield break;
            string[] all = [.. Sentences().Matches(text).Select(static one => one.Value)
                .Select(one => script.FindAct(one, echoes, language).ID is var id && id == Feel && ChatScript.TakesUp(one, echoes) ? Back : id)];
            foreach (var other in script.Acts.Where(other => other.ID is Back or Open && other != act && all.Contains(other.ID)))
                yield return other;
        }

        // The sentence in which it was found, if it can be quoted.
        string? Shorten((ChatAct Act, string Text) moment)
        {
            string sentence = Sentences().Matches(moment.Text).Select(static match => match.Value.Trim())
                .FirstOrDefault(one => one.Length > 0 && script.FindAct(one, echoes, language).ID == moment.Act.ID, moment.Text).Trim(' ', '.');
            return SaidWords.CountWords(sentence) is >= 2 and <= MostWordsToQuote ? sentence : null;
        }
    }

    private static string Capitalise(string text) => text.Length == 0 ? "" : char.ToUpperInvariant(text[0]) + text[1..];

    [GeneratedRegex("[^.!?]+[.!?]*")]
    private static partial Regex Sentences();

    [GeneratedRegex(@"^[“«„] ?\{best\} ?[”»“](, | ?: )")]
    private static partial Regex QuotedBeginning();
}
