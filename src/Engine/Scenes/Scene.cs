namespace Mirevo.Engine.Scenes;

/// <summary>A named recipe for a scene.</summary>
public sealed record SceneTemplate(string Name, Action<Scene> Build);

/// <summary>A loaded scene: a forest of objects that go when it is unloaded.</summary>
public sealed class Scene
{
    internal Scene(World world, SceneTemplate template)
    {
        World = world;
        Template = template;
    }

    public string Name => Template.Name;

    public World World { get; }

    public bool IsLoaded { get; internal set; } = true;

    public IReadOnlyList<SceneObject> Roots => RootList;

    internal SceneTemplate Template { get; }

    internal List<SceneObject> RootList { get; } = [];
}
