/*
 * Turns interim speech results into a words-a-minute figure over a moving window. While
 * subscribed, each result adds a timed change in word count to a list, and Update recalculates the
 * rate from it at a fixed interval. Pausing unsubscribes but keeps the list and the last rate;
 * StartTracking clears the list and then subscribes through ResumeTracking.
 */
using Mirevo.SceneStaging.Gaze;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.Analysis.Trackers;

/// <summary>Counts how many words a minute the learner says at the moment.</summary>
public sealed class SpeechRateDetection : Component, ITracker
{
    /// <summary>Seconds from one figure to the next.</summary>
    private const float Interval = 1.1f;

    /// <summary>Seconds without a signal after which nobody speaks.</summary>
    private const float LongestPause = 2;

    /// <summary>
    /// Changes in word count, not totals; an entry is negative when a phrase shrinks.
    /// </summary>
    private readonly List<(int Words, double Time)> _heard = [];
    private SpeechRecognitionManager? _speech;
    private double _startTime;
    private float _timer;
    private int _wordsOfPhrase;
    private long _phraseOffset;

    /// <summary>Seconds over which words are counted.</summary>
    public float MovingAverageDurationInSeconds { get; set; } = 10;

    /// <summary>Words a minute.</summary>
    public int CurrentSpeechRate { get; private set; }

    public void StartTracking()
    {
        _heard.Clear();
        (_wordsOfPhrase, _phraseOffset, _startTime) = (0, 0, World.Clock.Time);
        ResumeTracking();
    }

    public void PauseTracking()
    {
        _speech?.OnInterimResultReceived -= ReceiveInterimRecognitionResult;
        _speech = null;
    }

    public void ResumeTracking()
    {
        // Unsubscribes first, or a second call would attach the handler twice and count words
        // double.
        PauseTracking();
        _speech = SpeechRecognitionManager.Instance;
        _speech?.OnInterimResultReceived += ReceiveInterimRecognitionResult;
    }

    public void StopTracking() => PauseTracking();

    /// <param name="since">Game time.</param>
    public int GetWordsCount(double since)
    {
        int count = 0;
        foreach (var (words, time) in _heard)
            count += time >= since ? words : 0;
        return count;
    }

    protected override void Update()
    {
        if (_speech is null)
            return;
        // The remainder carries over: a timer at 2.5 s calculates twice and keeps 0.3 s.
        for (_timer += World.Clock.Delta; _timer >= Interval; _timer -= Interval)
            CurrentSpeechRate = Calculate();
    }

    protected override void OnDisable() => PauseTracking();

    private int Calculate()
    {
        if (MVMicrophone.Instance is { SilenceCounter: > LongestPause })
            return 0;
        // Before the window has filled, only the time since the start counts: 10 words in 4 s give
        // 150.
        double seconds = Math.Min(World.Clock.Time - _startTime, MovingAverageDurationInSeconds);
        return seconds > 0 ? (int)(GetWordsCount(World.Clock.Time - seconds) * 60 / seconds) : 0;
    }

    /// <summary>What is understood of a phrase may also shrink.</summary>
    private void ReceiveInterimRecognitionResult(AzureSpeechRecognitionResult result)
    {
        // Results with the same offset replace each other, so only the difference is added: 3, 5,
        // then 4 words add 3, 2 and -1, which sum to 4.
        int before = result.Offset == _phraseOffset ? _wordsOfPhrase : 0;
        (_wordsOfPhrase, _phraseOffset) = (TextUtils.WordCount(result.Text), result.Offset);
        _heard.Add((_wordsOfPhrase - before, World.Clock.Time));
    }
}
