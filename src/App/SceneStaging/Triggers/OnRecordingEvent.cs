namespace Mirevo.SceneStaging.Triggers;

/// <summary>Does something when the learner is asked for a spoken answer, begins it, and ends it.</summary>
public sealed class OnRecordingEvent : Component
{
    public event Action? OnRecordingInitialisedEvents;

    public event Action? OnRecordingStartEvents;

    public event Action? OnRecordingStopEvents;

    protected override void OnEnable()
    {
        var moments = RecordingMoments.Of(World);
        moments.Initialised += Initialise;
        moments.Started += Start;
        moments.Stopped += Stop;
    }

    protected override void OnDisable()
    {
        var moments = RecordingMoments.Of(World);
        moments.Initialised -= Initialise;
        moments.Started -= Start;
        moments.Stopped -= Stop;
    }

    private void Initialise() => OnRecordingInitialisedEvents?.Invoke();

    private void Start() => OnRecordingStartEvents?.Invoke();

    private void Stop() => OnRecordingStopEvents?.Invoke();
}
