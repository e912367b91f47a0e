using Mirevo.Engine.Physics;

namespace Mirevo.Core.Following;

/// <summary>Keeps its object beside another one, and turned as it was to it. The way between them does not turn along.</summary>
public sealed class FollowTransform : Component
{
    private RigidBody? _rigidbody;

    public Transform? TargetTransform { get; set; }

    /// <summary>Stays as far away as it was at the start.</summary>
    public bool PreserveStartingOffset { get; set; } = true;

    /// <summary>Moves by pushing away what is in between. The object needs a body.</summary>
    public bool UseRigidbody { get; set; }

    /// <summary>In the world's directions.</summary>
    public Vector3 PosOffset { get; set; }

    public Quaternion RotOffset { get; set; } = Quaternion.Identity;

    /// <summary>For whoever shows the object in this moment.</summary>
    public void UpdatePositionNow()
    {
        if (TargetTransform is not { } target)
            return;
        var (position, rotation) = (target.Position + PosOffset, target.Rotation * RotOffset);
        if (_rigidbody is { IsKinematic: false } body)
        {
            body.Velocity = (position - Transform.Position) / World.Clock.FixedStep;
            Transform.Rotation = rotation;
        }
        else
        {
            Transform.Place(position, rotation); // A kinematic body pushes others by itself.
        }
    }

    protected override void OnStart()
    {
        _rigidbody = UseRigidbody ? Object.Find<RigidBody>() : null;
        if (!PreserveStartingOffset || TargetTransform is not { } target)
            return;
        PosOffset = Transform.Position - target.Position;
        RotOffset = Quaternion.Conjugate(target.Rotation) * Transform.Rotation;
    }

    protected override void Update() => UpdatePositionNow();
}
