namespace Mirevo.Voice;

/// <summary>Turns what the learner says into text. A service of the world, where there is one.</summary>
public interface ISpeechRecognition
{
    /// <summary>Something was said to the end; with its text, on the main thread.</summary>
    event Action<string>? PhraseProcessedEvent;

    /// <summary>Ends when it listens, or when that has failed.</summary>
    /// <param name="languageCodeOverride">Null for the learner's language.</param>
    Task StartListeningAsync(string? languageCodeOverride = null);

    void StopListening();
}
