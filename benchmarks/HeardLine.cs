/*
 * Runs the application in a bare world whose microphone is fed from a recording, until the caller
 * has enough. Play sets up the services, waits for the backend, and passes the recogniser and a
 * clock to the caller's function, which attaches its handlers and returns the condition for
 * stopping. RunUntil drives each wait by running frames.
 */
using Mirevo.Backend;
using Mirevo.Core;
using Mirevo.Core.Launching;
using Mirevo.Core.Settings;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Engine.Scenes;
using Mirevo.Launch;
using Mirevo.Voice.Recognition;
using Mirevo.Voice.Recording;

namespace Mirevo.Benchmarks;

/// <summary>The application without a window, which hears a recording.</summary>
internal static class HeardLine
{
    /// <param name="folder">For its files.</param>
    /// <param name="follow">Gets what it understands, and a clock of the seconds since the recording began; tells when that is enough.</param>
    public static void Play(string folder, AudioClip recording, Func<SpeechRecognitionManager, Func<double>, Func<bool>> follow)
    {
        using var world = new World();
        var folders = ApplicationFolders.Below(folder);
        ApplicationCore.AddTo(world, folders, new LaunchContext());
        world.Services.Add(new AudioRecorder(world, new FileMicrophone(world.Clock, recording)));
        var backend = world.Services.Add(new LocalBackend(folders)).Connect();
        RunUntil(world, () => backend.IsCompleted);
        Keys.VoiceRecognitionAllowed.Set(true);

        double start = 0;
        var managers = new SceneObject("Managers");
        // Attached before listening starts, so that the start of the recording sets the zero point
        // of Now.
        managers.Add<MVMicrophone>().OnRecordingStateChange += _ => start = world.Clock.UnscaledTime;
        var speech = managers.Add<SpeechRecognitionManager>();
        // Called before StartListeningAsync, so the caller's handlers are in place when the first
        // result comes.
        var isEnough = follow(speech, Now);
        var listening = speech.StartListeningAsync();
        RunUntil(world, () => listening.IsCompleted && isEnough());

        double Now() => world.Clock.UnscaledTime - start;
    }

    private static void RunUntil(World world, Func<bool> condition)
    {
        while (!condition())
        {
            world.RunFrame();
            Thread.Sleep(15);
        }
    }
}
