using Mirevo.Engine;

namespace Mirevo.Core;

/// <summary>Base of the scene managers: each type has one object in the scene, which everybody finds here.</summary>
public abstract class Singleton<T> : Component where T : Singleton<T>
{
    /// <summary>The active manager in the loaded scenes; it is never created here.</summary>
    public static T? Instance => World.Current.Services.Get<SceneManagers>().Find<T>();

    /// <summary>Whether it was found before and still lives; this does not search.</summary>
    public static bool IsInstantiated => World.Current.Services.Get<SceneManagers>().Knows<T>();
}

/// <summary>Remembers the managers that were found.</summary>
public sealed class SceneManagers(World world)
{
    private readonly Dictionary<Type, Component> _found = [];

    public bool Knows<T>() where T : Component => _found.GetValueOrDefault(typeof(T)).Exists();

    public T? Find<T>() where T : Component
    {
        if (_found.TryGetValue(typeof(T), out var known) && known.Exists())
            return (T)known;
        if (world.Scenes.Find<T>() is not { } found)
            return null;
        _found[typeof(T)] = found;
        return found;
    }
}
