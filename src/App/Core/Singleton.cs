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

/// <summary>
/// Remembers the managers that were found, but does not keep them: each holds the scene that it belonged to, with a room
/// and its people.
/// </summary>
public sealed class SceneManagers(World world)
{
    private readonly Dictionary<Type, WeakReference<Component>> _found = [];

    public bool Knows<T>() where T : Component => Known<T>().Exists();

    public T? Find<T>() where T : Component
    {
        if (Known<T>() is { } known && known.Exists())
            return known;
        if (world.Scenes.Find<T>() is not { } found)
            return null;
        _found[typeof(T)] = new(found);
        return found;
    }

    private T? Known<T>() where T : Component =>
        _found.TryGetValue(typeof(T), out var reference) && reference.TryGetTarget(out var known) ? (T)known : null;
}
