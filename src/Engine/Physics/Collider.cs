using Mirevo.Engine.Drawing;
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Physics;

/// <summary>A shape in the world that rays meet.</summary>
public abstract class Collider : Component
{
    /// <summary>A volume that tells who enters and leaves, and stops nobody.</summary>
    public bool IsTrigger { get; set; }

    /// <summary>The box around it in the world, where it is right now.</summary>
    public abstract Bounds Bounds { get; }

    /// <summary>What moves it: on its own object or the nearest one above. Null for things that stay.</summary>
    internal RigidBody? Body
    {
        get
        {
            var body = Object.FindInParents<RigidBody>();
            return body is { IsRunning: true } ? body : null;
        }
    }

    /// <summary>Shortens the length to where the ray meets this.</summary>
    internal abstract bool Meets(in Ray ray, ref float length, out Vector3 normal);

    protected override void OnEnable() => PhysicsSpace.Of(World).Add(this);

    protected override void OnDisable() => PhysicsSpace.Of(World).Remove(this);
}
