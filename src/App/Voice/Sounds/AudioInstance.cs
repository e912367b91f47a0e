/*
 * Accompanies one sound from its start to its removal. Play sets the source going, and Update then
 * watches it each frame: Follow decides when to stop, and once the source has fallen silent the
 * object is destroyed. Stop either ends the sound at once or fades it first, and both ways lead to
 * EndPlaying. The source may belong to somebody else and vanish earlier, which is why its
 * existence is checked before it is stopped.
 */
using System.Collections;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Timing;

namespace Mirevo.Voice.Sounds;

/// <summary>One sound that was started by name. It fades, counts its loops, and removes itself when it is over.</summary>
public sealed class AudioInstance : Component
{
    /// <summary>
    /// Keeps a sound that still waits for its delay from being taken for one that is over.
    /// </summary>
    private bool _startedPlaying;
    /// <summary>
    /// Set by the first Stop, so that Follow does not begin the fade-out anew in each frame.
    /// </summary>
    private bool _completed;
    private int _loops;
    private float _lastTime;

    public enum Status
    {
        Waiting,
        Playing,
        Stopping,
        Stopped,
    }

    public required SoundID ID { get; init; }

    public required AudioSource Source { get; init; }

    /// <summary>Where a fade-in ends.</summary>
    public required float Volume { get; set; }

    /// <summary>The sound follows this object.</summary>
    public SceneObject? Tracking { get; init; }

    public bool DestroyOnComplete { get; set; } = true;

    public Status State { get; private set; }

    /// <summary>Seconds.</summary>
    public float FadeInTime { get; private set; }

    /// <summary>Seconds. The fade begins so long before the clip's end; a loop ends with its first round then.</summary>
    public float FadeOutTime { get; private set; }

    /// <summary>Rounds after which a loop stops; -1 for none.</summary>
    public int LoopCount { get; private set; } = -1;

    public AudioInstance Play(float fadeIn) => SetFadeInTime(fadeIn).Play();

    public AudioInstance Play()
    {
        State = Status.Playing;
        // Must come before FadeTo, which takes the source's current volume as its starting point.
        Source.Volume = FadeInTime > 0 ? 0 : Volume;
        if (FadeInTime > 0)
            FadeTo(Volume, FadeInTime);
        Source.Play();
        return this;
    }

    public AudioInstance PlayAfterDelay(float seconds)
    {
        StartRoutine(PlayAfterCR(seconds));
        return this;
    }

    public AudioInstance Stop(float fadeOut) => SetFadeOutTime(fadeOut).Stop();

    public AudioInstance Stop()
    {
        _completed = true;
        if (FadeOutTime > 0 && Source.Exists())
        {
            State = Status.Stopping;
            FadeTo(0, FadeOutTime).Then(EndPlaying);
        }
        else
        {
            EndPlaying();
        }
        return this;
    }

    public AudioInstance SetVolume(float value)
    {
        // Kept as the target of a later fade-in, too. A fade that is still running goes on writing
        // over the source's volume.
        Volume = value;
        Source.Volume = value;
        return this;
    }

    public AudioInstance SetFadeInTime(float seconds)
    {
        FadeInTime = seconds;
        return this;
    }

    public AudioInstance SetFadeOutTime(float seconds)
    {
        FadeOutTime = seconds;
        return this;
    }

    public AudioInstance SetLoopCount(int count)
    {
        LoopCount = count;
        return this;
    }

    public AudioInstance SetPitch(float pitch)
    {
        Source.Pitch = pitch;
        return this;
    }

    /// <summary>Makes repeated sounds differ a little.</summary>
    public AudioInstance Randomise(float volumeVariance, float pitchVariance)
    {
        Source.Randomise(volumeVariance, pitchVariance);
        return this;
    }

    /// <summary>As long as the clip is.</summary>
    public IEnumerator Wait()
    {
        // Counts one round of the clip, regardless of loops and pitch.
        yield return Engine.Timing.Wait.Seconds(Source.Clip!.Seconds);
    }

    protected override void Update()
    {
        if (Tracking.Exists())
            Transform.Position = Tracking.Transform.Position;
        bool isPlaying = Source.Exists() && Source.IsPlaying;
        if (DestroyOnComplete && _startedPlaying && !isPlaying)
        {
            EndPlaying(); // A clip may end a moment before its fade.
            Object.Destroy();
        }
        _startedPlaying |= isPlaying;
        if (_startedPlaying && !_completed)
            Follow(isPlaying);
    }

    private void Follow(bool isPlaying)
    {
        // With a clip of 3 seconds and a fade-out of 0.5, this stops at 2.5, so the fade ends with
        // the clip.
        if (!isPlaying || Source.Time >= Source.Clip!.Seconds - FadeOutTime)
        {
            Stop();
            return;
        }
        // A time smaller than in the last frame means that the loop has begun again. With
        // LoopCount 3, the third such jump stops it, after three full rounds; -1 is never reached,
        // as the count goes up from 0.
        if (Source.Loop && Source.Time < _lastTime && ++_loops == LoopCount)
            Stop();
        _lastTime = Source.Time;
    }

    private IEnumerator PlayAfterCR(float seconds)
    {
        yield return Engine.Timing.Wait.Seconds(seconds);
        Play();
    }

    /// <summary>
    /// Starts from the volume of this moment, so a stop during a fade-in goes down from there
    /// without a jump.
    /// </summary>
    private Tween<float> FadeTo(float volume, float seconds) =>
        Tween.Float(Source.Volume, volume, seconds, value => Source.Volume = value).For(this);

    /// <summary>
    /// May run twice, after a fade and again from Update; the second run changes nothing.
    /// </summary>
    private void EndPlaying()
    {
        if (Source.Exists())
            Source.Stop();
        State = Status.Stopped;
    }
}
