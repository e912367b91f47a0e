using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Voice.Sounds;

namespace Mirevo.App.Tests.Voice;

/// <summary>An application with a small bank, whose sound is written down in place of being heard.</summary>
internal sealed class SoundApp : IDisposable
{
    public SoundApp()
    {
        Audio = App.World.Services.Add(new AudioSystem(App.World, new SilentOutput(block => Heard.AddRange(block))));
        Controller = new SceneObject("Sounds").Add(new AudioController
        {
            GeneralAudioBank = new AudioBank(
            [
                new Sound { Name = "short", Clip = Tone("short", 0.5) },
                new Sound { Name = "long", Clip = Tone("long", 2), Volume = 0.5f },
                new Sound { Name = "loop", Clip = Tone("loop", 0.5), Loop = true },
            ]),
        });
    }

    public TestApp App { get; } = new();

    public AudioSystem Audio { get; }

    public AudioController Controller { get; }

    /// <summary>Left and right side by side.</summary>
    public List<float> Heard { get; } = [];

    public static AudioClip Tone(string name, double seconds) => new(
        name,
        [.. Enumerable.Range(0, (int)(seconds * 48000)).Select(static i => MathF.Sin(i * MathF.Tau / 96))], // 500 Hz.
        channels: 1,
        rate: 48000);

    /// <summary>The loudest sample of each hundredth of a second.</summary>
    public List<float> Loudness() => [.. Heard.Chunk(960).Select(static piece => piece.Max())];

    public void Dispose() => App.Dispose();
}
