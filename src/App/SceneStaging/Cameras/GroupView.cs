namespace Mirevo.SceneStaging.Cameras;

/// <summary>Finds the picture that shows several people as near as can be, with their faces above the middle.</summary>
public static class GroupView
{
    /// <summary>Degrees from the lower to the upper edge.</summary>
    private const float Narrowest = 45;
    private const float Widest = 100;

    /// <summary>Degrees from the level of the eyes up or down.</summary>
    private const int SteepestTilt = 30;

    /// <summary>Shares of the picture that heads leave free: at its sides, where people lean, above them, and below them for what is said.</summary>
    private const float Side = 0.08f;
    private const float Above = 0.06f;
    private const float Below = 0.35f;

    /// <summary>Share of the picture from its middle up to the faces.</summary>
    private const float FaceHeight = 0.18f;

    /// <summary>The corners of a head, in metres from between its eyes.</summary>
    private static readonly Vector3[] _head =
        [new(-0.11f, 0.16f, 0), new(0.11f, 0.16f, 0), new(0, 0.16f, -0.11f), new(0, 0.16f, 0.11f), new(0, -0.14f, 0)];

    /// <param name="eyes">Between the eyes of each of them.</param>
    /// <param name="aspect">Width of the picture by its height.</param>
    public static (Quaternion Rotation, float FieldOfView) Frame(Vector3 camera, IReadOnlyList<Vector3> eyes, float aspect)
    {
        var ahead = Angles.Look(eyes.Aggregate(Vector3.Zero, (sum, one) => sum + Vector3.Normalize(one - camera)) with { Y = 0 }, Vector3.UnitY);
        var turns = eyes.Select(one => Angles.Difference(0, Angles.ToEuler(Quaternion.Conjugate(ahead) * Angles.Look(one - camera, Vector3.UnitY)).Y)).ToList();
        var middle = ahead * Angles.FromEuler(0, (turns.Min() + turns.Max()) / 2, 0);
        for (float view = Narrowest; view < Widest; view++)
        {
            var tilts = Enumerable.Range(-SteepestTilt, (2 * SteepestTilt) + 1).Select(down => middle * Angles.FromEuler(down, 0, 0))
                .Where(rotation => Shows(camera, rotation, view, eyes, aspect)).ToList();
            if (tilts.Count > 0)
                return (tilts.MinBy(rotation => MathF.Abs(eyes.Average(one => Project(one, camera, rotation, view, aspect).Y) - FaceHeight)), view);
        }
        return (middle, Widest);
    }

    /// <summary>Their whole heads are in the picture. What may stand before them does not count.</summary>
    public static bool Shows(Vector3 camera, Quaternion rotation, float fieldOfView, IReadOnlyList<Vector3> eyes, float aspect) =>
        eyes.SelectMany(static one => _head.Select(corner => one + corner))
            .Select(point => Project(point, camera, rotation, fieldOfView, aspect))
            .All(static place => place.Z > 0 && MathF.Abs(place.X) < 0.5f - Side && place.Y < 0.5f - Above && place.Y > Below - 0.5f);

    /// <summary>Shares of the picture to the right and up from its middle, and metres ahead.</summary>
    private static Vector3 Project(Vector3 point, Vector3 camera, Quaternion rotation, float fieldOfView, float aspect)
    {
        var way = Vector3.Transform(point - camera, Quaternion.Conjugate(rotation));
        float scale = 0.5f / MathF.Tan(fieldOfView / 2 * Angles.ToRadians) / way.Z;
        return new Vector3(way.X * scale / aspect, way.Y * scale, way.Z);
    }
}
