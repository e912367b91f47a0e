using System.Collections;
using Mirevo.Engine.Physics;
using Mirevo.Engine.Timing;

namespace Mirevo.Engine.Scenes;

/// <summary>
/// Behaviour on a scene object. Override the hooks that are needed; a component costs nothing in the phases it does
/// not override.
/// </summary>
public abstract class Component : SceneItem
{
    private readonly List<Routine> _routines = [];
    private SceneObject? _object;
    private bool _created;
    private bool _enabled = true;

    protected Component() => Hooks = HookTable.Of(GetType());

    public SceneObject Object =>
        _object ?? throw new InvalidOperationException($"{GetType().Name} is not on a scene object yet.");

    public Transform Transform => Object.Transform;

    public World World => Object.World;

    /// <summary>Switches the hooks of this component alone. Its routines go on.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            _enabled = value;
            if (_object.Exists())
                Refresh();
        }
    }

    /// <summary>Enabled, on an object that is active in the tree, and not destroyed.</summary>
    public bool IsRunning { get; private set; }

    internal Hooks Hooks { get; }

    /// <summary>The frame lists that hold this component now.</summary>
    internal Hooks Listed { get; set; }

    internal bool HasStarted { get; set; }

    internal override World? Home => _object?.World;

    /// <summary>Runs the routine to its first wait at once, and then frame by frame.</summary>
    public Routine StartRoutine(IEnumerator steps)
    {
        if (!Object.ActiveInTree || IsDestroyed)
            throw new InvalidOperationException($"{this}: a routine cannot start on an inactive object.");
        _routines.RemoveAll(static routine => routine.IsDone);
        var routine = new Routine(World.Routines, this, steps);
        _routines.Add(routine);
        routine.Begin();
        return routine;
    }

    public void StopRoutines()
    {
        foreach (var routine in _routines.ToArray())
            routine.Stop();
        _routines.RemoveAll(static routine => routine.IsDone);
    }

    public override void DestroyNow()
    {
        if (IsDestroyed)
            return;
        _enabled = false;
        Refresh();
        EndLife();
        _object?.Forget(this);
    }

    public override string ToString() => $"{GetType().Name} on \"{_object?.Path}\"";

    /// <summary>Once, inside the call that makes or first activates the object.</summary>
    protected virtual void OnCreate() { }

    protected virtual void OnEnable() { }

    /// <summary>Once, before the first physics step, update or late update, after the spawning code returned.</summary>
    protected virtual void OnStart() { }

    protected virtual void PhysicsStep() { }

    protected virtual void Update() { }

    protected virtual void LateUpdate() { }

    protected virtual void OnDisable() { }

    protected virtual void OnDestroy() { }

    /// <summary>
    /// Something came into a trigger volume of this object, or this came into another's. One of them has a body.
    /// </summary>
    protected virtual void OnTriggerEnter(Collider other) { }

    /// <summary>It left, or was switched off or destroyed.</summary>
    protected virtual void OnTriggerExit(Collider other) { }

    /// <summary>The body of this object and something else hit each other.</summary>
    protected virtual void OnContact(Contact contact) { }

    /// <summary>The application went to the background (true) or came back.</summary>
    protected virtual void OnPause(bool paused) { }

    protected virtual void OnFocus(bool focused) { }

    protected virtual void OnQuit() { }

    internal virtual void Attach(SceneObject owner) => _object = owner;

    internal void Create()
    {
        if (_created || IsDestroyed || !Object.ActiveInTree)
            return;
        _created = true;
        World.Guard(this, static component => component.OnCreate());
    }

    /// <summary>Brings "running" in line with the switches and calls the hook when it changed.</summary>
    internal void Refresh()
    {
        bool running = _created && _enabled && !IsDestroyed && Object.ActiveInTree;
        if (running == IsRunning)
            return;
        IsRunning = running;
        if (running)
        {
            World.Enlist(this);
            World.Guard(this, static component => component.OnEnable());
        }
        else
        {
            World.Guard(this, static component => component.OnDisable());
        }
    }

    /// <summary>The last hook, and the end of everything that this component still runs.</summary>
    internal void EndLife()
    {
        if (IsDestroyed)
            return;
        IsDestroyed = true;
        StopRoutines();
        if (_created)
            World.Guard(this, static component => component.OnDestroy());
    }

    internal void CallStart() => OnStart();

    internal void CallPhysicsStep() => PhysicsStep();

    internal void CallUpdate() => Update();

    internal void CallLateUpdate() => LateUpdate();

    internal void CallTriggerEnter(Collider other) => OnTriggerEnter(other);

    internal void CallTriggerExit(Collider other) => OnTriggerExit(other);

    internal void CallContact(Contact contact) => OnContact(contact);

    internal void CallPause(bool paused) => OnPause(paused);

    internal void CallFocus(bool focused) => OnFocus(focused);

    internal void CallQuit() => OnQuit();
}
