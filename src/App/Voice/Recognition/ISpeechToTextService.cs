namespace Mirevo.Voice.Recognition;

/// <summary>Hears the microphone and tells what is said. Its events come only while <see cref="ProcessEvents"/> runs.</summary>
public interface ISpeechToTextService : IDisposable
{
    /// <summary>What was understood so far of a phrase that goes on.</summary>
    event Action<AzureSpeechRecognitionResult>? OnInterimResult;

    /// <summary>A phrase was said to the end. It has no text if nothing was understood.</summary>
    event Action<AzureSpeechRecognitionResult>? OnFinalResult;

    event Action<string>? OnError;

    RecognitionState CurrentState { get; }

    /// <summary>No more words can come that were said before the last stop, or before <see cref="EndTurnAsync"/>.</summary>
    bool HasToldAll { get; }

    /// <summary>Gets ready, and connects if the connection was lost.</summary>
    Task InitializeAsync();

    Task StartRecognitionAsync();

    /// <summary>Ends when the service has told all that was said, or takes too long for it.</summary>
    /// <param name="isHurried">Somebody else wants to be heard: nobody waits long for the last words then.</param>
    Task StopRecognitionAsync(Func<bool> isHurried);

    /// <summary>Goes on listening, and tells no more of what was said before.</summary>
    Task BeginAnewAsync();

    /// <summary>Lets the service tell at once what was said so far, and goes on listening.</summary>
    Task EndTurnAsync();

    /// <summary>Tells a recognition that runs what will probably be said from now on.</summary>
    Task UpdatePhrasesAsync();

    /// <summary>Makes it ready for another recognition.</summary>
    void ResetState();

    /// <summary>Call it once a frame.</summary>
    void ProcessEvents();
}
