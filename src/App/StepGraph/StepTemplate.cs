using Mirevo.Engine.Scenes;

namespace Mirevo.StepGraph;

/// <summary>
/// The recipe for the objects of a step, one of which has its <see cref="Sequence"/>. Every subclass is in the sequence
/// bank; properties that can be set are the fields that a graph gives it.
/// </summary>
public abstract class StepTemplate
{
    /// <summary>The name by which graphs and node kinds ask for it: "Watch" for the class WatchTemplate.</summary>
    public string ID => GetType().Name.Replace("Template", "");

    /// <summary>Fills the root, which gets the sequence.</summary>
    public abstract void Build(SceneObject root);

    public SceneObject Instantiate(SceneObject parent) => new Template(ID, Build).Instantiate(parent);
}
