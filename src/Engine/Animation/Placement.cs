using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Animation;

/// <summary>Where something is in a body's own space, and how it is turned there.</summary>
internal readonly record struct Placement(Vector3 Position, Quaternion Rotation)
{
    /// <summary>Degrees to the right of the body's front. It stays the same for who looks at the floor or the ceiling.</summary>
    public float Heading
    {
        get
        {
            var ahead = Vector3.Transform(Vector3.UnitZ, Rotation);
            var way = (ahead * (1 - MathF.Abs(ahead.Y))) - (Vector3.Transform(Vector3.UnitY, Rotation) * ahead.Y);
            return MathF.Atan2(way.X, way.Z) * Angles.ToDegrees;
        }
    }

    public static Placement Of(Transform target, Transform body) =>
        new(body.ToLocalPoint(target.Position), Quaternion.Normalize(Quaternion.Conjugate(body.Rotation) * target.Rotation));
}
