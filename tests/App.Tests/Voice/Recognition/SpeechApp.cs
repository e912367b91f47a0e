/*
 * Puts a microphone that plays a recording, a speech backend and the real recognition component
 * together into one test application. Listen, WaitForPhrase and Stop run frames until the
 * component has got there, so a test reads as a plain sequence of steps. Events are gathered in
 * Phrases and Results from the constructor on.
 */
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.App.Tests.Voice.Recognition;

/// <summary>An application that hears a recording in place of a learner, and a backend that understands it.</summary>
internal sealed class SpeechApp : IDisposable
{
    private readonly FileMicrophone _device;

    public SpeechApp(AudioClip recording)
    {
        Backend = new TestBackend(App);
        _device = new FileMicrophone(App.World.Clock, recording);
        App.World.Services.Add(new AudioRecorder(App.World, _device));
        Keys.VoiceRecognitionAllowed.Set(true);
        var managers = new SceneObject("Managers");
        Microphone = managers.Add<MVMicrophone>();
        Recognition = managers.Add<SpeechRecognitionManager>();
        Recognition.PhraseProcessedEvent += Phrases.Add;
        Recognition.OnFinalResultReceived += Results.Add;
    }

    public TestApp App { get; } = new();

    public TestBackend Backend { get; }

    public MVMicrophone Microphone { get; }

    public SpeechRecognitionManager Recognition { get; }

    /// <summary>What was understood so far.</summary>
    public List<string> Phrases { get; } = [];

    public List<AzureSpeechRecognitionResult> Results { get; } = [];

    public void Listen(string? language = null)
    {
        var starting = Recognition.StartListeningAsync(language);
        App.RunUntil(() => starting.IsCompleted);
    }

    public void Unplug() => _device.IsPluggedIn = false;

    /// <summary>The recording begins again.</summary>
    public void PlugIn() => _device.IsPluggedIn = true;

    /// <summary>Runs until somebody has said something to the end.</summary>
    public string WaitForPhrase()
    {
        // Counted before running, so a phrase that came earlier does not end the wait.
        int before = Phrases.Count;
        App.RunUntil(() => Phrases.Count > before);
        return Phrases[^1];
    }

    /// <returns>The take.</returns>
    public AudioClip? Stop()
    {
        Recognition.StopListening();
        // StopListening can return before the take is ready, so it is read after trimming has
        // ended.
        App.RunUntil(() => Recognition.IsTrimmingComplete);
        return Recognition.AudioRecording;
    }

    public void Dispose()
    {
        // The backend was built on the application, so it goes first.
        Backend.Dispose();
        App.Dispose();
    }
}
