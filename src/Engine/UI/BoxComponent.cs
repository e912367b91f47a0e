using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.UI;

/// <summary>A component of an interface object. It brings the box along if the object has none yet.</summary>
public abstract class BoxComponent : Component
{
    private Box? _box;

    public Box Box => _box ?? throw new InvalidOperationException($"{GetType().Name} is not on a scene object yet.");

    internal override void Attach(SceneObject owner)
    {
        base.Attach(owner);
        _box = owner.GetOrAdd<Box>();
        Build();
    }

    /// <summary>Makes the parts that a widget consists of. Other than the hooks, this also runs on inactive objects.</summary>
    protected virtual void Build()
    {
    }
}
