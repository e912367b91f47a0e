/*
 * Stands in for speech recognition, so that a test decides what is heard and whether somebody is
 * speaking. AddTo registers it together with a silent microphone and the permission to listen, and
 * tests then drive it through Hear and its settable properties.
 */
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Voice;
using Mirevo.Voice.Recording;

namespace Mirevo.App.Tests.Voice;

/// <summary>Speech recognition that hears what tests want.</summary>
internal sealed class Listener : ISpeechRecognition
{
    public event Action<string>? PhraseProcessedEvent;

    public bool IsPhraseClear { get; set; } = true;

    public bool IsInPhrase { get; set; }

    public IReadOnlyList<string> PhrasesList { get; set; } = [];

    public bool IsListening { get; private set; }

    /// <summary>Can be pulled out and plugged in.</summary>
    public required FileMicrophone Microphone { get; init; }

    /// <summary>Everything that a learner needs who wants to be heard.</summary>
    public static Listener AddTo(World world)
    {
        var listener = new Listener
        {
            Microphone = new FileMicrophone(world.Clock, AudioClip.Silent("desk", length: 16000, channels: 1, rate: 16000)),
        };
        world.Services.Add<ISpeechRecognition>(listener);
        world.Services.Add(new AudioRecorder(world, listener.Microphone));
        new SceneObject("Microphone").Add<MVMicrophone>();
        Keys.VoiceRecognitionAllowed.Set(true, Layer.Volatile);
        return listener;
    }

    /// <summary>
    /// Subscribers run before this returns, and they are called whether or not IsListening is set,
    /// so a test can check that they ignore words after a stop.
    /// </summary>
    public void Hear(string text) => PhraseProcessedEvent?.Invoke(text);

    public Task StartListeningAsync(string? languageCodeOverride = null)
    {
        IsListening = true;
        return Task.CompletedTask;
    }

    public void StopListening() => IsListening = false;
}
