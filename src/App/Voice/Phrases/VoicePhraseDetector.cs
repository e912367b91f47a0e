using Mirevo.Engine.Timing;
using Mirevo.Voice.Recording;

namespace Mirevo.Voice.Phrases;

/// <summary>Listens for a few phrases, and finds the one that has most words of what was said.</summary>
public sealed class VoicePhraseDetector : Component
{
    /// <summary>Letters. Shorter words, such as "and then", stand in most sentences, also while somebody only thinks aloud.</summary>
    private const int ShortestTellingWord = 5;

    /// <summary>Seconds of silence after words that several phrases have, such as "good morning". Mostly the rest follows.</summary>
    private const double Patience = 2;

    private ISpeechRecognition? _speech;

    /// <summary>Such words. Empty if nobody waits for the rest.</summary>
    private string _begun = "";
    private double _silence;

    /// <summary>Each may hold alternatives, parted by "|".</summary>
    public IReadOnlyList<string> Phrases
    {
        get;
        set
        {
            (field, _begun) = (value, "");
            _speech?.PhrasesList = value;
        }
    } = [];

    /// <summary>The share of a phrase's words that has to be said.</summary>
    public float MatchSensitivity { get; set; } = 0.2f;

    /// <summary>With the number of the phrase.</summary>
    public Signal<int> OnTrigger { get; } = new();

    public Signal OnNoMatch { get; } = new();

    public void TryMatchPhrase(string transcript)
    {
        if (_begun.Length == 0 || transcript.Length > 0) // Else a noise.
            Match($"{_begun} {transcript}".Trim().ToLowerInvariant(), mayWait: true);
    }

    protected override void OnCreate() => Object.Add(new PauseHold { Kind = PauseHold.Kinds.Turn });

    protected override void OnEnable() => ListenIfPossible();

    /// <summary>While somebody reads the phrases, they may plug in a microphone, or decide to type.</summary>
    protected override void Update()
    {
        if (MVMicrophone.MayHearLearner)
            ListenIfPossible();
        else
            StopListening();
        if (_begun.Length > 0 && _speech is not { IsInPhrase: true } && (_silence += World.Clock.Delta) >= Patience)
            Match(_begun, mayWait: false);
    }

    protected override void OnDisable() => StopListening();

    private void StopListening()
    {
        _speech?.PhraseProcessedEvent -= TryMatchPhrase;
        _speech?.StopListening();
        _speech?.PhrasesList = [];
        (_speech, _begun) = (null, "");
    }

    private void ListenIfPossible()
    {
        if (_speech is not null || !MVMicrophone.HearsLearner)
            return;
        _speech = World.Services.Find<ISpeechRecognition>();
        _speech?.PhraseProcessedEvent += TryMatchPhrase;
        _speech?.PhrasesList = Phrases;
        _speech?.StartListeningAsync().Forget("Listening for phrases");
    }

    private void Match(string said, bool mayWait)
    {
        int best = -1;
        float bestScore = 0;
        for (int i = 0; i < Phrases.Count; i++)
        {
            float score = Phrases[i].Split('|').Max(phrase => Compare(said, phrase));
            if (score > bestScore)
                (best, bestScore) = (i, score);
        }
        if (best < 0 || bestScore < MatchSensitivity)
        {
            if (_begun.Length == 0) // Else they think aloud before the rest.
                OnNoMatch.Raise();
            return;
        }
        bool waits = mayWait && bestScore < 1 && IsInSeveral(said, best);
        (_begun, _silence) = (waits ? said : "", 0);
        if (!waits)
            OnTrigger.Raise(best);
    }

    /// <summary>Another phrase has all the words, too.</summary>
    private bool IsInSeveral(string said, int best)
    {
        string[] words = Array.FindAll(TextUtils.ExtractWords(said), word => HasWord(Phrases[best], word));
        return Phrases.Where((phrase, i) => i != best && Array.TrueForAll(words, word => HasWord(phrase, word))).Any();
    }

    private static bool HasWord(string phrase, string word) => TextUtils.CountOccuranceInString(word, phrase.ToLowerInvariant(), wordOnly: true) > 0;

    private static float Compare(string said, string phrase)
    {
        string meant = phrase.ToLowerInvariant();
        int matches = TextUtils.CountMatchingWordsFrom(meant, said, ignoreWordsLessThanCharCount: 0);
        int words = TextUtils.WordCount(meant);
        return words > 0 && IsMeant(said, meant, matches, words) ? matches / (float)words : 0;
    }

    /// <summary>
    /// Half of the phrase was said, or little else, or a telling word of it. Without this, one remark in eight such as "well, it was,
    /// you know" chose one of our answers.
    /// </summary>
    private static bool IsMeant(string said, string phrase, int matches, int words) =>
        2 * matches >= words
        || 3 * matches >= 2 * TextUtils.ExtractWords(said).Length
        || TextUtils.CountMatchingWordsFrom(phrase, said, ShortestTellingWord - 1) > 0;
}
