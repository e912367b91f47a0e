using Mirevo.Core.Content;

namespace Mirevo.StepGraph;

/// <summary>Puts the components that authors list on the objects that they name.</summary>
public interface IComponentInstaller
{
    /// <param name="place">Its parts may come later. What begins there ends with it.</param>
    void Install(SceneObject place, IReadOnlyCollection<ComponentEntry> entries);
}
