using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Physics;

/// <summary>Hangs the body of its object on another object.</summary>
public sealed class Spring : Component
{
    /// <summary>Null lets go.</summary>
    public SceneObject? Anchor { get; set; }

    /// <summary>Newtons for each metre away from the anchor.</summary>
    public float Stiffness { get; set; } = 10;

    /// <summary>Newtons against each metre a second.</summary>
    public float Damper { get; set; } = 0.2f;

    protected override void PhysicsStep()
    {
        if (Anchor.Exists() && Object.Find<RigidBody>() is { } body)
            body.Push((Anchor.Transform.Position - Transform.Position) * Stiffness - body.Velocity * Damper);
    }
}
