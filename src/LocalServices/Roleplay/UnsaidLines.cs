namespace Mirevo.LocalServices.Roleplay;

/// <summary>What the people of a talk still have to say. Each line is said once.</summary>
internal sealed class UnsaidLines(PartnerRules rules, PartnerCase talk, string language)
{
    private readonly HashSet<string> _said = [];
    private readonly HashSet<string> _castNames = SmallWords.NamesIn(string.Join(' ', talk.Cast), language);

    /// <summary>Half told, and not asked about yet.</summary>
    private readonly List<Line> _halfTold = [];

    /// <summary>Who has the word.</summary>
    public string Speaker { get; set; } = talk.Cast[0];

    /// <summary>Whom the learner spoke to by name: nobody else answers.</summary>
    public string? Named { get; set; }

    /// <summary>The time that the learner promised.</summary>
    public string? Promised { get; set; }

    public bool HasSaidPromiseBack { get; private set; }

    /// <summary>Who waits to be asked more.</summary>
    public string? Teller => _halfTold.LastOrDefault()?.Speaker;

    /// <summary>The first line that was not said yet and fits.</summary>
    /// <param name="quote">What the learner said, with its mark, for lines that take it up.</param>
    /// <param name="mustGoOn">Something follows, so it may not be a question.</param>
    public Spoken? Take(IEnumerable<Line> lines, string? quote = null, bool mustGoOn = false)
    {
        var found = lines.FirstOrDefault(line => !_said.Contains(line.ID) && !(mustGoOn && line.Asks(language)) && Fill(line, quote) is not null);
        if (found is null)
            return null;
        _said.Add(found.ID);
        Speaker = found.Speaker;
        HasSaidPromiseBack |= found.Texts[language].Contains("{when}", StringComparison.Ordinal);
        return Say(found, Fill(found, quote)!);
    }

    /// <summary>The same, by whoever has the word if there is something for them.</summary>
    public Spoken? Reply(IEnumerable<Line> lines, string? quote = null, bool mustGoOn = false) =>
        Take(lines.OrderByDescending(line => line.Speaker == Speaker), quote, mustGoOn);

    /// <summary>Something to ask about. With two people, the other one's turn has come.</summary>
    /// <param name="met">The needs of whoever has told enough.</param>
    public Spoken? TellHalf(IReadOnlySet<string> met)
    {
        var half = talk.Hooks.Where(one => !met.Contains(one.Key))
            .SelectMany(static one => one.Value)
            .Where(line => !_said.Contains(line.ID))
            .OrderBy(line => line.Speaker == Speaker)
            .FirstOrDefault();
        if (half is null)
            return null;
        _halfTold.Add(half);
        return Take([half]);
    }

    /// <summary>Whatever the script knows about what was asked last.</summary>
    /// <param name="lastTurn">All that was said before: most questions are about that.</param>
    /// <returns>Nothing if it knows nothing of it.</returns>
    public List<Spoken> Answer(IReadOnlyList<string> questions, string lastTurn)
    {
        string[] direct = [.. questions.Select(question => rules.LeaveOutAsking(question, language))];
        bool wantsMore = direct.Any(question => rules.WantsMore(question, language));
        return direct.Reverse().Select(question => Answer(question, wantsMore, lastTurn)).FirstOrDefault(static answer => answer.Count > 0, []);
    }

    private List<Spoken> Answer(string question, bool wantsMore, string lastTurn)
    {
        var hooks = talk.AllHooks.Where(line => MayTell(line) && (_halfTold.Contains(line) || !_said.Contains(line.ID))).ToList();
        if (hooks.Find(line => line.IsAbout(question, language)) is { } known)
            return TellAll(known);
        if (Reply(talk.Story.Where(line => MayTell(line) && rules.IsAbout(line, question, language))) is { } story)
            return [story];
        var names = SmallWords.NamesIn(question, language);
        names.ExceptWith(_castNames);
        // "Why are his glasses there?" is about the glasses that were half told, and "Who made his glasses?" is not.
        int fewest = wantsMore ? names.Count : names.Count + 1;
        var hook = names.Count == 0
            ? hooks.Find(line => wantsMore && lastTurn.Contains(line.Texts[language], StringComparison.Ordinal))
            : hooks.OrderByDescending(_halfTold.IndexOf).FirstOrDefault(line => 2 * CountNamesOf(line) >= fewest);
        return hook is null ? [] : TellAll(hook);

        int CountNamesOf(Line line) => names.Count(SmallWords.NamesIn(line.Texts[language], language).Contains);
    }

    public Spoken Say(Line line) => Say(line, line.Texts[language]);

    private Spoken Say(Line line, string text) => new(line.Speaker, text, rules.Tones[line.Mood]);

    /// <summary>Also the half that was not told yet: whoever tries again may know more already.</summary>
    private List<Spoken> TellAll(Line hook)
    {
        var half = Take([hook]);
        _halfTold.Remove(hook);
        Speaker = hook.Speaker;
        var rest = Say(hook, hook.Answer![language]);
        return half is null ? [rest] : [half, rest];
    }

    private bool MayTell(Line line) => line.Speaker == (Named ?? line.Speaker);

    /// <returns>Null if the learner said nothing that would fit in.</returns>
    private string? Fill(Line line, string? quote)
    {
        string text = line.Texts[language];
        bool lacksWords = (quote is null && text.Contains("{words}", StringComparison.Ordinal))
            || (Promised is null && text.Contains("{when}", StringComparison.Ordinal));
        return lacksWords ? null : text.Replace("{words}.", quote).Replace("{when}", Promised);
    }
}
