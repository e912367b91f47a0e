namespace Mirevo.Engine.Drawing;

/// <summary>Finds a few triangles among a mesh's own vertices that have nearly its outline: enough for a soft shadow.</summary>
internal static class Silhouette
{
    private const float Cell = 0.04f;

    public static int[] Of(Vector3[] positions, int[] indices)
    {
        // The first vertex in a cell of space stands for all others there.
        var first = new Dictionary<(int X, int Y, int Z), int>();
        int[] stand = new int[positions.Length];
        for (int i = 0; i < positions.Length; i++)
        {
            var cell = positions[i] / Cell;
            var key = ((int)MathF.Floor(cell.X), (int)MathF.Floor(cell.Y), (int)MathF.Floor(cell.Z));
            if (!first.TryGetValue(key, out stand[i]))
                first[key] = stand[i] = i;
        }
        var seen = new HashSet<(int, int, int)>();
        var kept = new List<int>();
        for (int i = 0; i < indices.Length; i += 3)
        {
            var (a, b, c) = (stand[indices[i]], stand[indices[i + 1]], stand[indices[i + 2]]);
            if (a != b && b != c && c != a && seen.Add((a, b, c)))
                kept.AddRange([a, b, c]);
        }
        return [.. kept];
    }
}
