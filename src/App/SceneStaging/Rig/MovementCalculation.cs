using Mirevo.SceneStaging.Gaze;

namespace Mirevo.SceneStaging.Rig;

/// <summary>Measures how fast a hand moves while the learner answers.</summary>
public sealed class MovementCalculation : Component, ITracker
{
    private Vector3 _last;
    private float _distance;
    private float _seconds;
    private bool _isTracking;

    /// <summary>Begins at 0.</summary>
    public void StartTracking()
    {
        _isTracking = true;
        ResetCalculation();
    }

    public void PauseTracking() => _isTracking = false;

    public void ResumeTracking() => _isTracking = true;

    public void StopTracking() => _isTracking = false;

    /// <summary>The way from where hands are measured from to the hand counts as moved.</summary>
    public void ResetCalculation() => (_last, _distance, _seconds) = (Vector3.Zero, 0, 0);

    /// <summary>Metres per second; 0 as long as nothing was measured.</summary>
    public float AverageVelocity() => _seconds > 0 ? _distance / _seconds : 0;

    protected override void Update()
    {
        if (!_isTracking)
            return;
        _distance += Vector3.Distance(Transform.LocalPosition, _last);
        _last = Transform.LocalPosition;
        _seconds += World.Clock.Delta;
    }
}
