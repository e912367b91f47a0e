namespace Mirevo.Engine.Scenes;

/// <summary>
/// Look-ups in an object's tree. "Get" throws and names what is missing, "Find" gives null; components come in tree
/// order, and those on inactive objects only where asked.
/// </summary>
public static class Search
{
    public static T Get<T>(this SceneObject item) where T : class =>
        item.Find<T>() ?? throw new InvalidOperationException($"{item} has no {typeof(T).Name}.");

    public static T? Find<T>(this SceneObject item) where T : class
    {
        foreach (var component in item.ComponentList)
        {
            if (component is T found)
                return found;
        }
        return null;
    }

    public static T GetOrAdd<T>(this SceneObject item) where T : Component, new() => item.Find<T>() ?? item.Add<T>();

    /// <summary>The first on the object itself or below it.</summary>
    public static T? FindInChildren<T>(this SceneObject item, bool inactive = false) where T : class
    {
        if (!inactive && !item.ActiveInTree)
            return null;
        if (item.Find<T>() is { } own)
            return own;
        foreach (var child in item.Children)
        {
            if (child.FindInChildren<T>(inactive) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>The nearest on the object itself or above it.</summary>
    public static T? FindInParents<T>(this SceneObject item, bool inactive = false) where T : class
    {
        for (var at = item; at is not null; at = at.Parent)
        {
            if ((inactive || at.ActiveInTree) && at.Find<T>() is { } found)
                return found;
        }
        return null;
    }

    public static List<T> FindAllInChildren<T>(this SceneObject item, bool inactive = false) where T : class
    {
        var found = new List<T>();
        item.Collect(found, inactive);
        return found;
    }

    /// <summary>The object and everything below it, in tree order.</summary>
    public static List<SceneObject> Tree(this SceneObject item)
    {
        var all = new List<SceneObject> { item };
        AddBelow(item, all);
        return all;
    }

    /// <summary>The nearest object below this one with exactly this name, level by level.</summary>
    public static SceneObject? FindChild(this SceneObject item, string name) => BreadthFirst(item.Children, name);

    public static SceneObject GetChild(this SceneObject item, string name) =>
        item.FindChild(name) ?? throw new InvalidOperationException($"{item} has no child \"{name}\".");

    /// <summary>The object at a path of names below this one, such as "Panel/Title".</summary>
    public static SceneObject? FindPath(this SceneObject item, string path) => Follow(item.Children, path);

    internal static SceneObject? BreadthFirst(IEnumerable<SceneObject> level, string name)
    {
        var waiting = new Queue<SceneObject>(level);
        while (waiting.TryDequeue(out var at))
        {
            if (at.Name == name)
                return at;
            foreach (var child in at.Children)
                waiting.Enqueue(child);
        }
        return null;
    }

    internal static SceneObject? Follow(IEnumerable<SceneObject> level, string path)
    {
        SceneObject? at = null;
        foreach (string name in path.Split('/'))
        {
            at = level.FirstOrDefault(item => item.Name == name);
            if (at is null)
                return null;
            level = at.Children;
        }
        return at;
    }

    internal static void Collect<T>(this SceneObject item, List<T> found, bool inactive) where T : class
    {
        if (!inactive && !item.ActiveInTree)
            return;
        foreach (var component in item.Components)
        {
            if (component is T match)
                found.Add(match);
        }
        foreach (var child in item.Children)
            child.Collect(found, inactive);
    }

    private static void AddBelow(SceneObject item, List<SceneObject> all)
    {
        foreach (var child in item.Children)
        {
            all.Add(child);
            AddBelow(child, all);
        }
    }
}
