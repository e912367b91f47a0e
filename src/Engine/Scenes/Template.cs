namespace Mirevo.Engine.Scenes;

/// <summary>A named recipe for an object tree.</summary>
/// <param name="build">Fills the new root; hooks run once it has returned.</param>
public sealed class Template(string name, Action<SceneObject> build)
{
    public string Name { get; } = name;

    /// <summary>
    /// Makes the tree. Its "created" and "enabled" hooks have run when this returns; "started" follows later and sees
    /// the fields that the caller sets now.
    /// </summary>
    public SceneObject Instantiate(SceneObject? parent = null)
    {
        var root = new SceneObject(Name, parent?.Scene ?? World.Current.Scenes.Active, parent, held: true);
        build(root);
        root.Release();
        return root;
    }

    /// <summary>Makes the tree and gives the component on its root that the caller works with.</summary>
    public T Instantiate<T>(SceneObject? parent = null) where T : class => Instantiate(parent).Get<T>();
}
