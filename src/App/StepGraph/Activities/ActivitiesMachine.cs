using Mirevo.Engine;
using Mirevo.Engine.Timing;

namespace Mirevo.StepGraph.Activities;

/// <summary>What makes an activity's objects, with its handler at the root, and what it works with.</summary>
public sealed record Activity(Template Prefab, ActivityData Data);

/// <summary>Runs activities one after another. The sequence that owns it disposes of it.</summary>
public sealed class ActivitiesMachine : IDisposable
{
    private const int PollMilliseconds = 100;

    private IReadOnlyList<Activity> _activities = [];
    private SceneObject? _parent;
    private SceneObject? _current;
    private CancellationTokenSource _run = new();

    /// <summary>Owners look at this in each frame to learn that all is done.</summary>
    public bool MachineRunning { get; private set; }

    /// <param name="overrideParent">Where the objects go, if not below the steps.</param>
    public void InitialiseMachine(IReadOnlyList<Activity> activities, SceneObject? overrideParent = null) =>
        (_activities, _parent) = (activities, overrideParent);

    public void StartMachine()
    {
        StopMachine();
        _run = new CancellationTokenSource();
        MachineRunning = true;
        RunAll(_run.Token).Forget("Running activities");
    }

    public void StopMachine()
    {
        _run.Cancel();
        Finish();
    }

    public void Dispose() => StopMachine();

    private async Task RunAll(CancellationToken token)
    {
        try
        {
            await RunEach(token);
        }
        finally
        {
            if (!token.IsCancellationRequested) // Otherwise others may run already.
                Finish();
        }
    }

    private async Task RunEach(CancellationToken token)
    {
        foreach (var (prefab, data) in _activities)
        {
            _current?.Destroy();
            _current = prefab.Instantiate(_parent ?? StepSequencer.Instance!.Object);
            if (_current.Find<ActivityHandler>() is not { } handler)
            {
                Log.Error("Steps", $"\"{prefab.Name}\" has no activity handler: the activities end here.");
                break;
            }
            Run(handler, data).Forget(prefab.Name);
            while (handler.State == ActivityState.Running)
                await MVAsyncUtilities.Delay(PollMilliseconds, token);
        }
    }

    /// <summary>One that throws has failed; the others go on.</summary>
    private static async Task Run(ActivityHandler handler, ActivityData data)
    {
        try
        {
            handler.SetData(data);
            handler.Initialise();
            await handler.Run();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Log.Error("Steps", $"{handler} failed", error);
            handler.State = ActivityState.Failed;
        }
    }

    private void Finish()
    {
        _current?.Destroy();
        _current = null;
        MachineRunning = false;
    }
}
