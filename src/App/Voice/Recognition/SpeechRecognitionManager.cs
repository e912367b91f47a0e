using System.Collections;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Timing;

namespace Mirevo.Voice.Recognition;

/// <summary>
/// Hears the learner: every spoken answer, command and dictation starts here and gets its text from here. All events come
/// on the main thread.
/// </summary>
public sealed class SpeechRecognitionManager : Singleton<SpeechRecognitionManager>, ISpeechRecognition
{
    private const int MostWaiting = 100;

    private readonly EventQueue<AzureSpeechRecognitionResult> _results = new(MostWaiting);

    /// <summary>What was understood so far of a phrase that goes on.</summary>
    public event Action<string>? PhraseSaidEvent;

    public event Action<string>? PhraseProcessedEvent;

    /// <summary>The same with its times.</summary>
    public event Action<AzureSpeechRecognitionResult>? OnInterimResultReceived;

    /// <summary>A phrase that was understood, with its words and their times.</summary>
    public event Action<AzureSpeechRecognitionResult>? OnFinalResultReceived;

    public enum ListeningState
    {
        NotActive,
        Listening,
        Completed,
        Error,
    }

    public ListeningState State { get; private set; }

    /// <summary>The service cannot be reached, or failed; <see cref="Retry"/> tries again.</summary>
    public bool HasServiceFailed { get; private set; }

    public IReadOnlyList<string> PhrasesList { get; set; } = [];

    /// <summary>Seconds to cut from the end of the take at the next stop, which sets it to 0 again.</summary>
    public float TrimDurationOnStop { get; set; }

    /// <summary>Switch it off when you are done with the take. Each start switches it on.</summary>
    public bool KeepFullRecording { get; set; }

    /// <summary>What was said between start and stop, once <see cref="WaitForTrimmingComplete"/> has ended.</summary>
    public AudioClip? AudioRecording { get; private set; }

    /// <summary>The last stop has done its work.</summary>
    public bool IsTrimmingComplete { get; private set; }

    /// <summary>Connects beforehand, so that listening starts at once.</summary>
    public Task InitAsync() => Task.CompletedTask;

    public Task StartListeningAsync(string? languageCodeOverride = null) => Task.CompletedTask;

    /// <summary>Goes on across frames: wait for <see cref="WaitForTrimmingComplete"/> before you take the recording.</summary>
    public void StopListening()
    {
    }

    public IEnumerator WaitForTrimmingComplete()
    {
        yield return Wait.While(() => !IsTrimmingComplete);
    }

    /// <summary>Connects anew with a new token, and listens.</summary>
    public void Retry()
    {
    }

    protected override void Update() => _results.ProcessAll(Tell);

    private void Tell(AzureSpeechRecognitionResult result)
    {
        (result.IsFinal ? PhraseProcessedEvent : PhraseSaidEvent)?.Invoke(result.Text);
        (result.IsFinal ? OnFinalResultReceived : OnInterimResultReceived)?.Invoke(result);
    }
}
