using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.UI;

/// <summary>How a canvas stands in the room: flat, or bent around whoever is before it. Lengths are reference pixels.</summary>
/// <param name="Pivot">From the upper left corner, y down.</param>
/// <param name="Bend">Degrees from the left edge to the right one; 0 for a flat canvas.</param>
internal readonly record struct CanvasShape(float Width, Vector2 Pivot, float Bend)
{
    private float Radius => Width / (Bend * Angles.ToRadians);

    /// <summary>From the pivot to the line in the middle, which stays where it is.</summary>
    private float Middle => Width / 2 - Pivot.X;

    /// <summary>A point of the canvas in the space of its object, and by how many degrees the surface turns to the right there.</summary>
    public (Vector3 Position, float Turn) PlaceOf(Vector2 point)
    {
        float y = Pivot.Y - point.Y;
        if (Bend == 0)
            return (new Vector3(point.X - Pivot.X, y, 0), 0);
        float turn = (point.X - Width / 2) / Radius;
        var (sine, cosine) = MathF.SinCos(turn);
        return (new Vector3(Middle + Radius * sine, y, Radius * (cosine - 1)), turn * Angles.ToDegrees);
    }

    /// <summary>
    /// Where a ray in the space of the canvas's object meets the side that is to be seen, and after how many of its own lengths.
    /// </summary>
    public (Vector2 Point, float Distance)? Meet(Vector3 origin, Vector3 direction)
    {
        if (Bend == 0)
        {
            float way = -origin.Z / direction.Z;
            var at = origin + direction * way;
            return direction.Z > 0 && way > 0 ? (new Vector2(at.X, -at.Y) + Pivot, way) : null;
        }
        // Seen from its axis the canvas is a part of a pipe, which a ray leaves where it meets it from within.
        float radius = Radius;
        var from = new Vector2(origin.X - Middle, origin.Z + radius);
        var along = new Vector2(direction.X, direction.Z);
        float square = along.LengthSquared(), half = Vector2.Dot(from, along);
        float root = half * half - square * (from.LengthSquared() - radius * radius);
        float distance = (MathF.Sqrt(Math.Max(0, root)) - half) / square;
        if (root < 0 || !(distance > 0))
            return null;
        var met = from + along * distance;
        return (new Vector2(Width / 2 + MathF.Atan2(met.X, met.Y) * radius, Pivot.Y - origin.Y - direction.Y * distance), distance);
    }
}
