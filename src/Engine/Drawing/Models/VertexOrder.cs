namespace Mirevo.Engine.Drawing.Models;

/// <summary>
/// Brings triangles and vertices into an order in which neighbours come one after the other. Drawing remembers only the
/// last few hundred vertices, and works out again whatever returns later.
/// </summary>
internal sealed class VertexOrder
{
    private readonly int[] _old;
    private readonly int[] _new;

    /// <param name="indices">Put in order and renumbered.</param>
    public VertexOrder(int[] indices, IReadOnlyList<MeshPart> parts, int vertices)
    {
        foreach (var part in parts)
            SortTriangles(indices.AsSpan(part.FirstIndex, part.IndexCount));
        _old = new int[vertices];
        _new = new int[vertices];
        Array.Fill(_new, -1);
        int next = 0;
        for (int i = 0; i < indices.Length; i++)
            indices[i] = Renumber(indices[i], ref next);
        for (int i = 0; i < vertices; i++)
            Renumber(i, ref next); // Those that no triangle uses.
    }

    /// <summary>The values of all vertices, by their new numbers.</summary>
    public T[] Apply<T>(T[] values) => Array.ConvertAll(_old, old => values[old]);

    public BlendShape Apply(BlendShape shape) => shape with { Vertices = Array.ConvertAll(shape.Vertices, old => _new[old]) };

    private static void SortTriangles(Span<int> indices)
    {
        var triangles = new (int A, int B, int C)[indices.Length / 3];
        int[] lowest = new int[triangles.Length];
        for (int i = 0; i < triangles.Length; i++)
        {
            triangles[i] = (indices[3 * i], indices[3 * i + 1], indices[3 * i + 2]);
            lowest[i] = Math.Min(triangles[i].A, Math.Min(triangles[i].B, triangles[i].C));
        }
        Array.Sort(lowest, triangles);
        for (int i = 0; i < triangles.Length; i++)
            (indices[3 * i], indices[3 * i + 1], indices[3 * i + 2]) = triangles[i];
    }

    private int Renumber(int old, ref int next)
    {
        if (_new[old] < 0)
        {
            _new[old] = next;
            _old[next++] = old;
        }
        return _new[old];
    }
}
