using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Tests.Audio;

/// <summary>A world whose sound is written down in place of being heard.</summary>
internal sealed class Studio : IDisposable
{
    private readonly TestWorld _test = new();

    public Studio() =>
        Audio = _test.World.Services.Add(new AudioSystem(_test.World, new SilentOutput(block => Heard.AddRange(block))));

    public AudioSystem Audio { get; }

    /// <summary>Left and right side by side.</summary>
    public List<float> Heard { get; } = [];

    public World World => _test.World;

    public List<LogLine> Lines => _test.Lines;

    /// <summary>A pure tone of full volume.</summary>
    public static AudioClip Tone(double seconds, double hertz = 440, int rate = AudioSystem.Rate) => new(
        "tone",
        [.. Enumerable.Range(0, (int)(seconds * rate)).Select(i => (float)Math.Sin(2 * Math.PI * hertz * i / rate))],
        channels: 1,
        rate);

    public AudioSource Play(AudioClip clip, MixerGroup group = MixerGroup.Master, bool loop = false)
    {
        var source = new SceneObject("Source").Add<AudioSource>();
        source.Clip = clip;
        source.Group = group;
        source.Loop = loop;
        source.Play();
        _test.Frame(0);
        return source;
    }

    /// <summary>Runs frames for some time and forgets what was heard before.</summary>
    public void Listen(double seconds)
    {
        Heard.Clear();
        for (double end = World.Clock.UnscaledTime + seconds - 1e-6; World.Clock.UnscaledTime < end;)
            _test.Frame(Math.Min(1 / 60.0, end + 1e-6 - World.Clock.UnscaledTime));
    }

    public void Frame(double seconds = 1 / 60.0) => _test.Frame(seconds);

    /// <summary>Of the left or right ear, as decibels of a full tone.</summary>
    public double Loudness(int ear = 0, double from = 0, double to = double.MaxValue)
    {
        int first = (int)(from * AudioSystem.Rate);
        int last = (int)Math.Min(to * AudioSystem.Rate, Heard.Count / 2);
        double energy = 0;
        for (int i = first; i < last; i++)
            energy += Heard[2 * i + ear] * Heard[2 * i + ear];
        return 10 * Math.Log10(2 * energy / (last - first));
    }

    public void Dispose() => _test.Dispose();
}
