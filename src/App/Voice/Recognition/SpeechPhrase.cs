namespace Mirevo.Voice.Recognition;

/// <summary>What the speech service understands so far of a phrase that goes on.</summary>
/// <param name="Offset">Ticks of 100 ns since the start of the turn.</param>
/// <param name="Duration">In ticks.</param>
public sealed record SpeechHypothesis(string? Text, long Offset = 0, long Duration = 0);

/// <summary>A phrase that was said to the end, as the speech service describes it. All times are ticks of 100 ns.</summary>
public sealed record SpeechPhrase
{
    public const string Success = "Success";

    /// <summary>"Success", "NoMatch" or another reason why there is no text.</summary>
    public string? RecognitionStatus { get; init; }

    public string? DisplayText { get; init; }

    public long Offset { get; init; }

    public long Duration { get; init; }

    /// <summary>What it may have been, the likeliest first.</summary>
    public IReadOnlyList<NBestItem>? NBest { get; init; }
}

public sealed record NBestItem
{
    public float Confidence { get; init; }

    /// <summary>The words as they are spoken.</summary>
    public string? Lexical { get; init; }

    /// <summary>With numbers and abbreviations as they are written.</summary>
    public string? ITN { get; init; }

    public string? MaskedITN { get; init; }

    /// <summary>With capitals and punctuation.</summary>
    public string? Display { get; init; }

    public IReadOnlyList<WordInfo>? Words { get; init; }
}

public sealed record WordInfo(string? Word, long Offset, long Duration);
