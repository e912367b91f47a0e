using Mirevo.Engine.Audio.Mixing;
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Audio;

/// <summary>Plays a clip, for both ears alike or from the place of its object.</summary>
public sealed class AudioSource : Component
{
    public const int SpectrumLength = 4096;

    private readonly Voice _voice = new();
    private AudioClip? _clip;
    private State _state;
    private int _turn;
    private int _start;
    private int _delay;

    private enum State
    {
        Stopped,
        Playing,
        Paused,

        /// <summary>Stopped together with everything else, and playing as far as others can tell.</summary>
        Held,
    }

    /// <summary>Another clip ends the one that plays.</summary>
    public AudioClip? Clip
    {
        get => _clip;
        set
        {
            if (value == _clip)
                return;
            Stop();
            _clip = value;
        }
    }

    public float Volume { get; set; } = 1;

    /// <summary>Speed: 2 is an octave higher.</summary>
    public float Pitch { get; set; } = 1;

    public bool Loop { get; set; }

    public MixerGroup Group { get; set; }

    /// <summary>Not held together with everything else.</summary>
    public bool GoesOnInPauses { get; set; }

    /// <summary>From 0, the same everywhere, to 1, heard from the object's place.</summary>
    public float SpatialBlend { get; set; }

    /// <summary>Metres. Up to here the sound has its full volume; at twice the distance half of it is left.</summary>
    public float MinDistance { get; set; } = 1;

    /// <summary>Metres. From here on nothing is heard.</summary>
    public float MaxDistance { get; set; } = 500;

    public bool IsPlaying => Now is State.Playing or State.Held;

    /// <summary>Seconds from the start of the clip; 0 once it has ended.</summary>
    public float Time
    {
        get => _clip is null ? 0 : Position / (float)_clip.Rate;
        set
        {
            if (_clip is not null)
                Begin(Math.Clamp((int)(value * _clip.Rate), 0, _clip.Length));
        }
    }

    /// <summary>The mixing thread knows that it stopped, and has faded it out.</summary>
    internal bool IsDone => Now == State.Stopped && _voice.IsSilent && _voice.PositionIn(_turn) is not null;

    internal bool Sounds => Now == State.Playing;

    private State Now => _voice.HasEnded(_turn) ? State.Stopped : _state;

    private int Position => _voice.HasEnded(_turn) ? 0 : (int)(_voice.PositionIn(_turn) ?? _start);

    /// <summary>Starts at <see cref="Time"/>, and a clip that plays already from its beginning.</summary>
    /// <param name="delay">Seconds to wait. It counts as playing meanwhile.</param>
    public void Play(float delay = 0)
    {
        if (!IsRunning)
            Log.Warning("Audio", $"{this} is switched off and stays silent.");
        if (!IsRunning || _clip is not { Length: > 0 })
            return;
        Begin(IsPlaying ? 0 : Position, (int)(delay * AudioSystem.Rate));
        _state = State.Playing;
        AudioSystem.Of(World).Add(this);
    }

    public void Stop()
    {
        Begin(0);
        _state = State.Stopped;
    }

    public void Pause()
    {
        if (IsPlaying)
            _state = State.Paused;
    }

    /// <summary>Goes on after <see cref="Pause"/>.</summary>
    public void Resume()
    {
        if (_state != State.Paused)
            return;
        _state = State.Playing;
        AudioSystem.Of(World).Add(this);
    }

    /// <summary>Gives the newest samples that it played, one channel, before distance and mixer change them.</summary>
    public void ReadOutput(Span<float> samples)
    {
        samples.Clear();
        if (IsPlaying)
            AudioSystem.Of(World).Analyser.ReadOutput(_clip!, Position, Pitch, Loop, Volume, samples);
    }

    /// <summary>Gives the newest sound by frequency, from 0 to half the mix's rate; a pure tone of volume 1 gives 1.</summary>
    /// <param name="amplitudes">At most <see cref="SpectrumLength"/>.</param>
    public void ReadSpectrum(Span<float> amplitudes) => AudioSystem.Of(World).Analyser.ReadSpectrum(this, amplitudes);

    internal void Hold()
    {
        if (Now == State.Playing && !GoesOnInPauses)
            _state = State.Held;
    }

    internal void Release()
    {
        if (_state == State.Held)
            _state = State.Playing;
    }

    internal Cue MakeCue(in Ears ears)
    {
        var (left, right) = SpatialBlend > 0
            ? ears.Hear(Transform.Position, MinDistance, MaxDistance)
            : (1f, 1f);
        return new Cue
        {
            Voice = _voice,
            Clip = _clip,
            Group = Group,
            Turn = _turn,
            Start = _start,
            Delay = _delay,
            Sounds = _state == State.Playing,
            Loops = Loop,
            Pitch = Pitch,
            Left = Volume * float.Lerp(1, left, SpatialBlend),
            Right = Volume * float.Lerp(1, right, SpatialBlend),
        };
    }

    protected override void OnDisable() => Stop();

    private void Begin(int start, int delay = 0)
    {
        _state = Now;
        _turn++;
        _start = start;
        _delay = delay;
    }
}
