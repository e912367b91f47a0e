/*
 * Links one owner in the scene to one simulated body and carries state both ways. Before the
 * solver runs, Take and DropPartsBefore match the shapes to the colliders, and Enter copies place
 * and speed in; afterwards Leave copies them out. Static and kinematic owners are only read, while
 * dynamic ones are also written. The transform's version tells moves made by others from those
 * made by Leave.
 */
using Jitter2.Dynamics;
using Mirevo.Engine.Scenes;
using SimulatedBody = Jitter2.Dynamics.RigidBody;

namespace Mirevo.Engine.Physics;

/// <summary>Something in the simulation: a body with its colliders, or a lone collider that bodies bump into.</summary>
internal sealed class Solid
{
    /// <summary>
    /// Stands for no version, so that the next Enter copies the place again.
    /// </summary>
    private const int Moved = -1;

    /// <summary>
    /// Null for a lone collider, which makes the solid static.
    /// </summary>
    private readonly RigidBody? _body;
    private readonly Dictionary<ConvexCollider, SolidPart> _parts = [];
    private int _placed = Moved;

    public Solid(Component owner, SimulatedBody simulated)
    {
        Owner = owner;
        _body = owner as RigidBody;
        Simulated = simulated;
        Simulated.Tag = this;
        // The solver's linear damping is off because Enter applies the body's own.
        Simulated.Damping = (0, Simulated.Damping.angular);
        // A kinematic body's first speed is measured from here; measured from the origin it would
        // be a leap.
        Simulated.Position = Position;
    }

    public Component Owner { get; }

    public SimulatedBody Simulated { get; }

    public bool IsDynamic => _body is { IsKinematic: false };

    public Vector3 Velocity => Simulated.Velocity;

    /// <summary>The last step in which it was still there.</summary>
    public long Seen { get; set; }

    /// <summary>
    /// A lone collider's centre is part of its place; a body stays at its object's place, and its
    /// parts carry their offsets.
    /// </summary>
    private Vector3 Position => Owner is ConvexCollider lone ? lone.Position : Owner.Transform.Position;

    /// <summary>Takes up a collider, or its new shape.</summary>
    public void Take(ConvexCollider collider, long step)
    {
        // A collider hands out the same shape until its size, centre or scale changes, so another
        // instance means that the part must be rebuilt.
        if (!_parts.TryGetValue(collider, out var part) || part.Source != collider.Shape)
        {
            if (part is not null)
                Simulated.RemoveShape(part.Shape);
            _parts[collider] = part = SolidPart.Of(collider, Position, Owner.Transform.Rotation);
            Simulated.AddShape(part.Shape);
            _placed = Moved;
        }
        part.Seen = step;
    }

    public void DropPartsBefore(long step)
    {
        foreach (var (collider, part) in _parts)
        {
            if (part.Seen == step)
                continue;
            Simulated.RemoveShape(part.Shape);
            _parts.Remove(collider);
        }
    }

    /// <summary>Tells the simulation what happened to the object since the last step.</summary>
    public void Enter(float seconds)
    {
        var position = Position;
        if (_body is { IsKinematic: true })
        {
            Set(MotionType.Kinematic);
            // Speed instead of a jump, so that others are pushed: 0.02 m in a step of 0.02 s
            // becomes 1 m/s, which ends at the object's place.
            Simulated.Velocity = (position - Simulated.Position) / seconds;
            Simulated.Orientation = Owner.Transform.Rotation;
            return;
        }
        Set(_body is null ? MotionType.Static : MotionType.Dynamic);
        // Equal versions mean that nobody moved the object since the last copy, so the solver's
        // own place stands.
        if (_placed != Owner.Transform.Version)
        {
            Simulated.Position = position;
            Simulated.Orientation = Owner.Transform.Rotation;
            _placed = Owner.Transform.Version;
        }
        if (_body is not null)
            Enter(_body, seconds);
    }

    /// <summary>Puts the object where the simulation brought it.</summary>
    public void Leave()
    {
        if (_body is null || !IsDynamic)
            return;
        _body.Transform.Place(Simulated.Position, Simulated.Orientation);
        _body.Velocity = Simulated.Velocity;
        _body.AngularVelocity = Simulated.AngularVelocity;
        // The matrix first: reading it is what makes later moves count.
        _ = _body.Transform.ToWorld;
        // Notes the version that Place led to, or the next Enter would take it for a move from
        // outside.
        _placed = _body.Transform.Version;
    }

    private void Set(MotionType type)
    {
        if (Simulated.MotionType != type)
            Simulated.MotionType = type;
    }

    /// <summary>
    /// Damping is taken once a step: at 0.5 and 0.02 s, 10 m/s become 9.8 or so more exactly 9.9.
    /// Above 1 / seconds it stops the body instead of turning it back.
    /// </summary>
    private void Enter(RigidBody body, float seconds)
    {
        var allowed = body.KeepsRotation ? MotionAxes.Linear : MotionAxes.All;
        if (Simulated.AllowedMotion != allowed)
            Simulated.AllowedMotion = allowed;
        if (Simulated.Mass != body.Mass)
            Simulated.SetMassInertia(body.Mass);
        Simulated.AffectedByGravity = body.HasGravity;
        // Sleeping bodies wake when their speed is set.
        var velocity = body.Velocity * Math.Max(0, 1 - body.Damping * seconds);
        if (Velocity != velocity)
            Simulated.Velocity = velocity;
        if ((Vector3)Simulated.AngularVelocity != body.AngularVelocity)
            Simulated.AngularVelocity = body.AngularVelocity;
    }
}
