using Mirevo.Engine.Physics;

namespace Mirevo.Avatars.Hands;

/// <summary>A hand that pushes things, and stops at what does not give way. It needs a <see cref="RigidBody"/>.</summary>
public sealed class PhysicsHand(Transform target) : Component
{
    private RigidBody _rb = null!;

    protected override void OnCreate()
    {
        _rb = Object.Get<RigidBody>();
        _rb.KeepsRotation = true;
    }

    /// <summary>As fast as it takes to be there after one step.</summary>
    protected override void PhysicsStep()
    {
        _rb.Velocity = (target.Position - Transform.Position) / World.Clock.FixedStep;
        Transform.Rotation = target.Rotation;
    }
}
