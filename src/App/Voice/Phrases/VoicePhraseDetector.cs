using Mirevo.Engine.Timing;
using Mirevo.Voice.Recording;

namespace Mirevo.Voice.Phrases;

/// <summary>Listens for a few phrases, and finds the one that has most words of what was said.</summary>
public sealed class VoicePhraseDetector : Component
{
    /// <summary>Letters. Shorter words, such as "and then", stand in most sentences, also while somebody only thinks aloud.</summary>
    private const int ShortestTellingWord = 5;

    private ISpeechRecognition? _speech;

    /// <summary>Each may hold alternatives, parted by "|".</summary>
    public IReadOnlyList<string> Phrases
    {
        get;
        set
        {
            field = value;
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
        string said = transcript.ToLowerInvariant();
        int best = -1;
        float bestScore = 0;
        for (int i = 0; i < Phrases.Count; i++)
        {
            float score = Phrases[i].Split('|').Max(phrase => Compare(said, phrase));
            if (score > bestScore)
                (best, bestScore) = (i, score);
        }
        if (best >= 0 && bestScore >= MatchSensitivity)
            OnTrigger.Raise(best);
        else
            OnNoMatch.Raise();
    }

    protected override void OnCreate() => Object.Add(new PauseHold { Kind = PauseHold.Kinds.Turn });

    protected override void OnEnable() => ListenIfPossible();

    /// <summary>A microphone may be plugged in while somebody reads the phrases.</summary>
    protected override void Update() => ListenIfPossible();

    protected override void OnDisable()
    {
        _speech?.PhraseProcessedEvent -= TryMatchPhrase;
        _speech?.StopListening();
        _speech?.PhrasesList = [];
        _speech = null;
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
