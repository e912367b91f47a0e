/*
 * Builds simple meshes in code. The Quad that takes a size turns it into two corners for the other
 * one, while Box assembles its six sides in a loop over their normals. Both list a side's corners
 * clockwise from the upper left, split it into two triangles and put all indices into a single
 * part, so one material covers the whole shape.
 */
namespace Mirevo.Engine.Drawing;

/// <summary>Simple meshes.</summary>
public static class MeshShapes
{
    /// <summary>A picture's surface, to be looked at along +z; its middle is the origin.</summary>
    public static Mesh Quad(float width = 1, float height = 1) =>
        Quad(new Vector2(-width, height) / 2, new Vector2(width, -height) / 2);

    /// <summary>The same between two corners.</summary>
    public static Mesh Quad(Vector2 upperLeft, Vector2 lowerRight) => new()
    {
        Name = "Quad",
        Positions =
        [
            new(upperLeft, 0), new(lowerRight.X, upperLeft.Y, 0), new(lowerRight, 0), new(upperLeft.X, lowerRight.Y, 0),
        ],
        Normals = [-Vector3.UnitZ, -Vector3.UnitZ, -Vector3.UnitZ, -Vector3.UnitZ],
        TextureCoordinates = [new(0, 0), new(1, 0), new(1, 1), new(0, 1)],
        Indices = [0, 1, 2, 0, 2, 3],
        Parts = [new MeshPart(0, 6)],
    };

    /// <summary>A box around the origin with a whole picture on each side.</summary>
    public static Mesh Box(float width = 1, float height = 1, float depth = 1)
    {
        var half = new Vector3(width, height, depth) / 2;
        var positions = new List<Vector3>();
        var normals = new List<Vector3>();
        var coordinates = new List<Vector2>();
        var indices = new List<int>();
        foreach (var normal in new[] { Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitX, -Vector3.UnitY, -Vector3.UnitZ })
        {
            // Up must not be parallel to the normal, or the cross product would be zero and the
            // side would collapse; top and bottom therefore take z.
            var up = normal.Y == 0 ? Vector3.UnitY : Vector3.UnitZ;
            var right = Vector3.Cross(normal, up);
            // Sides share no vertices, as their normals differ: the second side starts at 4 and
            // gets the indices 4, 5, 6, 4, 6, 7.
            int first = positions.Count;
            // For a box of 2 by 1 by 4, half is (1, 0.5, 2) and the +x side starts at (1, 0.5,
            // -2).
            positions.AddRange([(normal - right + up) * half, (normal + right + up) * half,
                (normal + right - up) * half, (normal - right - up) * half]);
            normals.AddRange([normal, normal, normal, normal]);
            coordinates.AddRange([new(0, 0), new(1, 0), new(1, 1), new(0, 1)]);
            indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
        return new Mesh
        {
            Name = "Box",
            Positions = [.. positions],
            Normals = [.. normals],
            TextureCoordinates = [.. coordinates],
            Indices = [.. indices],
            Parts = [new MeshPart(0, indices.Count)],
        };
    }
}
