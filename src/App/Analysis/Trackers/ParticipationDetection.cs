/*
 * Averages the microphone's peak level over the frames in which detection is on. Update feeds a
 * sum and a frame count, which DetectionResult divides on request. Starting clears both, while a
 * pause keeps them for a resume.
 */
using Mirevo.Engine;
using Mirevo.SceneStaging.Gaze;
using Mirevo.Voice.Recording;

namespace Mirevo.Analysis.Trackers;

/// <summary>Measures how loudly the learner takes part, pauses included.</summary>
public sealed class ParticipationDetection : Component, ITracker
{
    private float _sum;
    private int _frames;

    public bool DetectionEnabled { get; private set; }

    public void StartTracking()
    {
        ResetDetection();
        DetectionEnabled = true;
    }

    public void PauseTracking() => DetectionEnabled = false;

    public void ResumeTracking() => DetectionEnabled = true;

    public void StopTracking() => DetectionEnabled = false;

    public void ResetDetection() => (_sum, _frames) = (0, 0);

    /// <summary>The mean of <see cref="MVMicrophone.PeakMicLevel"/>; 0 if nothing was measured.</summary>
    public float DetectionResult()
    {
        float result = _frames > 0 ? _sum / _frames : 0;
        Log.Info("Participation", $"Mean level {result} in {_frames} frames");
        return result;
    }

    protected override void Update()
    {
        if (!DetectionEnabled)
            return;
        // Without a microphone the level is 0, yet the frame counts and lowers the mean: 0.4 and 0
        // give 0.2.
        _sum += MVMicrophone.Instance?.PeakMicLevel ?? 0;
        _frames++;
    }
}
