namespace Mirevo.SceneStaging.Gaze;

/// <summary>Measures something while the learner answers. Results stay readable after it has stopped.</summary>
public interface ITracker
{
    void StartTracking();

    void PauseTracking();

    void ResumeTracking();

    void StopTracking();
}
