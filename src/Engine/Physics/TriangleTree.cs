/*
 * Copies a mesh's triangles, has TriangleSorter arrange them into boxes, and then finds the
 * nearest one along a ray. The walk starts at node 0 and keeps boxes still to be visited on a
 * small stack. Each hit shortens the length, which rules out more of the boxes that wait.
 */
using Mirevo.Engine.Drawing;

namespace Mirevo.Engine.Physics;

/// <summary>The triangles of a mesh in boxes within boxes, so that a ray looks at few of them.</summary>
internal sealed class TriangleTree
{
    private readonly Triangle[] _triangles;
    private readonly TriangleNode[] _nodes;

    public TriangleTree(Mesh mesh)
    {
        // Indices short of a whole triangle are left out: 14 of them make 4 triangles.
        var triangles = new Triangle[mesh.Indices.Length / 3];
        for (int i = 0; i < triangles.Length; i++)
        {
            triangles[i] = new Triangle(mesh.Positions[mesh.Indices[i * 3]],
                mesh.Positions[mesh.Indices[i * 3 + 1]], mesh.Positions[mesh.Indices[i * 3 + 2]]);
        }
        (_nodes, _triangles) = new TriangleSorter(triangles).Sort();
    }

    /// <summary>Shortens the length to the nearest triangle.</summary>
    public bool Meets(in Ray ray, ref float length, out Triangle nearest)
    {
        nearest = default;
        bool found = false;
        // Each level leaves one node waiting.
        Span<int> waiting = stackalloc int[TriangleSorter.MostLevels];
        int count = 1;
        waiting[0] = 0;
        while (count > 0)
        {
            ref readonly var node = ref _nodes[waiting[--count]];
            // Tested when taken off the stack, not when put on, so that hits found in between
            // count.
            if (!ray.Meets(node.Bounds, length))
                continue;
            if (node.IsLeaf)
            {
                found |= MeetsAny(node, ray, ref length, ref nearest);
                continue;
            }
            // Two boxes within one lie side by side in the array, so the first index is enough.
            waiting[count++] = node.First;
            waiting[count++] = node.First + 1;
        }
        return found;
    }

    private bool MeetsAny(in TriangleNode leaf, in Ray ray, ref float length, ref Triangle nearest)
    {
        bool found = false;
        foreach (ref readonly var triangle in _triangles.AsSpan(leaf.First, leaf.Count))
        {
            if (!triangle.Meets(ray, ref length))
                continue;
            // A triangle only meets the ray if it is nearer than the length so far, so the last
            // one to do so is the nearest.
            nearest = triangle;
            found = true;
        }
        return found;
    }
}
