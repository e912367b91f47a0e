namespace Mirevo.Engine.Scenes;

/// <summary>A named node of a scene's tree: a place in space, children in order, and components.</summary>
public sealed class SceneObject : SceneItem
{
    private readonly List<SceneObject> _children = [];
    private readonly List<Component> _components = [];
    private bool _activeSelf = true;
    private bool _held;

    /// <summary>Makes an object below the parent, or at the top of the active scene.</summary>
    public SceneObject(string name, SceneObject? parent = null)
        : this(name, parent?.Scene ?? World.Current.Scenes.Active, parent, held: false)
    {
    }

    public SceneObject(string name, Scene scene)
        : this(name, scene, parent: null, held: false)
    {
    }

    internal SceneObject(string name, Scene scene, SceneObject? parent, bool held)
    {
        Name = name;
        Scene = scene;
        Parent = parent;
        _held = held;
        Transform = new Transform(this);
        Siblings.Add(this);
        ActiveInTree = ShouldBeActive;
        TellParent();
    }

    public string Name { get; set; }

    public string Tag { get; set; } = "";

    /// <summary>0 to 31; cameras, lights and rays choose by it.</summary>
    public int Layer { get; set; }

    public Scene Scene { get; private set; }

    public World World => Scene.World;

    public SceneObject? Parent { get; private set; }

    public Transform Transform { get; }

    public IReadOnlyList<SceneObject> Children => _children;

    public IReadOnlyList<Component> Components => _components;

    /// <summary>This object's own switch; an inactive parent switches it off all the same.</summary>
    public bool ActiveSelf
    {
        get => _activeSelf;
        set
        {
            if (_activeSelf == value)
                return;
            _activeSelf = value;
            TellParent();
            RefreshActive();
        }
    }

    public bool ActiveInTree { get; private set; }

    /// <summary>Place among the siblings, from 0.</summary>
    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            Siblings.Remove(this);
            Siblings.Insert(Math.Clamp(value, 0, Siblings.Count), this);
            TellParent();
        }
    }

    /// <summary>Names from the root to here, joined by "/".</summary>
    public string Path => Parent is null ? Name : $"{Parent.Path}/{Name}";

    internal override World? Home => Scene.World;

    // PERF: going through these allocates nothing, unlike the public views of them.
    internal List<SceneObject> ChildList => _children;

    internal List<Component> ComponentList => _components;

    internal IObjectWatcher? Watcher { get; set; }

    private List<SceneObject> Siblings => Parent?._children ?? Scene.RootList;

    private bool ShouldBeActive => _activeSelf && !_held && !IsDestroyed && Parent is not { ActiveInTree: false };

    public T Add<T>() where T : Component, new() => Add(new T());

    /// <param name="fill">Sets what can only be set where the component stands, before any hook runs.</param>
    public T Add<T>(T component, Action<T>? fill = null) where T : Component
    {
        component.Attach(this);
        fill?.Invoke(component);
        _components.Add(component);
        component.Create();
        component.Refresh();
        return component;
    }

    /// <summary>Moves this below another object, or to the top of its scene.</summary>
    /// <param name="keepWorld">Stay in place in the world; otherwise keep the local placement.</param>
    public void SetParent(SceneObject? parent, bool keepWorld = true)
    {
        for (var ancestor = parent; ancestor is not null; ancestor = ancestor.Parent)
        {
            if (ancestor == this)
                throw new InvalidOperationException($"\"{Path}\" cannot move below itself (\"{parent!.Path}\").");
        }
        var (position, rotation, scale) = (Transform.Position, Transform.Rotation, Transform.Scale);
        Siblings.Remove(this);
        TellParent();
        Parent = parent;
        if (parent is not null && parent.Scene != Scene)
            MoveToScene(parent.Scene);
        Siblings.Add(this);
        TellParent();
        Transform.MarkMoved();
        if (keepWorld)
            Transform.Place(position, rotation, scale);
        RefreshActive();
    }

    public override void DestroyNow()
    {
        if (IsDestroyed)
            return;
        Siblings.Remove(this);
        TellParent();
        var components = this.FindAllInChildren<Component>(inactive: true);
        var objects = this.Tree();
        foreach (var item in objects)
            item.ActiveInTree = false;
        foreach (var component in components)
            component.Refresh();
        foreach (var item in objects)
            item.IsDestroyed = true;
        foreach (var component in components)
            component.EndLife();
    }

    public override string ToString() => $"\"{Path}\"";

    /// <summary>Ends the time in which a template fills this object: from here on it is as active as it says.</summary>
    internal void Release()
    {
        _held = false;
        RefreshActive();
    }

    /// <summary>Calls a hook of all running components here; they may add and remove others meanwhile.</summary>
    internal void Tell(Action<Component> hook)
    {
        foreach (var component in _components.ToArray())
        {
            if (component.IsRunning)
                World.Guard(component, hook);
        }
    }

    internal void Forget(Component component) => _components.Remove(component);

    protected override void OnLeaving() => TellParent();

    private void TellParent() => Parent?.Watcher?.OnChildrenChanged();

    private void MoveToScene(Scene scene)
    {
        foreach (var item in this.Tree())
            item.Scene = scene;
    }

    private void RefreshActive()
    {
        if (ActiveInTree == ShouldBeActive)
            return;
        // All switches first, then all hooks: a hook sees the whole tree as it will be.
        var components = new List<Component>();
        Switch(components);
        foreach (var component in components)
            component.Create();
        foreach (var component in components)
        {
            component.Refresh();
            if (!component.Object.ActiveInTree)
                component.StopRoutines();
        }
    }

    private void Switch(List<Component> changed)
    {
        if (ActiveInTree == ShouldBeActive)
            return;
        ActiveInTree = !ActiveInTree;
        changed.AddRange(_components);
        foreach (var child in _children)
            child.Switch(changed);
    }
}
