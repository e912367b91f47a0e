using System.Globalization;
using System.Text.RegularExpressions;

namespace Mirevo.LocalServices.Submissions;

/// <summary>One side of an answer as reports tell of it.</summary>
internal sealed record Assessment
{
    public required string ID { get; init; }

    /// <summary>By which the application chooses picture and panel.</summary>
    public required string Type { get; init; }

    public string Status { get; init; } = "Ok";

    /// <summary>0 to 100.</summary>
    public float Score { get; init; }

    public int MinScore { get; } = 0;

    public int MaxScore { get; } = 100;

    public required string GradeType { get; init; }

    public string GradeId => GradeType;

    public required string GradeText { get; init; }

    public required string Title { get; init; }

    public string Feedback { get; init; } = "";

    /// <summary>Too "low" or too "high", or "best". No part of the report.</summary>
    internal string Side { get; init; } = "";
}

/// <summary>Judges an answer by what was measured. The weakest side comes first, what nobody measured last.</summary>
internal sealed class Assessor
{
    /// <summary>The side that tells how a free talk went.</summary>
    public const string Talk = "talk";

    private const string LanguageModel = "LLM";
    private const float Excellent = 0.9f;

    /// <summary>Shorter answers tell nothing of how many filler words somebody needs.</summary>
    private const int FewestForFillers = 10;

    /// <summary>So many words are remembered as they were said.</summary>
    private const int ShortSentence = 16;

    /// <summary>Words; then share of the planned time, words a minute, and share of filler words.</summary>
    private static readonly Scale _length = new(10, 40, 180, 260);
    private static readonly Scale _time = new(0.3f, 0.5f, 1.1f, 1.3f);
    private static readonly Scale _pace = new(90, 110, 165, 190);
    private static readonly Scale _fillers = new(-1, 0, 0.02f, 0.06f);

    /// <summary>Words in a sentence that is meant to be heard.</summary>
    private static readonly Scale _sentence = new(-1, 0, 14, 22);

    /// <summary>Decibels below the loudest that a microphone takes; then the voice's movement as a share of its height.</summary>
    private static readonly Scale _volume = new(-48, -38, -12, -4);
    private static readonly Scale _melody = new(0.08f, 0.19f, 2, 3);

    /// <summary>Shares of the time, and metres per second.</summary>
    private static readonly Scale _gaze = new(0.2f, 0.5f, 1, 2);
    private static readonly Scale _hands = new(-1, 0, 0.5f, 1.2f);
    private static readonly Scale _openArms = new(0.4f, 0.7f, 1, 2);

    private static readonly string[] _unquoted = ["preamble", "goodbye", "unsaid"];

    private readonly Answer _answer;
    private readonly FeedbackTexts _texts;
    private readonly Wording _words;

    /// <summary>Only what was heard well is quoted.</summary>
    private readonly Wording _quotable;
    private readonly List<Assessment> _found = [];

    private Assessor(Answer answer, FeedbackTexts texts)
    {
        _answer = answer;
        _texts = texts;
        _words = new Wording(answer.Text, texts);
        _quotable = new Wording(answer.ClearText, texts);
    }

    /// <summary>There are words, and they are not only typed to fill the page.</summary>
    private bool CanJudgeWords => _answer.IsUnderstood && _answer.HasSentences(_texts);

    public static Assessment[] Assess(Answer answer, FeedbackTexts texts)
    {
        var assessor = new Assessor(answer, texts);
        assessor.AssessTalk();
        assessor.AssessWords();
        if (answer.IsSpoken) // Whoever types has nothing of that.
        {
            assessor.AssessVoice();
            assessor.AssessBody();
        }
        return [.. assessor._found.OrderBy(static item => item.Type != LanguageModel).ThenBy(static item => item.Status != "Ok").ThenBy(static item => item.Score)];
    }

    /// <summary>What counts in a free talk is where it led.</summary>
    private void AssessTalk()
    {
        if (_answer.Talk is not { } talk)
            return;
        if (_answer.Text.Length > 0)
            Add(Talk, LanguageModel, talk.Score, talk.Text);
        else
            AddUnmeasured(Talk, LanguageModel); // They left before their first word.
    }

    private void AssessWords()
    {
        AddFillers();
        if (_answer.Talk is not null)
            return; // Nobody answers another at length.
        Add("length", "Length", _length, CanJudgeWords ? _words.WordCount : null, 0);
        if (_answer.Planned is { } planned)
            Add("time", "DurationTarget", _time, _answer.Seconds / planned, 1, ("expected", planned), ("seconds", _answer.Seconds));
        if (_answer.IsStory)
            AddStructure();
        if (!_answer.IsSpoken && CanJudgeWords && _length.SideOf(_words.WordCount) != "low")
            AssessSentences(); // Nobody does well by saying little.
    }

    /// <summary>Only of what was typed do we know where each sentence ends.</summary>
    private void AssessSentences()
    {
        var sentences = _words.Sentences;
        float average = _words.WordCount / (float)sentences.Count;
        string longest = sentences.MaxBy(Wording.Count)!;
        string side = _sentence.SideOf(average);
        Add("sentences", "Length", _sentence.Rate(average), _texts.Write("sentences", side, new Dictionary<string, string?>
        {
            ["average"] = Round(average),
            ["start"] = Wording.Capitalise(string.Join(' ', longest.Split(' ').Take(4)).TrimEnd(',')),
        }));
        if (sentences.Count == 1)
            return;
        if (!_answer.IsStory) // Its structure tells how to begin.
            AddOpening();
        AddEnding();
    }

    private void AddOpening()
    {
        var greeting = _texts.Signs("preamble");
        string first = _words.Sentences[0];
        string side = greeting.IsMatch(first) ? "low" : _texts.Signs("moment").IsMatch(first) && Quote(first) is not null ? "best" : "good";
        AddSentence("opening", side, first, _words.Sentences.FirstOrDefault(sentence => !greeting.IsMatch(sentence)));
    }

    private void AddEnding()
    {
        var goodbye = _texts.Signs("goodbye");
        string last = _words.Sentences[^1];
        string side = goodbye.IsMatch(last) ? "low" : Wording.Count(last) <= ShortSentence ? "best" : "good";
        AddSentence("ending", side, last, _words.Sentences.LastOrDefault(sentence => !goodbye.IsMatch(sentence)));
    }

    /// <summary>Only a greeting or a goodbye has a grade: whether another sentence is a good one, no list can tell.</summary>
    /// <param name="next">The sentence that could stand in its place.</param>
    private void AddSentence(string name, string side, string sentence, string? next) =>
        Add(name, "Keyword", side == "low" ? 0.3f : null, _texts.Write(name, side, new Dictionary<string, string?>
        {
            ["quote"] = side == "low" ? Wording.QuoteWhole(sentence, _texts) : Quote(sentence),
            ["next"] = next is null ? null : Quote(next),
            ["words"] = Round(Wording.Count(sentence)),
        }));

    private string? Quote(string sentence) => IsClean(sentence) ? Wording.QuoteWhole(sentence, _texts) : null;

    private void AssessVoice()
    {
        float? pace = _answer is { IsSpoken: true, IsUnderstood: true, SpeakingSeconds: > 0 } ? _words.WordCount * 60 / _answer.SpeakingSeconds : null;
        Add("pace", "WordsPerMinute", _pace, pace, 2, ("pace", pace ?? 0));
        Add("volume", "VocalVolume", _volume, _answer.Decibels, 3);
        Add("melody", "VocalPitch", _melody, _answer.Melody, 4);
    }

    private void AssessBody()
    {
        Add("gaze", "Gaze", _gaze, _answer.EyeContact, 5, ("share", (_answer.EyeContact ?? 0) * 100));
        Add("hands", "HandMovement", _hands, _answer.HandSpeed, 6);
        Add("posture", "BodyLanguage", _openArms, 1 - _answer.ClosedArms, 7, ("share", (_answer.ClosedArms ?? 0) * 100));
    }

    /// <param name="value">Null if nobody measured it.</param>
    /// <param name="quote">Which sentence is quoted.</param>
    private void Add(string name, string type, Scale scale, float? value, int quote, params (string Name, float Value)[] figures)
    {
        if (value is not { } measured || _words.WordCount == 0)
        {
            AddUnmeasured(name, type);
            return;
        }
        var values = figures.ToDictionary(static item => item.Name, static string? (item) => Round(item.Value));
        values["words"] = Round(_words.WordCount);
        values["quote"] = _quotable.Quote(quote, IsClean);
        values["end"] = _quotable.Last is { } last && IsClean(last) ? last : null;
        Add(name, type, scale.Rate(measured), _texts.Write(name, scale.SideOf(measured), values), scale.SideOf(measured));
    }

    /// <summary>A single one is no habit, and nobody types them. Few have no grade: a list does not know them all.</summary>
    private void AddFillers()
    {
        if (_answer is not { IsSpoken: true, IsUnderstood: true } || _words.WordCount < FewestForFillers)
        {
            AddUnmeasured("fillers", "Fillers");
            return;
        }
        var said = _texts.Fillers.Matches(_words.Text);
        float share = said.Count > 1 ? said.Count / (float)_words.WordCount : 0;
        string side = _fillers.SideOf(share);
        Add("fillers", "Fillers", side == "high" ? _fillers.Rate(share) : null, _texts.Write("fillers", side, new Dictionary<string, string?>
        {
            ["count"] = Round(said.Count),
            ["quote"] = _quotable.Quote(0, IsClean),
            ["fillers"] = said.GroupBy(static one => one.Value.ToLowerInvariant()).MaxBy(static same => same.Count())?.Key,
        }));
    }

    /// <summary>Word lists can find when or where a story was. Whether anything is missing, the learner is asked.</summary>
    private void AddStructure()
    {
        if (_words.WordCount == 0 || !CanJudgeWords)
        {
            AddUnmeasured("structure", "Keyword");
            return;
        }
        var (greeting, moment) = (_texts.Signs("preamble"), _texts.Signs("moment"));
        string first = greeting.Replace(_words.Sentences[0], ""); // "Good evening" tells no time.
        string? quote = _quotable.Quote(0, piece => IsClean(piece) && moment.IsMatch(piece));
        string side = moment.IsMatch(first) ? "first" : quote is null ? "moment" : "best";
        Add("structure", "Keyword", null, _texts.Write("structure", side, new Dictionary<string, string?> { ["quote"] = quote }));
    }

    /// <param name="rate">Null for a question, which has no grade and comes after all that has one.</param>
    private void Add(string name, string type, float? rate, string feedback, string side = "")
    {
        string grade = rate switch { null => "None", >= Excellent => "Excellent", >= Scale.Good => "Good", _ => "Poor" };
        _found.Add(new Assessment
        {
            ID = name,
            Type = type,
            Score = MathF.Round((rate ?? 1) * 100),
            GradeType = grade,
            GradeText = _texts.Get("grades", grade),
            Title = _texts.Get("titles", name),
            Feedback = feedback,
            Side = side,
        });
    }

    private void AddUnmeasured(string name, string type) => _found.Add(new Assessment
    {
        ID = name,
        Type = type,
        Status = "NotProcessed",
        GradeType = "NotProcessed",
        GradeText = _texts.Get("grades", "NotProcessed"),
        Title = _texts.Get("titles", name),
    });

    /// <summary>Greetings, questions, doubts and rude words say little when somebody reads them again.</summary>
    private bool IsClean(string piece) => !_texts.Fillers.IsMatch(piece) && !Array.Exists(_unquoted, name => _texts.Signs(name).IsMatch(piece))
        && !Regex.IsMatch(_words.Text, $@"{Regex.Escape(piece)}\s*\?", RegexOptions.IgnoreCase);

    private static string Round(float value) => MathF.Round(value).ToString(CultureInfo.InvariantCulture);
}
