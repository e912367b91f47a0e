namespace Mirevo.Voice;

/// <summary>Turns what the learner says into text. A service of the world while somebody can be heard.</summary>
public interface ISpeechRecognition
{
    /// <summary>Something was said to the end; with its text, on the main thread. Empty if nothing was understood.</summary>
    event Action<string>? PhraseProcessedEvent;

    /// <summary>The phrase that is being told was heard so well that somebody may quote it, or judge its words.</summary>
    bool IsPhraseClear { get; }

    /// <summary>Somebody speaks, or their last words are still to come.</summary>
    bool IsInPhrase => false;

    /// <summary>What the learner will probably say: it is then heard better. Alternatives are parted by "|".</summary>
    IReadOnlyList<string> PhrasesList { get; set; }

    /// <summary>Ends when it listens, or when that has failed.</summary>
    /// <param name="languageCodeOverride">Null for the learner's language.</param>
    Task StartListeningAsync(string? languageCodeOverride = null);

    void StopListening();
}
