using Mirevo.Engine;
using Mirevo.Engine.Audio;
using Mirevo.Voice.Surroundings;

namespace Mirevo.Voice.Sounds;

/// <summary>
/// Plays the short sounds of the application by name: those of the scene's bank, and for other names the general ones.
/// Where no bank has a sound, nothing plays and the result is null.
/// </summary>
public sealed class AudioController : Component
{
    private readonly List<AudioInstance> _instances = [];
    private AudioBank? _sceneBank;
    private Mixer? _mixer;

    /// <summary>The musical keys, in half tones.</summary>
    public enum Key
    {
        A,
        Bb,
        B,
        C,
        Db,
        D,
        Eb,
        E,
        F,
        Gb,
        G,
        Ab,
    }

    /// <summary>The one that was enabled last.</summary>
    public static AudioController? Instance => Active.Of(World.Current).Controller;

    public required AudioBank GeneralAudioBank { get; init; }

    /// <summary>Logs names that are in no bank.</summary>
    public bool ThrowErrors { get; set; }

    public Mixer Mixer => _mixer ??= new Mixer(AudioSystem.Of(World).Mixer);

    /// <summary>A number for a name, the same in every run (FNV-1a).</summary>
    public static int NameToHash(string name)
    {
        uint hash = 2166136261;
        foreach (char letter in name)
            hash = (hash ^ letter) * 16777619;
        return (int)hash;
    }

    /// <summary>The pitch that brings a sound from one key to another.</summary>
    public static float ScaleToPitch(Key source, Key destination) => ScaleToPitchRelative(destination - source);

    public static float ScaleToPitchRelative(int semitones) => MathF.Pow(1.05946f, semitones);

    public void LoadBank(AudioBank bank) => _sceneBank = bank;

    /// <summary>Plays for both ears alike, as an interface sound.</summary>
    public AudioInstance? PlayUI(SoundID id) => Play(id);

    /// <param name="fadeIn">Seconds.</param>
    public AudioInstance? Play(SoundID id, float fadeIn = 0) => Create(id)?.Play(fadeIn);

    public AudioInstance? Play(SoundID id, Vector3 position, float fadeIn = 0) => Create(id, position)?.Play(fadeIn);

    /// <param name="tracking">The sound stays with this object.</param>
    public AudioInstance? Play(SoundID id, SceneObject tracking, float fadeIn = 0) => Create(id, tracking)?.Play(fadeIn);

    /// <param name="source">Belongs to the caller, and stays when the sound is over.</param>
    public AudioInstance? Play(SoundID id, AudioSource source, float fadeIn = 0) => Create(id, source)?.Play(fadeIn);

    /// <summary>Prepares a sound; <see cref="AudioInstance.Play()"/> starts it.</summary>
    public AudioInstance? Create(SoundID id) => CreateBase(id, tracking: null);

    public AudioInstance? Create(SoundID id, Vector3 position)
    {
        var instance = CreateBase(id, tracking: null);
        instance?.Transform.Position = position;
        return instance;
    }

    public AudioInstance? Create(SoundID id, SceneObject tracking)
    {
        var instance = CreateBase(id, tracking);
        instance?.Transform.Position = tracking.Transform.Position;
        return instance;
    }

    public AudioInstance? Create(SoundID id, AudioSource source)
    {
        if (GetSound(id) is not { } sound)
            return null;
        InitAudioSourceWithSound(source, sound);
        return MakeObject(id, sound).Add(new AudioInstance { ID = id, Source = source, Volume = sound.Volume });
    }

    /// <summary>One of the variants, by chance. A scene's bank hides all general ones of the same name.</summary>
    public Sound? GetSound(SoundID id)
    {
        var bank = _sceneBank?.Contains(id) == true ? _sceneBank : GeneralAudioBank;
        if (bank.Contains(id))
            return bank.GetSound(id, Random.Shared.Next(9999));
        if (ThrowErrors)
            Log.Error("Sounds", $"Cannot find soundID = {id}");
        return null;
    }

    /// <summary>The oldest that lives.</summary>
    public AudioInstance? GetInstanceFor(SoundID id) => _instances.Find(instance => instance.ID == id && instance.Exists());

    public bool IsPlayingSound(SoundID id) => GetInstanceFor(id) is not null;

    protected override void OnEnable() => Active.Of(World).Controller = this;

    protected override void OnStart() => Mixer.RestoreVolumes();

    protected override void OnDisable()
    {
        if (Instance == this)
            Active.Of(World).Controller = null;
    }

    /// <summary>Prepares somebody's own source to play a sound.</summary>
    public static void InitAudioSourceWithSound(AudioSource source, Sound sound)
    {
        source.Clip = sound.Clip;
        source.Volume = sound.Volume;
        source.Loop = sound.Loop;
        source.Group = Mixer.GetAudioMixerGroup(sound.MixerGroup);
    }

    private AudioInstance? CreateBase(SoundID id, SceneObject? tracking)
    {
        if (GetSound(id) is not { } sound)
            return null;
        var item = MakeObject(id, sound);
        var source = item.Add<AudioSource>();
        InitAudioSourceWithSound(source, sound);
        source.Group = tracking is null ? MixerGroup.UI : MixerGroup.Environmental;
        source.SpatialBlend = tracking is not null && AudioSpatialization.Enabled ? 1 : 0;
        var instance = new AudioInstance { ID = id, Source = source, Volume = sound.Volume, Tracking = tracking };
        _instances.RemoveAll(static old => !old.Exists());
        _instances.Add(instance);
        return item.Add(instance);
    }

    private SceneObject MakeObject(SoundID id, Sound sound) => new($"Audio_{id}_{sound.Clip.Name}", Object);

    private sealed class Active
    {
        public AudioController? Controller { get; set; }

        public static Active Of(World world) => world.Services.Find<Active>() ?? world.Services.Add(new Active());
    }
}
