using Mirevo.Engine.Drawing;

namespace Mirevo.Engine.Physics;

/// <summary>A box of a <see cref="TriangleTree"/>.</summary>
/// <param name="First">The first triangle of a leaf; otherwise the first of two boxes within.</param>
/// <param name="Count">Triangles of a leaf; otherwise -1.</param>
internal readonly record struct TriangleNode(Bounds Bounds, int First, int Count)
{
    public bool IsLeaf => Count >= 0;
}

/// <summary>Puts triangles that lie together into boxes, and those into larger ones.</summary>
internal sealed class TriangleSorter
{
    /// <summary>32 levels split by place, and 30 at most halve the number of triangles that are still left.</summary>
    public const int MostLevels = 64;

    private const int MostSplits = 32;
    private const int LeafSize = 4;

    private readonly Triangle[] _triangles;
    private readonly Triangle[] _sorted;
    private readonly (Vector3 Centre, int Triangle)[] _items;
    private readonly List<TriangleNode> _nodes = [default];

    public TriangleSorter(Triangle[] triangles)
    {
        _triangles = triangles;
        _sorted = new Triangle[triangles.Length];
        _items = new (Vector3, int)[triangles.Length];
        for (int i = 0; i < triangles.Length; i++)
            _items[i] = (triangles[i].Centre, i);
    }

    public (TriangleNode[] Nodes, Triangle[] Triangles) Sort()
    {
        Fill(node: 0, first: 0, _items.Length, level: 0);
        return ([.. _nodes], _sorted);
    }

    private Bounds Fill(int node, int first, int count, int level)
    {
        if (count <= LeafSize)
            return FillLeaf(node, first, count);
        int left = level < MostSplits ? Split(_items.AsSpan(first, count)) : count / 2;
        int children = _nodes.Count;
        _nodes.AddRange([default, default]);
        var bounds = Fill(children, first, left, level + 1)
            .With(Fill(children + 1, first + left, count - left, level + 1));
        _nodes[node] = new TriangleNode(bounds, children, -1);
        return bounds;
    }

    private Bounds FillLeaf(int node, int first, int count)
    {
        for (int i = first; i < first + count; i++)
            _sorted[i] = _triangles[_items[i].Triangle];
        var bounds = Triangle.BoundsOf(_sorted.AsSpan(first, count));
        _nodes[node] = new TriangleNode(bounds, first, count);
        return bounds;
    }

    /// <summary>Brings what lies in the lower half of the longest side to the front and counts it.</summary>
    private static int Split(Span<(Vector3 Centre, int Triangle)> items)
    {
        var (min, max) = (items[0].Centre, items[0].Centre);
        foreach (ref readonly var item in items)
            (min, max) = (Vector3.Min(min, item.Centre), Vector3.Max(max, item.Centre));
        var size = max - min;
        int axis = size.X >= size.Y && size.X >= size.Z ? 0 : size.Y >= size.Z ? 1 : 2;
        float middle = (min[axis] + max[axis]) / 2;
        int left = 0;
        for (int i = 0; i < items.Length; i++)
        {
            if (items[i].Centre[axis] < middle)
                (items[left], items[i]) = (items[i], items[left++]);
        }
        // All in one place: any half will do.
        return left == 0 || left == items.Length ? items.Length / 2 : left;
    }
}
