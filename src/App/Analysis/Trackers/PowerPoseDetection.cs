/*
 * Adds up frame time while both hands pass a set of position checks against the eyes of the active
 * rig. Update asks for the rig anew each frame, so a change of rig is followed, and without one no
 * time is added. Pausing keeps the duration; only StartTracking zeroes it.
 */
using Mirevo.SceneStaging.Gaze;
using Mirevo.SceneStaging.Rig;

namespace Mirevo.Analysis.Trackers;

/// <summary>Measures how long the learner stands with their hands at the hips: low, apart, each on its side.</summary>
public sealed class PowerPoseDetection : Component, ITracker
{
    private bool _isTracking;

    /// <summary>Metres between the hands.</summary>
    public (float Min, float Max) ControllersAcceptableDistanceRange { get; set; } = (0.25f, 0.4f);

    /// <summary>Metres below the eyes.</summary>
    public (float Min, float Max) ControllersAcceptableHeight { get; set; } = (0.4f, 0.7f);

    /// <summary>Seconds.</summary>
    public float PowerPoseDuration { get; private set; }

    public void StartTracking()
    {
        PowerPoseDuration = 0;
        _isTracking = true;
    }

    public void PauseTracking() => _isTracking = false;

    public void ResumeTracking() => _isTracking = true;

    public void StopTracking() => _isTracking = false;

    protected override void Update()
    {
        if (_isTracking && PlayerRigManager.Instance?.ActiveRig is { } rig && IsPowerPose(rig))
            PowerPoseDuration += World.Clock.Delta;
    }

    /// <summary>
    /// With eyes at 1.6 m and the default ranges, both hands must be between 0.9 m and 1.2 m high.
    /// The sides follow the right axis of the eyes, so turning the head can end the pose.
    /// </summary>
    private bool IsPowerPose(PlayerRig rig)
    {
        var eyes = rig.EyeTransform;
        var (left, right) = (rig.LeftHandTarget.Transform.Position, rig.RightHandTarget.Transform.Position);
        return IsWithin(eyes.Position.Y - left.Y, ControllersAcceptableHeight)
            && IsWithin(eyes.Position.Y - right.Y, ControllersAcceptableHeight)
            && IsWithin(Vector3.Distance(left, right), ControllersAcceptableDistanceRange)
            && Vector3.Dot(left - eyes.Position, eyes.Right) < 0
            && Vector3.Dot(right - eyes.Position, eyes.Right) > 0;
    }

    /// <summary>
    /// Both bounds are excluded, so a value equal to Min or Max fails.
    /// </summary>
    private static bool IsWithin(float value, (float Min, float Max) range) => value > range.Min && value < range.Max;
}
