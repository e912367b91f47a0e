namespace Mirevo.Sessions.Reporting;

/// <summary>An answer that the learner gave aloud.</summary>
/// <param name="TranscriptSource">The speech service that heard it.</param>
/// <param name="Duration">Seconds.</param>
/// <param name="Take">Names the recording.</param>
public sealed record SaidEvent(
    string Locale, string? Transcript, string? TranscriptSource, float Duration, string? Take, string? Context);
