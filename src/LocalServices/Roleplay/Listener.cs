using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace Mirevo.LocalServices.Roleplay;

/// <summary>Finds out what the learner does with their words: asks, apologises, promises, makes excuses.</summary>
/// <param name="tooBig">A promise that nobody could keep, if there is one in this talk.</param>
internal sealed partial class Listener(PartnerRules rules, Dictionary<string, string>? tooBig, string customisation, string language)
{
    private const string Silence = "silence";
    private const string Statement = "statement";
    private const string News = "news";
    private const string Apology = "apology";
    private const string Promise = "promise";
    private const string Vague = "vague";
    private const string Offer = "offer";
    private const string Wish = "wish";
    private const string Question = "question";

    /// <summary>"Is that all right?"</summary>
    private const string Check = "check";
    private const int LongestTime = 6;

    private static readonly TimeSpan _longestSearch = TimeSpan.FromSeconds(0.5);
    private static readonly ConcurrentDictionary<string, Regex> _signs = new();

    /// <summary>Those that can happen in this talk.</summary>
    private readonly Act[] _acts = [.. rules.Acts.Where(act => act.Only is null || act.Only == customisation)];

    private Regex TimesToCome => SignOf($@"\b(?:{rules.When[language]})\b");

    /// <summary>The acts in it, with the end of the words that show each. Harmful ones stand alone.</summary>
    public Heard Hear(SaidWords said, Expected expected)
    {
        if (expected.News && Find(Get(News).Signs, said.Plain) is { } news)
            return HearNews(said.Plain, news);
        if (IsSilence(said.Plain))
            return Only(Silence);
        var time = FindTime(said.Plain, expected.Step);
        var exaggerated = tooBig is null ? null : Find(tooBig, said.Plain);
        var found = FindActs(said.Plain, canPromise: time is not null && exaggerated is null);
        if (time is { } place && exaggerated is null)
            found.TryAdd(Promise, place.End.Value); // "Tomorrow at eight." needs no other word.
        if (!said.CanBeAnswered(expected.Topics, language))
            found.Remove(Question);
        if (expected.Reason && found.Remove("excuse", out int reason))
            found["reason"] = reason;
        if (exaggerated is not null)
            found[Vague] = exaggerated.Index + exaggerated.Length;
        if (said.Sure != said.Text)
            ForgetHarm(found, SaidWords.MakePlain(said.Sure));
        string? promised = null;
        if (_acts.FirstOrDefault(act => act.Harm && found.ContainsKey(act.ID)) is { } harmful)
        {
            found = new() { [harmful.ID] = found[harmful.ID] };
        }
        else if (found.ContainsKey(Promise))
        {
            found.Remove(Vague);
            promised = Matches(rules.Now, said.Plain[time!.Value]) ? null : said.Cut(time.Value);
        }
        bool hasTime = found.ContainsKey(Promise) || (found.ContainsKey(Offer) && TimesToCome.IsMatch(said.Plain));
        return found.Count > 0 ? new Heard(Order(found), promised) { HasTime = hasTime } : Only(Statement);
    }

    /// <summary>Nobody takes offence at words that they hardly understood.</summary>
    /// <param name="sure">Those that were heard well.</param>
    private void ForgetHarm(Dictionary<string, int> found, string sure)
    {
        foreach (var act in _acts.Where(act => act.Harm && Find(act.Signs, sure) is null))
            found.Remove(act.ID);
    }

    private static Regex SignOf(string pattern) =>
        _signs.GetOrAdd(pattern, static text => new Regex(text, RegexOptions.CultureInvariant, _longestSearch));

    /// <summary>A text on which a pattern takes too long does not match it.</summary>
    private static Match? Search(string pattern, string text)
    {
        try
        {
            return SignOf(pattern).Match(text) is { Success: true } match ? match : null;
        }
        catch (RegexMatchTimeoutException)
        {
            return null;
        }
    }

    private Act Get(string id) => _acts.First(act => act.ID == id);

    private Match? Find(Dictionary<string, string> signs, string text) =>
        signs.GetValueOrDefault(language) is { } pattern ? Search(pattern, text) : null;

    /// <summary>The whole text, and not only a part of it.</summary>
    private bool Matches(Dictionary<string, string> signs, string text) => Search($@"\A(?:{signs[language]})\z", text) is not null;

    private Heard Only(string act) => new([new(Get(act), null)], null);

    private Heard HearNews(string text, Match news)
    {
        var found = new Dictionary<string, int> { [News] = news.Index + news.Length };
        if (Find(Get(Apology).Signs, text) is { } apology)
            found[Apology] = apology.Index + apology.Length;
        return new Heard(Order(found), null);
    }

    private List<HeardAct> Order(Dictionary<string, int> found) =>
        [.. _acts.Where(act => found.ContainsKey(act.ID)).Select(act => new HeardAct(act, found[act.ID]))];

    private bool IsSilence(string text) =>
        !text.Any(char.IsLetterOrDigit) || Matches(Get(Silence).Signs, $"{Signs().Replace(text, " ").Trim()} ");

    private Dictionary<string, int> FindActs(string text, bool canPromise)
    {
        var found = new Dictionary<string, int>();
        // "May I ask how it was?" and "I could have called" offer nothing.
        string offered = SignOf($@"\b(({rules.Asking[language]})\b[^.?!]*|({rules.Missed[language]})\b[^,.?!]*)")
            .Replace(text, static other => new string(' ', other.Length));
        foreach (var act in _acts.Where(static act => act.ID is not (Silence or Statement or News)))
        {
            if (Find(act.Signs, act.ID == Offer ? offered : text) is not { } match || !Counts(act.ID, found, text, canPromise))
                continue;
            if (act.ID == Wish)
                found.Remove(Offer);
            else if (act.ID == "offtopic")
                found.Clear();
            found[act.ID] = match.Index + match.Length;
        }
        return found;
    }

    private static bool Counts(string act, Dictionary<string, int> found, string text, bool canPromise) => act switch
    {
        Promise => canPromise,
        Vague => !found.ContainsKey(Promise) && !found.ContainsKey(Offer) && !text.EndsWith('?'),
        Question => !found.Keys.Any(static other => other is Wish or Offer or Check or "announcement"),
        "offtopic" => found.Keys.All(static other => other == Question),
        _ => true,
    };

    /// <summary>Where a sentence that promises something names a time that is still to come.</summary>
    /// <param name="isAsked">Somebody wants to know what comes next.</param>
    private Range? FindTime(string text, bool isAsked)
    {
        // "I can't promise today, but tomorrow before eight": what stands before a "but" says nothing of what follows.
        text = But().Replace(text, static but => ";".PadRight(but.Length));
        foreach (var sentence in Sentences().EnumerateMatches(text))
        {
            string words = text.Substring(sentence.Index, sentence.Length);
            var times = TimesToCome.Matches(words).ToList();
            if (times.Count == 0 || words.EndsWith('?') || !IsPromise(words, times[0], isAsked))
                continue;
            // "At eight, and from tomorrow we count twice" are two promises; the first one counts.
            if (NextClause().Match(words, times[0].Index) is { Success: true } next)
                times.RemoveAll(time => time.Index > next.Index);
            // "Tomorrow before class, at eight" in one, if it is short enough.
            int end = times[^1].Index + times[^1].Length;
            int start = SaidWords.CountWords(words[times[0].Index..end]) <= LongestTime ? times[0].Index : times[^1].Index;
            return (sentence.Index + start)..(sentence.Index + end);
        }
        return null;
    }

    /// <summary>"I'll tell her tomorrow that I was wrong", "Tomorrow." and, if somebody asked, "Thursday, in my office".</summary>
    private bool IsPromise(string words, Match time, bool isAsked) =>
        (Find(Get(Promise).Signs, words) is not null && Find(rules.Past, words[..time.Index]) is null)
        || !TimesToCome.Replace(words, "").Any(char.IsLetterOrDigit)
        || (isAsked && Find(rules.Not, words) is null && Find(rules.Past, words) is null && !Matches(rules.Now, time.Value));

    [GeneratedRegex(@"[^\w']+")]
    private static partial Regex Signs();

    [GeneratedRegex(@", (?:and|et|und)\b")]
    private static partial Regex NextClause();

    /// <summary>Not within a question, which promises nothing.</summary>
    [GeneratedRegex(@",? (?:but|mais|aber|sondern)\b(?![^.!;]*\?)")]
    private static partial Regex But();

    [GeneratedRegex("[^.!?;]+[.!?;]?")]
    private static partial Regex Sentences();
}

/// <summary>What somebody waits for: it decides how words are meant.</summary>
internal sealed record Expected
{
    /// <summary>They hear nothing else then, except how sorry somebody is.</summary>
    public bool News { get; init; }

    /// <summary>They asked for one, so it is no excuse.</summary>
    public bool Reason { get; init; }

    /// <summary>They asked what comes next.</summary>
    public bool Step { get; init; }

    /// <summary>All that a question may be about.</summary>
    public string Topics { get; init; } = "";
}

/// <param name="Acts">At least one. The first decides what the reaction is about.</param>
/// <param name="Promised">The time that the learner named.</param>
internal sealed record Heard(IReadOnlyList<HeardAct> Acts, string? Promised)
{
    public HeardAct First => Acts[0];

    /// <summary>Something is promised or offered for a time that is still to come.</summary>
    public bool HasTime { get; init; }

    public bool Has(string act) => Acts.Any(one => one.Act.ID == act);
}

/// <param name="End">Where the words end that show it; null without any.</param>
internal sealed record HeardAct(Act Act, int? End);
