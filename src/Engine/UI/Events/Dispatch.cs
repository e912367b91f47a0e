using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.UI.Events;

/// <summary>Calls the handlers of an event. Any of them may destroy its own object.</summary>
internal static class Dispatch
{
    /// <summary>The object itself or its nearest parent with such a handler.</summary>
    public static SceneObject? HandlerOf<T>(SceneObject? item) where T : class
    {
        while (item is not null && item.Find<T>() is null)
            item = item.Parent;
        return item;
    }

    public static void Send<T>(SceneObject? item, Action<T> call) where T : class
    {
        for (int i = 0; item.Exists() && i < item.Components.Count; i++)
        {
            var component = item.Components[i];
            if (component.IsRunning && component is T)
                item.World.Guard(component, handler => call((T)(object)handler));
        }
    }
}
