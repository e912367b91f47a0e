namespace Mirevo.Engine.Animation;

/// <summary>A clip as it plays on a person.</summary>
public sealed class PlayState
{
    private bool _hasEnded;

    internal PlayState(Clip clip)
    {
        Clip = clip;
        Loops = clip.Loops;
    }

    public Clip Clip { get; }

    public float Length => Clip.Length;

    /// <summary>Seconds into the clip.</summary>
    public float Time { get; set; }

    public float Speed { get; set; } = 1;

    public bool Loops { get; set; }

    public bool IsPaused { get; set; }

    /// <summary>Share in the pose of its layer, 0 to 1. All shares of a layer add up to 1.</summary>
    public float Weight { get; internal set; }

    /// <summary>Called once, when a clip that does not loop arrives at its end and still is the newest.</summary>
    public Action? WhenEnded { get; set; }

    /// <summary>Share among the states that the newest one replaces.</summary>
    internal float ShareOfRest { get; set; }

    internal void Advance(float seconds)
    {
        if (IsPaused)
            return;
        Time += seconds * Speed;
        if (Loops && Length > 0)
            Time -= MathF.Floor(Time / Length) * Length;
        else
            Time = Math.Clamp(Time, 0, Length);
    }

    internal void EndIfDue()
    {
        if (_hasEnded || Loops || Time < Length)
            return;
        _hasEnded = true;
        WhenEnded?.Invoke();
    }

    /// <summary>Goes on after a pause, or from the start if it was over.</summary>
    internal void Resume()
    {
        IsPaused = false;
        if (!_hasEnded)
            return;
        _hasEnded = false;
        Time = 0;
    }
}
