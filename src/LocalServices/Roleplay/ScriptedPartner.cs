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
    private const string News = "news";
    private const string Next = "next";
    private const string Heard = "heard";
    private const string Farewell = "farewell";

    /// <summary>The learner is about to say something.</summary>
    private const string Announcement = "announcement";

    private const string Silence = "silence";
    private const string Wish = "wish";
    private const string Question = "question";
    private const string Offer = "offer";
    private const string Vague = "vague";

    /// <summary>"Is that all right?"</summary>
    private const string Check = "check";

    /// <summary>A question of which the script knows nothing.</summary>
    private const string Unknown = "unknown";

    /// <summary>Whatever no rule knows.</summary>
    private const string Statement = "statement";

    /// <summary>The same without any sense.</summary>
    private const string Unclear = "unclear";

    private readonly Listener _listener = new(rules, talk.TooBig, customisation, language);
    private readonly UnsaidLines _lines = new(rules, talk, language);
    private readonly TalkMoments _moments = new(talk.Feedback, language);
    private readonly string _topics = talk.TellAll(language);
    private readonly HashSet<string> _met = [];
    private string _lastWords = "";

    /// <summary>All that was said in the turn before.</summary>
    private string _lastTurn = "";
    private bool _hasToldSecret;
    private bool _hasAskedAgain;
    private int _ease;
    private int _turn;
    private string? _result;

    private string Ending => _result ?? (_ease >= 1 ? TalkMoments.Open : TalkMoments.Cold);

    private string? OpenNeed => talk.Needs.FirstOrDefault(need => !_met.Contains(need));

    public Task<Turn> Begin(LearnerWords? message, CancellationToken end) =>
        message is null ? Task.FromResult(Speak([_lines.Take(talk.Begin), Ask()])) : Answer(message, end);

    public Task<Turn> Answer(LearnerWords message, CancellationToken end)
    {
        _turn++;
        var said = new SaidWords(message.Text, message.Quotable);
        var heard = _listener.Hear(said, new Expected
        {
            News = OpenNeed == News,
            Reason = _hasToldSecret || talk.Asks.Values.Any(asks => asks.Any(ask => ask.AsksWhy && WasLast(ask))),
            Step = talk.Asks[Next].Any(WasLast),
            Topics = _topics,
        });
        _lines.Promised = heard.Promised ?? (heard.Has("promise") ? null : _lines.Promised);
        TurnTo(said, heard);
        string? quote = said.Quote(heard.First.End, language) is { } words ? words + SaidWords.MarkBehind(words, said.Text, language) : null;
        _moments.Keep(said, heard);
        Feel(heard);
        return Task.FromResult(Speak(Reply(said, heard, quote)));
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
        string? named = talk.Cast
            .Where(person => said.Plain.Contains(SaidWords.MakePlain(person), StringComparison.Ordinal))
            .MaxBy(person => said.Plain.LastIndexOf(SaidWords.MakePlain(person), StringComparison.Ordinal));
        _lines.Named = named;
        _lines.Speaker = named ?? _lines.Speaker;
        if (heard.First.Act.ID == "side" && named is not null)
            _lines.Speaker = talk.Cast.First(person => person != named);
    }

    private void Feel(Heard heard)
    {
        foreach (var (act, _) in heard.Acts)
            _ease = Math.Clamp(_ease + act.Ease, LeastEase, MostEase);
        if (heard.First.Act.Harm)
            return;
        foreach (string need in heard.Acts.SelectMany(static one => one.Act.Needs))
            Meet(need, heard.HasTime);
    }

    private void Meet(string need, bool hasTime)
    {
        if (need == Heard && talk.IsTwo)
            _met.Add($"{Heard}-{_lines.Named ?? _lines.Teller ?? _lines.Speaker}");
        else if (need != "next?")
            _met.Add(need);
        else if (hasTime || OpenNeed == Next) // An offer without a time counts once the rest is settled.
            _met.Add(Next);
    }

    /// <summary>To what the learner did, to what they asked, and then something new.</summary>
    private IEnumerable<Spoken?> Reply(SaidWords said, Heard heard, string? quote)
    {
        bool isLast = _turn >= MostTurns || heard.Has(Farewell);
        bool isSatisfied = !heard.First.Act.Harm && OpenNeed is null;
        bool isAsked = heard.Has(Question) || heard.Has(Wish) || heard.Has(Check);
        var answer = AnswerQuestion(said, heard);
        string act = Understand(said, heard.First.Act.ID, isAnswered: answer.Count > 0);
        bool isAnswer = !said.OnlyAsks && act is not (Silence or Unclear);
        bool settles = isSatisfied && (isLast || (_hasToldSecret && isAnswer && !isAsked)); // A question is answered first.
        var reaction = React(settles && act == Vague ? Statement : act, said.Plain, quote, mustGoOn: isAsked || isSatisfied || isLast);
        if (settles || isLast)
            _result = settles ? TalkMoments.Settled : Ending;
        if (settles) // A time that was just said back is not said again.
            return [reaction, .. answer, _lines.Take(_lines.HasSaidPromiseBack ? talk.Settled.Reverse() : talk.Settled)];
        if (isLast)
            return [reaction, .. answer, _lines.Take(_ease >= 1 ? talk.Open : talk.Cold)];
        if (act == Announcement || answer.Count > 0 || reaction?.Text.EndsWith('?') == true) // A reply that asks stands alone.
            return [reaction, .. answer];
        return isSatisfied ? [reaction, .. TellSecret(isAnswer)] : [reaction, Ask()];
    }

    /// <returns>Nothing if they asked nothing, or something that nobody here knows.</returns>
    private List<Spoken> AnswerQuestion(SaidWords said, Heard heard)
    {
        if (heard.Has(Wish) && _lines.Reply(talk.Wish) is { } wish)
            return [wish];
        return heard.Has(Question) || heard.Has(Offer) ? _lines.Answer(said.Questions, _lastTurn) : [];
    }

    /// <summary>What the reaction is about.</summary>
    private string Understand(SaidWords said, string act, bool isAnswered) => act switch
    {
        Question or Wish => isAnswered ? Question : Unknown,
        Statement when !said.MakesSense(_topics, language) => Unclear,
        Silence when rules.SaysYesOrNo(said.Plain, language) => Statement,
        "reason" => Statement,
        _ => act,
    };

    private Spoken? React(string act, string said, string? quote, bool mustGoOn)
    {
        if (act == Farewell || (act is Statement or Unclear && _lastTurn.Length == 0)) // Nobody has asked anything yet.
            return null;
        if (act == Unknown)
            return _lines.Reply(talk.Unknown.Where(line => line.About is null || line.IsAbout(said, language)));
        bool isSoft = act == Check ? OpenNeed is null : _ease >= Soft; // "Yes", or "Not yet".
        // What they say to a statement does not fit a question.
        return Find(act) ?? (act is Question or Check or Unclear ? null : Find(Statement));

        Spoken? Find(string kind) => _lines.Reply(talk.Reactions[kind][isSoft ? "soft" : "hard"], quote, mustGoOn);
    }

    /// <summary>The last question, if there is one, is the only line that is said twice: to whoever did not answer it.</summary>
    private IEnumerable<Spoken> TellSecret(bool isAnswered)
    {
        bool isAgain = _hasToldSecret;
        if (isAgain && (isAnswered || _hasAskedAgain))
            return [];
        (_hasToldSecret, _hasAskedAgain) = (true, isAgain);
        return talk.Secret.Where(line => !isAgain || line.Asks(language)).Select(_lines.Say);
    }

    /// <summary>Something half told to ask about, then questions for what is still missing, by turns. News come first.</summary>
    private Spoken? Ask()
    {
        var asks = talk.Asks.Where(ask => !_met.Contains(ask.Key))
            .SelectMany(static ask => ask.Value.Select((line, i) => (Line: line, Round: ask.Key == News ? 0 : i + 1)))
            .OrderBy(static ask => ask.Round).Select(static ask => ask.Line);
        bool wantsToTell = OpenNeed?.StartsWith(Heard, StringComparison.Ordinal) == true;
        return (wantsToTell ? _lines.TellHalf(_met) : null)
            ?? _lines.Take(asks)
            ?? _lines.TellHalf(_met)
            ?? _lines.Take(talk.Story.Where(static line => line.About is null))
            ?? _lines.Take([.. talk.Wish, .. talk.AllHooks]);
    }

    private bool WasLast(Line line) => line.Texts[language] == _lastWords;

    private Turn Speak(IEnumerable<Spoken?> said)
    {
        List<Spoken> lines = [.. said.OfType<Spoken>()];
        if (lines.Count == 0 && Ask() is { } more)
            lines.Add(more);
        _lastWords = lines.LastOrDefault()?.Text ?? _lastWords;
        _lastTurn = string.Join(' ', lines.Select(static line => line.Text));
        return new Turn(lines, _result is not null);
    }
}
