/*
 * Makes one take with three minutes of sound and motion, then times how long a user turn takes
 * that saves it. The application core and the recording session are set up before the timing, and
 * the same take is saved each time, so making it does not count.
 */
using Mirevo.Analysis.Takes;
using Mirevo.Avatars.Motion;
using Mirevo.Core;
using Mirevo.Core.Launching;
using Mirevo.Dialogs.Recording;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;
using Mirevo.Launch;

namespace Mirevo.Benchmarks;

/// <summary>How long storing an answer of three minutes, with its sound and movement, holds up the main thread.</summary>
public sealed class StoreAnswer : Benchmark
{
    private const int Seconds = 180;

    public override string Name => "store-answer";

    public override double Measure()
    {
        var folder = Directory.CreateTempSubdirectory("mirevo-bench-");
        using var world = new World(new ManualTime());
        ApplicationCore.AddTo(world, ApplicationFolders.Below(folder.FullName), new LaunchContext());
        var recording = new SceneObject("Managers").Add<DialogRecordingManager>();
        recording.InitializeSession("talk");
        var take = new UserPerformanceTake { AudioRecording = MakeVoice(), Motion = MakeMotion() };
        (string data, string audio) = (Path.Combine(folder.FullName, "data.json"), Path.Combine(folder.FullName, "audio.wav"));
        // Twenty calls in all, as Median makes ten to warm up. Starting and stopping the turn are
        // timed along with the saving.
        double median = Median.Of(10, () =>
        {
            recording.StartUserTurn();
            take.SaveToDevice(data, audio); // As the turn does with the newest take.
            recording.StopTurn();
        });
        // No frame runs here, so the manager is destroyed at once, before its folder goes.
        recording.Object.DestroyNow();
        folder.Delete(recursive: true);
        return median;
    }

    /// <summary>
    /// 180 s at 16,000 samples make 2,880,000, a steady tone of about 255 Hz.
    /// </summary>
    private static AudioClip MakeVoice() =>
        new("voice", [.. Enumerable.Range(0, Seconds * 16000).Select(static i => MathF.Sin(i * 0.1f))], channels: 1, rate: 16000);

    private static CaptureSession MakeMotion()
    {
        var motion = new CaptureSession { Fps = 24 };
        // 180 s at 24 frames make 4,320; frame 48, for example, lies at 2 s. Head and hands share
        // one pose, which differs from frame to frame.
        for (int i = 0; i < Seconds * 24; i++)
        {
            var pose = new PointerCaptureFrame(new Vector3(i / 7f, 1.3f, i / 3f), Angles.FromEuler(i, 2 * i, 0));
            motion.Add(new CaptureFrame { Time = i / 24f, Head = pose, LeftHand = pose, RightHand = pose });
        }
        return motion;
    }
}
