/*
 * Times the mixing of 64 looping sources by asking for sound directly, with no audio device behind
 * it. PulledOutput keeps the render callback given to Start, and Pull calls it on the calling
 * thread as often as the wanted seconds need. The first pull warms up and the second is timed.
 */
using System.Diagnostics;
using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;

namespace Mirevo.Benchmarks;

/// <summary>64 sources from all over a room with echo: the share of one core that the mixing thread needs.</summary>
public sealed class Mixer64 : Benchmark
{
    private const int Seconds = 20;

    public override string Name => "mixer-64";

    public override string Unit => "%";

    public override double Measure()
    {
        var time = new ManualTime();
        using var world = new World(time);
        var output = new PulledOutput();
        var audio = world.Services.Add(new AudioSystem(world, output));
        audio.Mixer.TransitionTo("Large_Reverb", seconds: 0);
        for (int i = 0; i < 64; i++)
            PlaySomething(i);
        time.Advance(1 / 60.0);
        world.RunFrame();
        output.Pull(Seconds);
        long start = Stopwatch.GetTimestamp();
        output.Pull(Seconds);
        // If mixing 20 s of sound takes 0.5 s, the figure is 100 * 0.5 / 20 = 2.5 %.
        return 100 * Stopwatch.GetElapsedTime(start).TotalSeconds / Seconds;
    }

    private static void PlaySomething(int number)
    {
        // Speech, effects and music come at different rates.
        int rate = number % 2 == 0 ? 24000 : 44100;
        // Seeded with its number, so a source gets the same noise in each run.
        var noise = new Random(number);
        float[] samples = [.. Enumerable.Range(0, rate).Select(_ => noise.NextSingle() * 0.1f)];
        var source = new SceneObject("Source").Add<AudioSource>();
        // The sources form a grid of 8 by 8, with x from -4 to 3 and z from 0 to 7. The division
        // drops the remainder: source 13 stands at (1, 0, 1).
        source.Transform.Position = new Vector3(number % 8 - 4, 0, number / 8);
        source.Clip = new AudioClip("noise", samples, channels: 1, rate);
        source.Group = number % 3 == 0 ? MixerGroup.Environmental : MixerGroup.Voices;
        source.SpatialBlend = 1;
        source.Loop = true;
        source.Play();
    }

    private sealed class PulledOutput : IAudioOutput
    {
        private readonly float[] _block = new float[2 * 1024];
        private Render? _render;

        public void Start(Render render) => _render = render;

        public void Advance(double seconds)
        {
        }

        public void Pull(int seconds)
        {
            // The block has room for two channels, so one call covers 1024 samples of each, half
            // the length of the array.
            for (int i = 0; i < seconds * AudioSystem.Rate; i += _block.Length / 2)
                _render!(_block);
        }

        public void Dispose()
        {
        }
    }
}
