namespace Mirevo.Engine.Scenes;

/// <summary>The loaded scenes. New objects without a parent belong to the active one.</summary>
public sealed class SceneSet
{
    private readonly World _world;
    private readonly List<Scene> _loaded = [];

    internal SceneSet(World world)
    {
        _world = world;
        Active = new Scene(world, new SceneTemplate("Main", static _ => { }));
        _loaded.Add(Active);
    }

    /// <summary>Raised after a scene's objects are gone, so that caches can drop what died.</summary>
    public event Action<Scene>? Unloaded;

    public Scene Active { get; set; }

    public IReadOnlyList<Scene> Loaded => _loaded;

    /// <summary>Loads a scene beside the others.</summary>
    public Scene Load(SceneTemplate template, bool makeActive = false)
    {
        var scene = new Scene(_world, template);
        _loaded.Add(scene);
        Build(scene, makeActive);
        return scene;
    }

    public void Unload(Scene scene)
    {
        if (!scene.IsLoaded)
            return;
        if (_loaded.Count == 1)
            throw new InvalidOperationException($"Scene \"{scene.Name}\" is the only one and cannot be unloaded.");
        _loaded.Remove(scene);
        if (Active == scene)
            Active = _loaded[0];
        Clear(scene);
    }

    /// <summary>Replaces everything that is loaded by one scene, which becomes the first and active one.</summary>
    public Scene Replace(SceneTemplate template)
    {
        var old = _loaded.ToArray();
        _loaded.Clear();
        Active = new Scene(_world, template);
        _loaded.Add(Active);
        foreach (var scene in old)
            Clear(scene);
        Build(Active, makeActive: true);
        return Active;
    }

    /// <summary>Unloads everything and builds the first scene anew; static state stays.</summary>
    public Scene ReloadFirst() => Replace(_loaded[0].Template);

    /// <summary>The first component of a type or interface in the loaded scenes.</summary>
    public T? Find<T>(bool inactive = false) where T : class
    {
        foreach (var root in Roots())
        {
            if (root.FindInChildren<T>(inactive) is { } found)
                return found;
        }
        return null;
    }

    public List<T> FindAll<T>(bool inactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var root in Roots())
            root.Collect(found, inactive);
        return found;
    }

    public SceneObject? FindObject(string name) => Search.BreadthFirst(Roots(), name);

    public List<SceneObject> FindTagged(string tag) =>
        [.. Roots().SelectMany(static root => root.Tree()).Where(item => item.Tag == tag && item.ActiveInTree)];

    internal void Clear()
    {
        foreach (var scene in _loaded.ToArray())
            Clear(scene);
    }

    private IEnumerable<SceneObject> Roots() => _loaded.SelectMany(static scene => scene.RootList);

    private void Build(Scene scene, bool makeActive)
    {
        // What the recipe makes without naming a parent belongs to the new scene.
        var before = Active;
        Active = scene;
        try
        {
            scene.Template.Build(scene);
        }
        finally
        {
            if (!makeActive)
                Active = before;
        }
    }

    private void Clear(Scene scene)
    {
        scene.IsLoaded = false;
        foreach (var root in scene.RootList.ToArray())
            root.DestroyNow();
        Unloaded?.Invoke(scene);
    }
}
