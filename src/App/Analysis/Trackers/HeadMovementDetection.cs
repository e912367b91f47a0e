using Mirevo.SceneStaging.Gaze;
using Mirevo.SceneStaging.Rig;

namespace Mirevo.Analysis.Trackers;

/// <summary>Measures how much the learner turns their head.</summary>
public sealed class HeadMovementDetection : Component, ITracker
{
    private Transform? _eyes;
    private Vector3 _lastForward;
    private float _sum;
    private int _count;
    private double _nextTick;
    private bool _isTracking;

    /// <summary>Seconds from one look at the head to the next.</summary>
    public float SamplingRate { get; set; } = 0.5f;

    public void StartTracking()
    {
        _eyes = PlayerRigManager.Instance?.ActiveRig.EyeTransform;
        _lastForward = _eyes?.Forward ?? default;
        (_sum, _count, _nextTick) = (0, 0, World.Clock.Time + SamplingRate);
        _isTracking = true;
    }

    public void PauseTracking() => _isTracking = false;

    public void ResumeTracking() => _isTracking = true;

    public void StopTracking() => _isTracking = false;

    /// <summary>1 for a still head, less the more it turns; 0 if nothing was measured.</summary>
    public float GetHeadMovementAverage() => _count > 0 ? _sum / _count : 0;

    protected override void Update()
    {
        if (!_isTracking || _eyes is null || World.Clock.Time <= _nextTick)
            return;
        _nextTick = World.Clock.Time + SamplingRate;
        _sum += Vector3.Dot(_lastForward, _eyes.Forward);
        _lastForward = _eyes.Forward;
        _count++;
    }
}
