namespace Mirevo.SceneStaging.Triggers;

/// <summary>Does something when the learner is asked for a spoken answer, begins it, and ends it.</summary>
public sealed class OnRecordingEvent : Component
{
    public event Action? OnRecordingInitialisedEvents;

    public event Action? OnRecordingStartEvents;

    public event Action? OnRecordingStopEvents;

    // Not only while its object is active: what it calls may hide that, and has to bring it back.
    protected override void OnCreate()
    {
        var moments = RecordingMoments.Of(World);
        moments.Initialised += Initialise;
        moments.Started += Start;
        moments.Stopped += Stop;
    }

    protected override void OnDestroy()
    {
        var moments = RecordingMoments.Of(World);
        moments.Initialised -= Initialise;
        moments.Started -= Start;
        moments.Stopped -= Stop;
    }

    private void Initialise() => Relay(OnRecordingInitialisedEvents);

    private void Start() => Relay(OnRecordingStartEvents);

    private void Stop() => Relay(OnRecordingStopEvents);

    private void Relay(Action? events)
    {
        if (Enabled)
            events?.Invoke();
    }
}
