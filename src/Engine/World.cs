using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;

namespace Mirevo.Engine;

/// <summary>
/// One running application: its scenes, clock, routines and tasks, and the order of a frame. It belongs to the thread
/// that made it; tests run one each, side by side.
/// </summary>
public sealed class World : IDisposable
{
    [ThreadStatic]
    private static World? _current;

    private readonly HookList _starting = new(Hooks.Start, static component => component.CallStart());
    private readonly HookList _physics = new(Hooks.PhysicsStep, static component => component.CallPhysicsStep());
    private readonly HookList _updating = new(Hooks.Update, static component => component.CallUpdate());
    private readonly HookList _lateUpdating = new(Hooks.LateUpdate, static component => component.CallLateUpdate());
    private readonly List<SceneItem> _leaving = [];
    private readonly SynchronizationContext? _outerContext = SynchronizationContext.Current;

    /// <param name="time">Where all clocks read the time; tests and benchmarks pass a <see cref="ManualTime"/>.</param>
    public World(TimeProvider? time = null)
    {
        if (_current is not null)
            throw new InvalidOperationException("This thread already runs a world: dispose of that one first.");
        _current = this;
        Clock = new Clock(time ?? TimeProvider.System);
        Tasks = new TaskPump(this);
        Routines = new RoutineRunner(this);
        Tweens = new TweenRunner(Clock);
        Scenes = new SceneSet(this);
        SynchronizationContext.SetSynchronizationContext(Tasks);
    }

    /// <summary>The world of this thread. Background work has none: give it values and let it return values.</summary>
    public static World Current =>
        _current ?? throw new InvalidOperationException("No world runs on this thread.");

    public static bool IsOnThisThread => _current is not null;

    public Clock Clock { get; }

    public SceneSet Scenes { get; }

    public RoutineRunner Routines { get; }

    public TaskPump Tasks { get; }

    public TweenRunner Tweens { get; }

    public ServiceSet Services { get; } = new();

    /// <summary>The parts of a frame that other subsystems fill.</summary>
    public FramePhases Phases { get; } = new();

    /// <summary>An exception in a hook or routine ends the run (debug builds, tests) instead of being logged.</summary>
    public bool StopsOnErrors { get; set; } =
#if DEBUG
        true;
#else
        false;
#endif

    public bool IsQuitting { get; private set; }

    /// <summary>Runs one frame, drawing included.</summary>
    public void RunFrame()
    {
        Clock.Advance();
        Phases.RunInput();
        RunPhysics();
        _starting.RunOnce(this);
        _updating.Run(this);
        Tweens.Run();
        Routines.Run();
        Tasks.Pump();
        Phases.RunAnimation();
        Phases.RunInverseKinematics();
        _starting.RunOnce(this);
        _lateUpdating.Run(this);
        Phases.RunInterface();
        Phases.RunDrawing();
        Routines.RunEndOfFrame();
        DestroyLeaving();
    }

    /// <summary>Tells every component that the application went to the background or came back.</summary>
    public void SetPaused(bool paused)
    {
        foreach (var component in Scenes.FindAll<Component>())
            Guard(component, paused ? static item => item.CallPause(true) : static item => item.CallPause(false));
    }

    public void SetFocus(bool focused)
    {
        foreach (var component in Scenes.FindAll<Component>())
            Guard(component, focused ? static item => item.CallFocus(true) : static item => item.CallFocus(false));
    }

    /// <summary>Tells every component and ends the main loop after this frame.</summary>
    public void Quit()
    {
        if (IsQuitting)
            return;
        IsQuitting = true;
        foreach (var component in Scenes.FindAll<Component>())
            Guard(component, static item => item.CallQuit());
    }

    public void Dispose()
    {
        if (_current != this)
            return;
        try
        {
            Scenes.Clear();
            Services.Dispose();
        }
        finally
        {
            LetGo();
            SynchronizationContext.SetSynchronizationContext(_outerContext);
            _current = null;
        }
    }

    /// <summary>Connections and timers of the system may keep a world that has ended. Then they keep nothing but that.</summary>
    private void LetGo()
    {
        foreach (var hooks in new[] { _starting, _physics, _updating, _lateUpdating })
            hooks.Clear();
        _leaving.Clear();
        Tweens.Clear();
        Routines.Clear();
        Tasks.Clear();
        Phases.Clear();
    }

    internal void DestroyAtEndOfFrame(SceneItem item) => _leaving.Add(item);

    internal void Enlist(Component component)
    {
        if (!component.HasStarted)
            _starting.Add(component);
        _physics.Add(component);
        _updating.Add(component);
        _lateUpdating.Add(component);
    }

    /// <summary>Calls a hook; what it throws is logged with the component's name.</summary>
    internal void Guard(Component component, Action<Component> hook)
    {
        try
        {
            hook(component);
        }
        catch (Exception error) when (!StopsOnErrors)
        {
            Log.Error("Scene", $"{component} failed", error);
        }
    }

    private void RunPhysics()
    {
        for (int steps = Clock.TakePhysicsSteps(); steps > 0; steps--)
        {
            _starting.RunOnce(this);
            _physics.Run(this);
            Phases.RunPhysics();
        }
    }

    private void DestroyLeaving()
    {
        // A hook may ask for more while this runs.
        for (int i = 0; i < _leaving.Count; i++)
            _leaving[i].DestroyNow();
        _leaving.Clear();
    }
}
