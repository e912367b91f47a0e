using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.UI;

/// <summary>Short ways to make and place boxes.</summary>
public static class BoxExtensions
{
    /// <summary>The box of an interface object.</summary>
    public static Box Box(this SceneObject item) =>
        item.Watcher as Box ?? throw new InvalidOperationException($"{item} has no {nameof(UI.Box)}.");
}
