namespace Mirevo.LocalServices.Speech;

/// <summary>Understands a phrase, at 16 kHz.</summary>
internal interface IRecogniser : IDisposable
{
    /// <summary>Looks at the phrase as far as it has come. The next look is at the same and more.</summary>
    /// <param name="isPause">Nothing more may follow, so this has to be right.</param>
    /// <param name="hints">What was probably said.</param>
    /// <param name="late">Nobody wants to know any longer.</param>
    Task<HeardPhrase> Look(ReadOnlyMemory<short> phrase, bool isPause, IReadOnlyList<string> hints, CancellationToken late);
}

/// <summary>What was understood; without words it was nothing.</summary>
/// <param name="Text">As people write it.</param>
/// <param name="Confidence">0 to 1.</param>
internal sealed record HeardPhrase(string Text, IReadOnlyList<HeardWord> Words, float Confidence)
{
    public static readonly HeardPhrase Nothing = new("", [], 0);
}

/// <param name="Start">Seconds since the first sample of the phrase.</param>
internal sealed record HeardWord(string Text, double Start, double End);
