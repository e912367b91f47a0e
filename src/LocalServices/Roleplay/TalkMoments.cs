namespace Mirevo.LocalServices.Roleplay;

/// <summary>Keeps the moments of a talk that count, and tells afterwards how it went.</summary>
internal sealed class TalkMoments(WrittenFeedback written, string language)
{
    /// <summary>How a talk can end.</summary>
    public const string Settled = "settled";
    public const string Open = "open";
    public const string Cold = "cold";

    private readonly List<(string Act, string Quote)> _moments = [];

    /// <summary>The learner has promised or offered something for a time.</summary>
    private bool _hasTime;

    /// <summary>The first turn was as the feedback would ask for.</summary>
    private bool? _hasBegunWell;

    public void Keep(SaidWords said, Heard heard)
    {
        _hasBegunWell ??= heard.Has(written.AgainUnless ?? "");
        _hasTime |= heard.HasTime;
        foreach (var (act, end) in heard.Acts)
        {
            if (said.QuoteTurn(end, language) is { } quote)
                _moments.Add((act.ID, quote));
        }
    }

    /// <summary>How it ended, the best moment, the one that cost most or what was missing, and one thing to change.</summary>
    /// <param name="openNeed">What the other side still waits for.</param>
    public TalkFeedback Tell(string ending, string? openNeed)
    {
        List<string> parts = [written.Result[ending == Open && _hasTime ? "begun" : ending][language]];
        // What a cold ending says and praise for a question don't go together. With a time, or once all is settled, nothing is vague any more.
        bool isExcused = _moments.Exists(static moment => moment.Act == "excuse"); // An apology is praised for standing alone.
        Add(parts, written.Good, [.. isExcused ? (string[])[] : ["apology"], "news", "promise", .. ending == Cold ? (string[])[] : ["question"]]);
        bool isWeak = Add(parts, written.Weak, ["insult", "blame", "calm", "side", "excuse", .. _hasTime || ending == Settled ? (string[])[] : ["vague"]]);
        if (!isWeak && openNeed is not null)
            parts.Add(written.Missing[openNeed][language]);
        if (_hasBegunWell != true)
            parts.Add(written.Again[language]);
        return new TalkFeedback(string.Join("\n\n", parts), ending switch { Settled => 1, Open => 0.6f, _ => 0.2f });
    }

    /// <summary>What counts as the same in feedback.</summary>
    private static string KindOf(string act) => act is "wish" or "understand" ? "question" : act;

    /// <returns>False if there was no such moment.</returns>
    private bool Add(List<string> parts, Dictionary<string, Dictionary<string, string>> texts, string[] order)
    {
        foreach (string kind in order.Where(texts.ContainsKey))
        {
            if (_moments.Find(moment => KindOf(moment.Act) == kind) is not { Act: not null } moment)
                continue;
            parts.Add(texts[kind][language].Replace("{quote}", moment.Quote.Trim(' ', '.')));
            return true;
        }
        return false;
    }
}
