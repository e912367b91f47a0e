using Mirevo.Engine.Audio.Devices;
using Mirevo.Engine.Audio.Mixing;

namespace Mirevo.Engine.Audio;

/// <summary>A world's sound: what its sources play goes through the mixer to the loudspeakers.</summary>
public sealed class AudioSystem : IDisposable
{
    /// <summary>Samples a second in the mix.</summary>
    public const int Rate = 48000;

    private readonly World _world;
    private readonly IAudioOutput _output;
    private readonly MixingDesk _desk = new();

    // Those that stopped stay until they have faded out, and paused ones until they go on or stop.
    private readonly List<AudioSource> _sources = [];

    public AudioSystem(World world, IAudioOutput output)
    {
        _world = world;
        _output = output;
        Mixer = new AudioMixer(world.Tweens);
        world.Phases.Input += Advance;
        world.Phases.Drawing += Publish;
        output.Start(_desk.Render);
    }

    public AudioMixer Mixer { get; }

    internal Analyser Analyser { get; } = new();

    /// <summary>The sound of a world; one that nobody gave loudspeakers is silent and plays on all the same.</summary>
    public static AudioSystem Of(World world) =>
        world.Services.Find<AudioSystem>() ?? world.Services.Add(new AudioSystem(world, new SilentOutput()));

    /// <summary>Something of this group sounds now, and will end by itself.</summary>
    public bool IsHeard(MixerGroup group) => _sources.Exists(source => source.Group == group && source is { Sounds: true, Loop: false });

    /// <summary>Stops all that plays now where it is. It still counts as playing, and new sounds can be heard.</summary>
    public void Hold()
    {
        foreach (var source in _sources)
            source.Hold();
    }

    /// <summary>Lets everything go on that was held.</summary>
    public void Release()
    {
        foreach (var source in _sources)
            source.Release();
    }

    public void Dispose()
    {
        _world.Phases.Input -= Advance;
        _world.Phases.Drawing -= Publish;
        _output.Dispose();
    }

    internal void Add(AudioSource source)
    {
        if (!_sources.Contains(source))
            _sources.Add(source);
    }

    private void Advance() => _output.Advance(_world.Clock.UnscaledDelta);

    private void Publish()
    {
        _sources.RemoveAll(static source => source.IsDone);
        var sheet = _desk.NextSheet;
        var ears = Ears.OfMainCamera();
        sheet.Clear();
        foreach (var source in _sources)
            sheet.Add(source.MakeCue(ears));
        Mixer.WriteTo(sheet);
        _desk.PublishSheet();
    }
}
