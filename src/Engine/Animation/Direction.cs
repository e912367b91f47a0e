using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Animation;

/// <summary>A direction as seen from a body, in degrees: to the right and down are positive.</summary>
public readonly record struct Direction(float Yaw, float Pitch)
{
    public static Direction Of(Vector3 way)
    {
        float level = MathF.Sqrt(way.X * way.X + way.Z * way.Z);
        return new Direction(MathF.Atan2(way.X, way.Z) * Angles.ToDegrees, -MathF.Atan2(way.Y, level) * Angles.ToDegrees);
    }

    public static Direction operator +(Direction a, Direction b) => new(a.Yaw + b.Yaw, a.Pitch + b.Pitch);

    public static Direction operator *(Direction way, float part) => new(way.Yaw * part, way.Pitch * part);

    /// <summary>The way to another direction, the short way round.</summary>
    public Direction To(Direction other) => new(Angles.Difference(Yaw, other.Yaw), other.Pitch - Pitch);

    public Direction Within(Direction limit) =>
        new(Math.Clamp(Yaw, -limit.Yaw, limit.Yaw), Math.Clamp(Pitch, -limit.Pitch, limit.Pitch));

    /// <summary>Turns something that faces this way so that it faces the other, without tilting it.</summary>
    public Quaternion TurnTo(Direction other) =>
        Angles.FromEuler(other.Pitch, other.Yaw, 0) * Quaternion.Conjugate(Angles.FromEuler(Pitch, Yaw, 0));
}
