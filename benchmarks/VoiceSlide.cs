using System.Diagnostics;
using Mirevo.Core;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Timing;
using Mirevo.SceneBrowser.Prosody;

namespace Mirevo.Benchmarks;

/// <summary>What the graph and the spectrum of a voice add to a frame while somebody speaks.</summary>
public sealed class VoiceSlide : Benchmark
{
    private const int Rounds = 12;
    private const int Frames = 50;

    public override string Name => "voice-slide";

    public override double Measure()
    {
        var (time, scene) = (new ManualTime(), new VoiceSlideScene());
        using var host = new Host(new WindowOptions { Offscreen = true, Width = 1280, Height = 720 }, time);
        AudioRecorder.Of(host.World).Replace(new FileMicrophone(host.World.Clock, MakeVoice()));
        scene.Build(host.World);
        scene.Steps[0].Run(); // The trackers run in any case, with or without a graph.
        var slide = ScriptTarget.Find("Visualiser")!;
        // In turn, and the best of each: whatever else the machine does would be counted, too.
        double still = double.MaxValue, moving = double.MaxValue;
        for (int round = 0; round < Rounds; round++)
        {
            slide.SetCommand("stop");
            still = Math.Min(still, Run());
            slide.SetCommand("start");
            moving = Math.Min(moving, Run());
        }
        return moving - still;

        // The mean: the graph is painted in every fifth frame only.
        double Run()
        {
            var clock = Stopwatch.StartNew();
            for (int i = 0; i < Frames; i++)
            {
                time.Advance(1 / 60.0);
                host.RunFrame();
            }
            return clock.Elapsed.TotalMilliseconds / Frames;
        }
    }

    /// <summary>Never silent and never the same, so that every bar moves.</summary>
    private static AudioClip MakeVoice() => new(
        "voice", [.. Enumerable.Range(0, 60 * 16000).Select(static i => 0.4f * MathF.Sin(i * (0.06f + 0.04f * MathF.Sin(i / 9000f))))], channels: 1, rate: 16000);
}
