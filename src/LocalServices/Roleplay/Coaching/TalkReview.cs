using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Mirevo.LocalServices.Submissions;

namespace Mirevo.LocalServices.Roleplay.Coaching;

/// <summary>Looks for the one thing in a talk that is worth thinking over, and for words of the learner's that show it.</summary>
internal sealed class TalkReview
{
    private const string Usual = "length";
    private const string Learner = "user";

    /// <summary>What was said matters more than how, so these come after the others. By the names that reports have for them.</summary>
    private static readonly Dictionary<string, string> _points = new()
    {
        ["length"] = Usual,
        ["time"] = Usual,
        ["pace"] = "pace",
        ["fillers"] = "fillers",
        ["volume"] = "loudness",
        ["melody"] = "melody",
    };

    private static readonly Dictionary<string, string> _but = new() { ["en"] = "but|however", ["fr"] = "mais", ["de"] = "aber|allerdings" };

    private readonly PartnerRules _rules;
    private readonly FeedbackTexts _texts;
    private readonly string _language;
    private readonly List<SaidTurn> _turns = [];

    /// <summary>All that the others said.</summary>
    private string _heard = "";

    /// <param name="submission">Null if nothing was handed in.</param>
    /// <param name="partner">Whoever the talk was meant to be with.</param>
    /// <param name="language">Such as "en".</param>
    public TalkReview(Submission? submission, string partner, PartnerRules rules, FeedbackTexts texts, string language)
    {
        (_rules, _texts, _language, Partner) = (rules, texts, language, partner);
        foreach (var answer in submission?.Answers ?? [])
            Read(answer.Value.Metrics.Transcript);
        (Point, string? quote) = Find(submission);
        Quote = quote is null ? null : Wording.Capitalise(quote);
    }

    /// <summary>Such as "excuse": the coaches have lines for each.</summary>
    public string Point { get; }

    /// <summary>Some words in a row, as they were understood; null if there are none worth repeating.</summary>
    public string? Quote { get; }

    /// <summary>The mark behind <see cref="Quote"/>.</summary>
    public string QuoteMark => Quote is null ? "." : SaidWords.MarkBehind(Quote, string.Join(' ', _turns.Select(static turn => turn.Words.Text)), _language);

    /// <summary>Who spoke last besides the learner.</summary>
    public string Partner { get; private set; }

    /// <summary>Line by line.</summary>
    public string Transcript { get; private set; } = "";

    private SaidTurn Longest => _turns.MaxBy(static turn => turn.Words.WordCount)!;

    private IEnumerable<string> Pieces => _turns.SelectMany(static turn => turn.Words.Whole);

    private void Read(SubmittedTranscript? transcript)
    {
        foreach (var part in transcript?.Parts ?? [])
        {
            string? speaker = (string?)transcript!.Speakers.FirstOrDefault(one => Text(one, "speakerId") == Text(part, "speakerId"))?["name"];
            string text = Text(part, "text");
            Transcript += $"{(speaker == Learner ? "LEARNER" : speaker)}: {text}\n";
            string clear = (string?)part["clearText"] ?? text;
            if (speaker != Learner)
                (Partner, _heard) = (speaker ?? Partner, $"{_heard} {text}");
            else if (!string.IsNullOrWhiteSpace(clear)) // Nobody comes back to what was heard badly.
                _turns.Add(new SaidTurn(new Wording(clear, _texts), (float?)part["duration"] ?? 0));
        }
    }

    private static string Text(JsonObject item, string name) => (string?)item[name] ?? "";

    private (string Point, string? Quote) Find(Submission? submission)
    {
        if (_turns.Count == 0)
            return (Usual, null);
        // Also a question beside something that spoils it.
        if (_turns.FindLast(AsksSomething) is not { } question)
            return ("question", LongestPiece());
        if (_turns.SelectMany(static turn => turn.Words.Sentences).FirstOrDefault(IsExcuse) is { } excuse)
            return ("excuse", Wording.QuoteWhole(excuse, _texts));
        var listener = new Listener(_rules, null, submission!.Beginning.CustomisationId ?? "", _language);
        if (!_turns.Exists(turn => listener.Hear(new SaidWords(turn.Words.Text), new Expected()).Has("promise")))
            return ("promise", Pieces.LastOrDefault());
        var weak = submission.Answers.Values.SelectMany(answer => Assessor.Assess(answer, _texts)).Where(IsWeak).MinBy(static side => side.Score);
        var best = _turns.FindLast(turn => DoesIn(SaidWords.MakePlain(turn.Words.Text), "apology")) ?? question;
        return weak is null
            ? ("none", best.Words.Whole.MaxBy(static piece => piece.Length) ?? Pieces.LastOrDefault()) // The last one is often a goodbye.
            : (_points[weak.ID], QuoteFor(_points[weak.ID], isTooMuch: weak.Side == "high"));
    }

    /// <summary>Nobody is told that they were too loud or too lively.</summary>
    private static bool IsWeak(Assessment side) =>
        side is { Status: "Ok", GradeType: "Poor" } && _points.ContainsKey(side.ID) && !(side.ID is "volume" or "melody" && side.Side == "high");

    private string? QuoteFor(string point, bool isTooMuch) => point switch
    {
        "pace" => _turns.Where(static turn => turn.Words.Whole.Any())
            .MaxBy(turn => isTooMuch ? turn.Pace : -turn.Pace)?.Words.Whole.First(),
        "fillers" => Pieces.FirstOrDefault(_texts.Fillers.IsMatch) is { } piece ? LeaveOutFillers(piece) : null,
        "loudness" => Pieces.LastOrDefault(), // Voices sink towards the end; single turns are not measured.
        "melody" => LongestPiece(),
        _ => Longest.Words.Whole.FirstOrDefault(),
    };

    private string? LongestPiece() => Pieces.MaxBy(static piece => piece.Length);

    private string LeaveOutFillers(string piece) =>
        Regex.Replace(_texts.Fillers.Replace(piece, ""), @"\s*,?\s+(?=[,\s])|^[\s,]+", "").Trim();

    /// <summary>An apology that goes on with "but".</summary>
    private bool IsExcuse(string sentence)
    {
        string plain = SaidWords.MakePlain(sentence);
        var but = Regex.Match(plain, $@"\b({_but[_language]})\b");
        return but.Success && DoesIn(plain[..but.Index], "apology");
    }

    private bool AsksSomething(SaidTurn turn)
    {
        var said = new SaidWords(turn.Words.Text);
        return DoesIn(said.Plain, "question") && said.CanBeAnswered(_heard, _language);
    }

    private bool DoesIn(string plain, string act) =>
        Regex.IsMatch(plain, _rules.Get(act).Signs[_language], RegexOptions.CultureInvariant, TimeSpan.FromSeconds(1));

    private sealed record SaidTurn(Wording Words, float Seconds)
    {
        public float Pace => Seconds > 0 ? Words.WordCount / Seconds : 0;
    }
}
