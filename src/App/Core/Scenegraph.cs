namespace Mirevo.Core;

/// <summary>Looks up named parts of a layout. The object itself counts, and the nearest level wins.</summary>
public static class Scenegraph
{
    public static SceneObject? Find(SceneObject parent, string name) =>
        parent.Name == name ? parent : parent.FindChild(name);

    /// <summary>The component on the named object itself, not on its children.</summary>
    public static T? GetComponentInChild<T>(SceneObject parent, string name) where T : class =>
        Find(parent, name)?.Find<T>();

    /// <summary>At the end of this frame.</summary>
    public static void DestroyChildren(SceneObject parent)
    {
        foreach (var child in parent.Children)
            child.Destroy();
    }

    public static void DestroyImmediateChildren(SceneObject parent)
    {
        foreach (var child in parent.Children.ToArray())
            child.DestroyNow();
    }
}
