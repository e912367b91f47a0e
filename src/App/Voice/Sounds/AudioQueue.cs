namespace Mirevo.Voice.Sounds;

/// <summary>Plays sounds one after another; each may fade into the next.</summary>
public sealed class AudioQueue : Component
{
    private readonly Queue<AudioInstance> _waiting = new();
    private AudioInstance? _current;
    private AudioInstance? _last;

    public AudioQueue Add(AudioInstance instance)
    {
        _waiting.Enqueue(instance);
        _last = instance;
        return this;
    }

    /// <param name="crossFade">Seconds that the sound before this one and this one share.</param>
    public AudioQueue Add(SoundID id, float crossFade = 0)
    {
        if (AudioController.Instance?.Create(id) is not { } instance)
            return this;
        if (crossFade > 0 && _last.Exists())
            _last.SetFadeOutTime(crossFade);
        return Add(instance.SetFadeInTime(crossFade));
    }

    /// <summary>What plays goes on to its end.</summary>
    public AudioQueue Clear()
    {
        _waiting.Clear();
        return this;
    }

    /// <summary>Ends the current sound; the next one follows by itself.</summary>
    public void Stop() => _current?.Stop();

    protected override void LateUpdate()
    {
        if (_current.Exists() && _current.State == AudioInstance.Status.Playing)
            return;
        do
            _current = _waiting.TryDequeue(out var next) ? next : null;
        while (_current is not null && !_current.Exists());
        _current?.Play();
    }
}
