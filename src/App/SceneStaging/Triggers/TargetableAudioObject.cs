/*
 * Turns script commands, whatever their case, into volume tweens on the object's AudioSource.
 * OnCreate remembers the source's volume as the level to which "play" rises; "stop" sinks to 0 and
 * stops the source once the tween is done. Other commands are only logged.
 */
using Mirevo.Engine.Audio;
using Mirevo.Engine.Timing;

namespace Mirevo.SceneStaging.Triggers;

/// <summary>Lets scripts fade the sound on its object in with "play" and out with "stop".</summary>
public sealed class TargetableAudioObject : ScriptTarget
{
    private ITween? _fade;
    private float _volume;

    /// <summary>Seconds.</summary>
    public float FadeInOutTime { get; init; } = 2;

    /// <summary>Empty for the name of the object.</summary>
    public string Path { get; init; } = "";

    private AudioSource Source => Object.Get<AudioSource>();

    public override string GetName() => Path.Length > 0 ? Path : base.GetName();

    public override void SetCommand(string command)
    {
        if (command.Equals("play", StringComparison.OrdinalIgnoreCase))
            Play();
        else if (command.Equals("stop", StringComparison.OrdinalIgnoreCase))
            Fade(0).Then(Source.Stop);
        else
            MVLogger.Log($"Unknown action of {command} sent");
    }

    protected override void OnCreate() => _volume = Source.Volume;

    private void Play()
    {
        // Only a source at rest starts from silence. One that is still fading out keeps playing
        // and rises from the volume it has reached.
        if (!Source.IsPlaying)
        {
            Source.Volume = 0;
            Source.Play();
        }
        Fade(_volume);
    }

    private Tween<float> Fade(float volume)
    {
        // Without this, the old and the new tween would both write the volume.
        _fade?.Kill();
        var fade = Tween.Float(Source.Volume, volume, FadeInOutTime, value => Source.Volume = value).For(this);
        _fade = fade;
        return fade;
    }
}
