using System.Text.Json.Nodes;

namespace Mirevo.LocalServices.Roleplay;

/// <summary>
/// Answers by rules, for learners without a language model: first to what the learner did, then with a next step. It softens
/// and hardens with how it is treated, never repeats a line, and ends when things are settled or time is up.
/// </summary>
internal sealed class ScriptedPartner(PartnerRules rules, Dictionary<string, WrittenTip> tips, PartnerCase talk, string customisation, string language) : IPartner
{
    private const int MostTurns = 12;

    /// <summary>The ease from which on it is friendly.</summary>
    private const int Soft = 2;
    private const int LeastEase = -4;
    private const int MostEase = 6;
    private const string Next = "next";
    private const string Heard = "heard";
    private const string Farewell = "farewell";

    /// <summary>The learner is about to say something.</summary>
    private const string Announcement = "announcement";

    private const string Silence = "silence";

    private const string Question = "question";

    /// <summary>A question of which the script knows nothing.</summary>
    private const string Unknown = "unknown";

    /// <summary>Whatever no rule knows.</summary>
    private const string Statement = "statement";

    /// <summary>A statement that has nothing to do with what was said before it.</summary>
    private const string Unclear = "unclear";

    private readonly Listener _listener = new(rules, talk.TooBig, customisation, language);
    private readonly string _topics = talk.TellAll(language);
    private readonly HashSet<string> _said = [];
    private readonly HashSet<string> _met = [];

    /// <summary>Half told, and not asked about yet.</summary>
    private readonly List<Line> _hooks = [];

    private readonly TalkMoments _moments = new(talk.Feedback, language);
    private string _speaker = talk.Cast[0];
    private string _lastWords = "";

    /// <summary>All that was said in the turn before.</summary>
    private string _lastTurn = "";

    /// <summary>Whom the learner spoke to by name in this turn.</summary>
    private string? _named;
    private string? _promised;
    private bool _hasSaidPromiseBack;
    private bool _hasToldSecret;
    private bool _hasAskedAgain;

    /// <summary>The last line asked for a reason.</summary>
    private bool _hasAskedWhy;
    private int _ease;
    private int _turn;
    private string? _result;

    private string Ending => _result ?? (_ease >= 1 ? TalkMoments.Open : TalkMoments.Cold);

    private string? OpenNeed => talk.Needs.FirstOrDefault(need => !_met.Contains(need));

    private IEnumerable<Line> AllHooks => talk.Hooks.Values.SelectMany(static lines => lines);

    public Task<Turn> Begin(LearnerWords? message, CancellationToken end) =>
        message is null ? Task.FromResult(Speak([.. Take(talk.Begin), .. Ask()])) : Answer(message, end);

    public Task<Turn> Answer(LearnerWords message, CancellationToken end)
    {
        _turn++;
        var said = new SaidWords(message.Text, message.Quotable);
        var heard = _listener.Hear(said, talk.Needs.Contains("news") && !_met.Contains("news"), _topics, mayExplain: _hasAskedWhy);
        _hasAskedWhy = false;
        _promised = heard.Promised ?? (heard.Has("promise") ? null : _promised);
        TurnTo(said, heard);
        string? quote = said.Quote(heard.First.End, language);
        _moments.Keep(said, heard);
        Feel(heard);
        return Task.FromResult(Speak([.. Reply(said, heard, quote)]));
    }

    /// <summary>What the other side waits for first, and their last words.</summary>
    public Task<Tip[]> Help(JsonObject? meta, CancellationToken end)
    {
        string need = (OpenNeed ?? Next).Split('-')[0];
        string[] chosen = need == Heard ? [Heard] : [need, "words"];
        return Task.FromResult<Tip[]>([.. chosen.Select(tip => tips[tip].With(_lastWords, language))]);
    }

    public Task<TalkFeedback?> TellHowItWent(CancellationToken end) => Task.FromResult<TalkFeedback?>(_moments.Tell(Ending, OpenNeed));

    /// <summary>Whoever is named answers; whoever hears that the other one is right does, too.</summary>
    private void TurnTo(SaidWords said, Heard heard)
    {
        _named = talk.Cast
            .Where(person => said.Plain.Contains(SaidWords.MakePlain(person), StringComparison.Ordinal))
            .MaxBy(person => said.Plain.LastIndexOf(SaidWords.MakePlain(person), StringComparison.Ordinal));
        _speaker = _named ?? _speaker;
        if (heard.First.Act.ID == "side" && _named is not null)
            _speaker = talk.Cast.First(person => person != _named);
    }

    private void Feel(Heard heard)
    {
        foreach (var (act, _) in heard.Acts)
            _ease = Math.Clamp(_ease + act.Ease, LeastEase, MostEase);
        if (heard.First.Act.Harm)
            return;
        foreach (string need in heard.Acts.SelectMany(static one => one.Act.Needs))
            Meet(need);
    }

    private void Meet(string need)
    {
        if (need == Heard && talk.IsTwo)
            _met.Add($"{Heard}-{_named ?? _hooks.LastOrDefault()?.Speaker ?? _speaker}");
        else if (need != "next?")
            _met.Add(need);
        else if (OpenNeed == Next) // An offer counts once the rest is settled.
            _met.Add(Next);
    }

    private IEnumerable<Spoken> Reply(SaidWords said, Heard heard, string? quote)
    {
        bool isHarmed = heard.First.Act.Harm;
        bool isAsked = heard.Has(Question) || heard.Has("wish");
        bool isSatisfied = !isHarmed && OpenNeed is null;
        bool isLast = _turn >= MostTurns || heard.Has(Farewell);
        string act = heard.First.Act.ID == Statement && !TakesUp(said) ? Unclear : heard.First.Act.ID;
        bool isAnswer = act != Unclear && (act != Silence || rules.SaysYesOrNo(said.Plain, language));
        bool settles = isSatisfied && (isLast || (_hasToldSecret && !isAsked && isAnswer)); // A question is answered first.
        var answer = heard.Has(Question) && !isLast ? AnswerQuestion(said.Question) : [];
        if (act == Question && answer.Count == 0 && !isLast)
            act = Unknown;
        var reaction = act == Farewell ? [] : React(act, quote, settles, mustGoOn: isAsked || isSatisfied || isLast);
        if (settles)
        {
            _result = TalkMoments.Settled;
            // A time that was just said back is not said again.
            return [.. reaction, .. Take(_hasSaidPromiseBack ? talk.Settled.Reverse() : talk.Settled)];
        }
        if (isLast)
        {
            _result = Ending;
            return [.. reaction, .. Take(_ease >= 1 ? talk.Open : talk.Cold)];
        }
        if (act == Announcement)
            return reaction;
        if (heard.Has("wish"))
            return [.. reaction, .. OrElse(Take(talk.Wish, speaker: _speaker), Ask)];
        if (answer.Count > 0)
            return [.. reaction, .. answer];
        if (isSatisfied && _hasToldSecret)
            return OrElse([.. reaction, .. AskAgain()], Ask);
        if (isSatisfied)
        {
            _hasToldSecret = true;
            return [.. reaction, .. talk.Secret.Select(line => Say(line, line.Texts[language]))];
        }
        // A reply that asks stands alone.
        return reaction.Count > 0 && reaction[^1].Text.EndsWith('?') ? reaction : [.. reaction, .. Ask()];
    }

    private List<Spoken> React(string act, string? quote, bool settles, bool mustGoOn)
    {
        string tone = _ease >= Soft ? "soft" : "hard";
        string kind = act == "wish" ? Question : act == "reason" || (settles && act == "vague") ? Statement : act;
        string first = _speaker;
        if (act == Unclear)
            return _lastTurn.Length > 0 ? Find(Unclear) : []; // Nobody has asked anything yet.
        if (act == Unknown)
            return Take(talk.Unknown, speaker: first);
        if (kind == Question)
            return Find(kind); // What else they say would take it for a statement.
        return OrElse(Find(kind), () => Find(Statement));

        List<Spoken> Find(string reaction) => Take(talk.Reactions[reaction][tone], quote, first, mustGoOn);
    }

    /// <summary>The learner speaks of what was just said to them.</summary>
    private bool TakesUp(SaidWords said) => SaidWords.StemsOf(_lastTurn).Overlaps(SaidWords.StemsOf(said.Text));

    /// <summary>The last question, if there was one. It is the only line that is said twice.</summary>
    private IEnumerable<Spoken> AskAgain()
    {
        bool isFirst = !_hasAskedAgain;
        _hasAskedAgain = true;
        return talk.Secret.Where(line => isFirst && line.Texts[language].EndsWith('?')).Select(line => Say(line, line.Texts[language]));
    }

    /// <summary>Something half told to ask about, then a question for what is still missing.</summary>
    private List<Spoken> Ask()
    {
        string? need = OpenNeed;
        if (need?.StartsWith(Heard, StringComparison.Ordinal) == true && TellHalf() is { Count: > 0 } half)
            return half;
        var needs = talk.Asks.Keys.Where(other => other != need && !_met.Contains(other));
        foreach (string wanted in needs.Prepend(need ?? ""))
        {
            if (Take(talk.Asks.GetValueOrDefault(wanted) ?? []) is { Count: > 0 } question)
                return question;
        }
        return OrElse(TellHalf(), () => OrElse(Take(talk.Story), () => OrElse(Take(talk.Wish), () => Take(AllHooks))));
    }

    /// <summary>With two people, the other one's turn has come.</summary>
    private List<Spoken> TellHalf()
    {
        var hook = talk.Hooks.Where(one => !_met.Contains(one.Key))
            .SelectMany(static one => one.Value)
            .Where(line => !_said.Contains(line.ID))
            .OrderBy(line => line.Speaker == _speaker)
            .FirstOrDefault();
        if (hook is null)
            return [];
        _hooks.Add(hook);
        return Take([hook]);
    }

    /// <summary>With something that is about the same. "Why?" is about what was just half told.</summary>
    /// <returns>Nothing if the script knows nothing of it.</returns>
    private List<Spoken> AnswerQuestion(string question)
    {
        var stems = SaidWords.StemsOf(question);
        var names = SmallWords.NamesIn(question, language);
        // Whoever tries again may know more already.
        var known = AllHooks.Where(line => !_said.Contains(line.ID) && line.Speaker == (_named ?? line.Speaker))
            .OrderByDescending(IsAbout).FirstOrDefault(Fits);
        if (known is not null)
            return [.. Take([known]), Say(known, known.Answer![language])];
        var told = _hooks.Where(line => line.Speaker == _speaker || _named is null).ToList();
        var hook = told.Where(Fits).OrderBy(IsAbout).ThenBy(CountShared).ThenBy(told.IndexOf).LastOrDefault();
        var story = talk.Story.Where(line => line.Speaker == (_named ?? line.Speaker)).ToList();
        if (hook is null && Take(story.Where(IsAbout), speaker: _speaker) is { Count: > 0 } answer)
            return answer;
        bool goesOn = names.Count == 0 && SmallWords.AsksOn(question, language);
        hook ??= told.FindLast(line => goesOn
            ? _lastTurn.Contains(line.Texts[language], StringComparison.Ordinal)
            : names.Count > 0 && names.IsSubsetOf(SmallWords.NamesIn(line.Texts[language], language)));
        if (hook is null)
            return goesOn ? Take(story.Where(static line => line.About is null)) : [];
        _hooks.Remove(hook);
        _speaker = hook.Speaker;
        return [Say(hook, hook.Answer![language])];

        bool Fits(Line line) => IsAbout(line) || CountShared(line) > 0;

        bool IsAbout(Line line) => line.IsAbout(question, language);

        int CountShared(Line line) => SaidWords.StemsOf(line.Texts[language]).Count(stems.Contains);
    }

    /// <summary>The first line that was not said yet, or nothing.</summary>
    /// <param name="quote">What the learner said, for lines that take it up.</param>
    /// <param name="speaker">Has the word, if there is something for them.</param>
    /// <param name="mustGoOn">Something follows, so it may not be a question.</param>
    private List<Spoken> Take(IEnumerable<Line> lines, string? quote = null, string? speaker = null, bool mustGoOn = false)
    {
        var fitting = lines
            .Where(line => !_said.Contains(line.ID) && !(mustGoOn && line.Texts[language].EndsWith('?')) && Fill(line, quote) is not null)
            .ToList();
        if ((fitting.Find(line => line.Speaker == speaker) ?? fitting.FirstOrDefault()) is not { } found)
            return [];
        _said.Add(found.ID);
        _speaker = found.Speaker;
        _hasSaidPromiseBack |= found.Texts[language].Contains("{when}", StringComparison.Ordinal);
        return [Say(found, Fill(found, quote)!)];
    }

    private static List<Spoken> OrElse(List<Spoken> lines, Func<List<Spoken>> others) => lines.Count > 0 ? lines : others();

    /// <returns>Null if the learner said nothing that would fit in.</returns>
    private string? Fill(Line line, string? quote)
    {
        string text = line.Texts[language];
        bool lacksWords = (quote is null && text.Contains("{words}", StringComparison.Ordinal))
            || (_promised is null && text.Contains("{when}", StringComparison.Ordinal));
        return lacksWords ? null : text.Replace("{words}", quote).Replace("{when}", _promised);
    }

    private Spoken Say(Line line, string text)
    {
        _hasAskedWhy = line.AsksWhy;
        return new(line.Speaker, text, rules.Tones[line.Mood]);
    }

    private Turn Speak(IReadOnlyList<Spoken> lines)
    {
        _lastWords = lines.LastOrDefault()?.Text ?? _lastWords;
        _lastTurn = string.Join(' ', lines.Select(static line => line.Text));
        return new Turn(lines, _result is not null);
    }
}
