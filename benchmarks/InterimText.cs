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

/// <summary>From the end of a spoken word until it can be read; the median of a few sentences.</summary>
public sealed class InterimText : Benchmark
{
    private const string Line = "I worked in a small hotel near the station. One evening the lights went out, and there were forty guests. "
        + "I made tea, and asked everybody to sit together. People want to know what happens next. That is what I learned.";

    private readonly List<(double Time, string[] Words)> _interim = [];
    private readonly List<double> _delays = [];
    private double _start;

    public override string Name => "interim-text";

    public override double Measure() => SpokenLine.Measure(Line, (folder, recording) =>
    {
        Listen(folder, recording);
        return _delays.Order().ElementAt(_delays.Count / 2);
    });

    private void Listen(string folder, AudioClip recording)
    {
        using var world = new World();
        var folders = ApplicationFolders.Below(folder);
        ApplicationCore.AddTo(world, folders, new LaunchContext());
        world.Services.Add(new AudioRecorder(world, new FileMicrophone(world.Clock, recording)));
        var backend = world.Services.Add(new LocalBackend(folders)).Connect();
        RunUntil(world, () => backend.IsCompleted);
        Keys.VoiceRecognitionAllowed.Set(true);

        var managers = new SceneObject("Managers");
        managers.Add<MVMicrophone>().OnRecordingStateChange += _ => _start = world.Clock.UnscaledTime;
        var speech = managers.Add<SpeechRecognitionManager>();
        speech.PhraseSaidEvent += text => _interim.Add((world.Clock.UnscaledTime - _start, text.Split(' ')));
        speech.OnFinalResultReceived += TakeTimes;
        var listening = speech.StartListeningAsync();
        RunUntil(world, () => listening.IsCompleted && world.Clock.UnscaledTime - _start > recording.Seconds + 1.5);
    }

    private static void RunUntil(World world, Func<bool> condition)
    {
        while (!condition())
        {
            world.RunFrame();
            Thread.Sleep(15);
        }
    }

    /// <summary>Before a word is over, others stand at its place.</summary>
    private void TakeTimes(AzureSpeechRecognitionResult phrase)
    {
        var words = phrase.GetWordTimings();
        for (int i = 0; i < words.Count; i++)
        {
            int seen = _interim.FindIndex(text => text.Words.ElementAtOrDefault(i) == words[i].Text);
            if (seen >= 0)
                _delays.Add((_interim[seen].Time - words[i].EndTime) * 1000);
        }
        _interim.Clear();
    }
}
