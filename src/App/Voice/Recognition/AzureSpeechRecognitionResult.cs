namespace Mirevo.Voice.Recognition;

/// <summary>One result of speech recognition, final or still on its way. All times are ticks of 100 ns.</summary>
public sealed class AzureSpeechRecognitionResult
{
    /// <summary>The share of phrases with this confidence that are right to the word; with less, they are neither quoted nor judged.</summary>
    private const float ClearConfidence = 0.7f;

    private readonly SpeechHypothesis? _hypothesis;
    private readonly SpeechPhrase? _phrase;

    public AzureSpeechRecognitionResult(SpeechHypothesis? hypothesis) => _hypothesis = hypothesis;

    public AzureSpeechRecognitionResult(SpeechPhrase? phrase)
    {
        _phrase = phrase;
        IsFinal = true;
    }

    public bool IsFinal { get; }

    /// <summary>It is final and has a text.</summary>
    public bool Succeeded => _phrase is { RecognitionStatus: SpeechPhrase.Success, DisplayText: not null };

    /// <summary>Empty where nothing was understood.</summary>
    public string Text => _hypothesis?.Text ?? (Succeeded ? _phrase!.DisplayText! : "");

    /// <summary>Since the start of the turn.</summary>
    public long Offset => _phrase?.Offset ?? _hypothesis?.Offset ?? 0;

    public long Duration => _phrase?.Duration ?? _hypothesis?.Duration ?? 0;

    /// <summary>"Success" for a phrase that has a text.</summary>
    public string RecognitionStatus => _phrase?.RecognitionStatus ?? "Unknown";

    public IReadOnlyList<NBestItem>? NBest => _phrase?.NBest;

    /// <summary>The words of the likeliest text with their times; null where the service gives none.</summary>
    public IReadOnlyList<WordInfo>? GetWords() => NBest is [var best, ..] ? best.Words : null;

    /// <summary>0 to 1; 0 also where the service gives none.</summary>
    public float GetConfidence() => NBest is [var best, ..] ? best.Confidence : 0;

    /// <summary>It was heard so well that somebody may quote it, or judge the words.</summary>
    public bool IsClear => Succeeded && GetConfidence() >= ClearConfidence;

    /// <summary>The words of the likeliest text, in seconds.</summary>
    public IReadOnlyList<WordTiming> GetWordTimings() => [.. (GetWords() ?? []).Select(static word => new WordTiming(
        word.Word ?? "", Seconds(word.Offset), Seconds(word.Offset + word.Duration)))];

    private static float Seconds(long ticks) => (float)TimeSpan.FromTicks(ticks).TotalSeconds;
}

/// <summary>When a word was said, in seconds since the start of the turn.</summary>
public sealed record WordTiming(string Text, float StartTime, float EndTime);
