namespace Mirevo.LocalServices.Speech;

/// <summary>Understands one phrase after the other, at 16 kHz.</summary>
internal interface IRecogniser : IDisposable
{
    /// <summary>Goes on with the phrase.</summary>
    /// <returns>What it understands so far.</returns>
    Task<string> Hear(ReadOnlyMemory<short> samples);

    /// <summary>Ends the phrase; what comes next belongs to another.</summary>
    /// <param name="hints">What was probably said, if it was short.</param>
    Task<HeardPhrase> Finish(IReadOnlyList<string> hints);
}

/// <summary>What was understood; without words it was nothing.</summary>
/// <param name="Text">As people write it.</param>
/// <param name="Confidence">0 to 1.</param>
internal sealed record HeardPhrase(string Text, IReadOnlyList<HeardWord> Words, float Confidence);

/// <param name="Start">Seconds since the first sample of the phrase.</param>
internal sealed record HeardWord(string Text, double Start, double End);
