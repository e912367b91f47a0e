using Mirevo.Engine;

namespace Mirevo.Core;

/// <summary>Tells everybody when a spoken answer of the learner is taken, whichever step takes it.</summary>
public sealed class RecordingMoments
{
    /// <summary>The learner is about to be asked.</summary>
    public event Action? Initialised;

    /// <summary>From now on the answer is taken.</summary>
    public event Action? Started;

    /// <summary>The answer is over, and its last words are still being understood.</summary>
    public event Action? Stopped;

    public static RecordingMoments Of(World world) =>
        world.Services.Find<RecordingMoments>() ?? world.Services.Add(new RecordingMoments());

    public void RaiseInitialised() => Initialised?.Invoke();

    public void RaiseStarted() => Started?.Invoke();

    public void RaiseStopped() => Stopped?.Invoke();
}
