using System.Text.RegularExpressions;

namespace Mirevo.LocalServices.Roleplay.Chats;

/// <summary>Answers by rules in a chat: whoever asks, says back or stays hears more; whoever gives advice hears a polite line.</summary>
internal sealed partial class ScriptedChat(ChatScript script, string language)
{
    private const int MostWordsToQuote = 8;

    private const int FewestWordsToRemember = 3;

    private readonly HashSet<string> _said = [];
    private readonly HashSet<string> _learnerSaid = [];
    private readonly List<string> _heard = [script.Echo[language]];
    private int _turn;
    private int _harm;
    private int _dry;

    /// <param name="quotable">What of the message was heard well.</param>
    /// <returns>What is said, in which tone, and how the chat ends with it; "" if it goes on.</returns>
    public (string Text, string Tone, string Result) Answer(string message, string quotable)
    {
        _turn++;
        if (WasSaidBefore(message) && _turn < script.Turns)
            return (script.SaidBefore.Texts[language], script.Tones[script.SaidBefore.Mood], "");
        var act = script.FindAct(message, _heard, language);
        // "That must hurt. What happened?" wants more than a yes.
        if (!act.Harm && script.FindAct(new SaidWords(message).Questions[^1], _heard, language) is { ID: "open" } question)
            act = question;
        string? words = Quote(quotable);
        string result = "";
        List<(ChatLine Line, string Text)> lines;
        if (!act.Harm && script.Story.All(piece => _said.Contains(piece.ID)))
        {
            (result, lines) = ("release", []);
        }
        else
        {
            lines = React(act, message, words);
            result = act.ID == "insult" || _harm >= script.Harmful ? "cold" : _turn >= script.Turns ? "part" : "";
        }
        if (result.Length > 0)
            lines.AddRange(script.Endings[result].Select(line => (line, line.Texts[language])));
        return (string.Join(' ', lines.Select(static line => line.Text)), lines.Count > 0 ? script.Tones[lines[^1].Line.Mood] : "chat", result);
    }

    /// <summary>A word or two may come again: "And then?"</summary>
    private bool WasSaidBefore(string message) =>
        SaidWords.CountWords(message) >= FewestWordsToRemember && !_learnerSaid.Add(SaidWords.MakeBare(message));

    private List<(ChatLine, string)> React(ChatAct act, string message, string? words)
    {
        var asked = act.ID is "fact" or "closed" ? TellNext(message, onlyAsked: true) : [];
        var lines = asked.Count > 0 ? asked : Take(script.Reactions[act.ID], words);
        if (lines.Count == 0)
            lines = Take(script.Reactions["spare"], words);
        if (lines.Count == 0)
            lines = TellNext(message, onlyAsked: false);
        if (act.Harm)
            _harm++;
        else if (asked.Count == 0 && (act.ID is not ("fact" or "closed" or "plan" or "statement") || ++_dry % 2 == 0))
            lines.AddRange(TellNext(message, onlyAsked: false)); // Nobody gets stuck.
        return lines;
    }

    /// <summary>The piece of the story that was asked for, or else the next.</summary>
    private List<(ChatLine, string)> TellNext(string message, bool onlyAsked)
    {
        var open = script.Story.Where(piece => !_said.Contains(piece.ID) && (piece.After ?? []).All(before => _said.Contains($"piece-{before}"))).ToList();
        if (open.Count > 1)
            open.Remove(script.Story[^1]);
        string plain = SaidWords.MakePlain(message);
        var chosen = open.Find(piece => piece.Asked is { } signs && ChatScript.Matches($@"\b({signs[language]})", plain)) ?? (onlyAsked ? null : open.FirstOrDefault());
        return chosen is null ? [] : Take([chosen], null);
    }

    private List<(ChatLine, string)> Take(IEnumerable<ChatLine> lines, string? words)
    {
        var line = lines.FirstOrDefault(one => !_said.Contains(one.ID) && (words is not null || !one.Texts[language].Contains("{words}", StringComparison.Ordinal)));
        if (line is null)
            return [];
        _said.Add(line.ID);
        if (line.Echo is { } echo)
            _heard.Add(echo[language]);
        return [(line, line.Texts[language].Replace("{words}", words))];
    }

    /// <summary>The learner's first sentence, if it is short enough to say back.</summary>
    private string? Quote(string message)
    {
        string sentence = Regex.Replace(Ends().Split(message.Trim())[0].Trim(), $@"^((?:{script.Lead[language]})\b[ ,]*)+", "", RegexOptions.IgnoreCase).Trim();
        return SaidWords.CountWords(sentence) is >= 2 and <= MostWordsToQuote ? char.ToUpperInvariant(sentence[0]) + sentence[1..] : null;
    }

    [GeneratedRegex("[.!?;:…]")]
    private static partial Regex Ends();
}
