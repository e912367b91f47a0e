using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Mirevo.Engine.Drawing;

namespace Mirevo.Engine.Physics;

/// <summary>A shape without hollows. These also overlap each other, and bodies are made of them.</summary>
public abstract class ConvexCollider : Collider
{
    /// <summary>Metres; flat things get at least this much.</summary>
    protected const float Thinnest = 0.0001f;

    private RigidBodyShape? _shape;
    private Vector3 _scale;

    /// <summary>From the object's own place.</summary>
    public Vector3 Centre { get; set => field = Reshaped(value); }

    /// <summary>From how the object is turned.</summary>
    public Quaternion Turn { get; set; } = Quaternion.Identity;

    public override Bounds Bounds
    {
        get
        {
            Shape.CalculateBoundingBox(Rotation, Position, out var box);
            return new Bounds(box.Min, box.Max);
        }
    }

    /// <summary>In the world.</summary>
    public Vector3 Position => Transform.ToWorldPoint(Centre);

    public Quaternion Rotation => Transform.Rotation * Turn;

    /// <summary>Another one after each change.</summary>
    internal RigidBodyShape Shape
    {
        get
        {
            var scale = Vector3.Abs(Transform.Scale);
            if (_shape is null || scale != _scale)
            {
                _shape = MakeShape(scale);
                _scale = scale;
            }
            return _shape;
        }
    }

    internal bool Overlaps(ConvexCollider other) =>
        NarrowPhase.Overlap(Shape, other.Shape, Rotation, other.Rotation, Position, other.Position);

    internal override bool Meets(in Ray ray, ref float length, out Vector3 normal)
    {
        var rotation = Rotation;
        var back = Quaternion.Conjugate(rotation);
        var origin = Vector3.Transform(ray.Origin - Position, back);
        bool hit = Shape.LocalRayCast(origin, Vector3.Transform(ray.Direction, back), out var localNormal, out float at);
        normal = Vector3.Transform(localNormal, rotation);
        // At 0 the ray begins within, as one from a hand or a head does: that is no hit.
        if (!hit || at <= 0 || at > length)
            return false;
        length = at;
        return true;
    }

    /// <summary>A new shape around the origin, in world size.</summary>
    internal abstract RigidBodyShape MakeShape(Vector3 scale);

    /// <summary>Takes a new size or centre, which changes the shape.</summary>
    protected T Reshaped<T>(T value)
    {
        _shape = null;
        return value;
    }
}
