using Mirevo.Engine;

namespace Mirevo.StepGraph.Activities;

/// <summary>
/// One activity of several within a step, such as a page of a quiz. It is over once it is no longer running, and the
/// <see cref="ActivitiesMachine"/> destroys it then.
/// </summary>
public abstract class ActivityHandler : Component
{
    public ActivityState State { get; protected internal set; }

    internal abstract void SetData(ActivityData data);

    /// <summary>Comes before <see cref="Run"/>, which is called whatever comes out of this.</summary>
    public abstract void Initialise();

    /// <summary>
    /// Begins the work. Override it and call this first; set the state to Done or Failed when the work is finished, however
    /// many frames it takes.
    /// </summary>
    public virtual Task Run()
    {
        State = ActivityState.Running;
        return Task.CompletedTask;
    }

    protected override void OnDestroy() => State = ActivityState.Done;
}

/// <typeparam name="T">What the activity works with.</typeparam>
public abstract class ActivityHandler<T> : ActivityHandler where T : ActivityData
{
    protected T Data { get; private set; } = null!;

    /// <summary>Without valid data the activity has failed.</summary>
    public override void Initialise()
    {
        State = Data.IsValid() ? ActivityState.Initialised : ActivityState.Failed;
        if (State != ActivityState.Failed)
            return;
        Log.Error("Steps", $"{GetType().Name}: Data not set for prefab handler.");
        DashboardReporter.SetUnitMetadata("ACTIVITY_HANDLER", typeof(T).Name);
    }

    internal sealed override void SetData(ActivityData data) =>
        (Data, State) = ((T)data, ActivityState.Instantiated);
}
