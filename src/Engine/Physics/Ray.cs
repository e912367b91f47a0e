using Mirevo.Engine.Drawing;

namespace Mirevo.Engine.Physics;

/// <summary>A line from its origin on; lengths count in lengths of the direction.</summary>
internal readonly struct Ray(Vector3 origin, Vector3 direction)
{
    private readonly Vector3 _inverse = new(Invert(direction.X), Invert(direction.Y), Invert(direction.Z));

    public Vector3 Origin { get; } = origin;

    public Vector3 Direction { get; } = direction;

    public bool Meets(in Bounds box, float length)
    {
        var one = (box.Min - Origin) * _inverse;
        var other = (box.Max - Origin) * _inverse;
        var (near, far) = (Vector3.Min(one, other), Vector3.Max(one, other));
        float enters = MathF.Max(MathF.Max(near.X, near.Y), MathF.Max(near.Z, 0));
        float leaves = MathF.Min(MathF.Min(far.X, far.Y), MathF.Min(far.Z, length));
        return enters <= leaves;
    }

    // Large instead of infinite: infinity times zero would spoil rays along an axis.
    private static float Invert(float value) => MathF.Abs(value) < 1e-20f ? 1e20f : 1 / value;
}
