using Mirevo.Engine.Timing;
using Mirevo.Voice.Recording;

namespace Mirevo.Voice.Phrases;

/// <summary>Listens for a few phrases, and finds the one that has most words of what was said.</summary>
public sealed class VoicePhraseDetector : Component
{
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

    protected override void OnEnable()
    {
        if (!MVMicrophone.HearsLearner)
            return;
        _speech = World.Services.Find<ISpeechRecognition>();
        _speech?.PhraseProcessedEvent += TryMatchPhrase;
        _speech?.PhrasesList = Phrases;
        _speech?.StartListeningAsync().Forget("Listening for phrases");
    }

    protected override void OnDisable()
    {
        _speech?.PhraseProcessedEvent -= TryMatchPhrase;
        _speech?.StopListening();
        _speech?.PhrasesList = [];
        _speech = null;
    }

    private static float Compare(string said, string phrase)
    {
        int words = TextUtils.WordCount(phrase);
        int matches = TextUtils.CountMatchingWordsFrom(phrase.ToLowerInvariant(), said, ignoreWordsLessThanCharCount: 0);
        return words > 0 ? matches / (float)words : 0;
    }
}
