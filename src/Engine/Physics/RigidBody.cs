using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Physics;

/// <summary>Lets its object fall, fly and bump into others, with the colliders on it and below it.</summary>
public sealed class RigidBody : Component
{
    /// <summary>Only its object moves it, as a tracked hand; it pushes others away.</summary>
    public bool IsKinematic { get; set; }

    public bool HasGravity { get; set; } = true;

    /// <summary>Bumps do not turn it.</summary>
    public bool KeepsRotation { get; set; }

    /// <summary>Kilograms.</summary>
    public float Mass { get; set; } = 1;

    /// <summary>The part of its speed that it loses in a second.</summary>
    public float Damping { get; set; }

    /// <summary>Metres a second.</summary>
    public Vector3 Velocity { get; set; }

    /// <summary>Radians a second around each axis.</summary>
    public Vector3 AngularVelocity { get; set; }

    /// <summary>Pushes for one physics step.</summary>
    /// <param name="force">Newtons.</param>
    public void Push(Vector3 force) => Velocity += force / Mass * World.Clock.FixedStep;

    protected override void OnEnable() => PhysicsSpace.Of(World).Add(this);

    protected override void OnDisable() => PhysicsSpace.Of(World).Remove(this);
}
