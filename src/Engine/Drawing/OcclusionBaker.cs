/*
 * Bakes a grid of distances to the nearest surface, in three steps that must keep their order.
 * Bake sizes the grid around the placed meshes, Add scatters points over each triangle to seed the
 * cells they fall in, and Spread carries those points to the cells around. Every candidate goes
 * through Offer, which keeps the nearest one in _nearest and _distances. At the end the distances
 * are packed into bytes.
 */
namespace Mirevo.Engine.Drawing;

/// <summary>Finds the distance to the nearest surface for each cell of a room.</summary>
internal sealed class OcclusionBaker
{
    private const float Reach = OcclusionField.Reach;
    private const float Cell = OcclusionField.Cell;

    private readonly Vector3 _origin;
    /// <summary>
    /// Means something only where _distances is below Reach; elsewhere no point was found.
    /// </summary>
    private readonly Vector3[] _nearest;
    private readonly float[] _distances;
    private readonly int _width;
    private readonly int _height;
    private readonly int _depth;

    private OcclusionBaker(Bounds bounds)
    {
        // One cell more on each side, so that every cell in between has all its neighbours.
        _origin = bounds.Min - new Vector3(Cell);
        // The cast rounds down, so one of the three extra cells holds the remainder and two are
        // the border. A side of 1 m is 14.28 cells and gets 17: its far edge falls in cell 15, and
        // 16 is border.
        var cells = bounds.Size / Cell;
        (_width, _height, _depth) = ((int)cells.X + 3, (int)cells.Y + 3, (int)cells.Z + 3);
        _nearest = new Vector3[_width * _height * _depth];
        _distances = new float[_nearest.Length];
        Array.Fill(_distances, Reach);
    }

    public static OcclusionField Bake(IReadOnlyList<(Mesh Mesh, Matrix4x4 Place)> room)
    {
        var bounds = room.Select(static item => item.Mesh.Bounds.Moved(item.Place)).Aggregate(static (all, one) => all.With(one));
        var baker = new OcclusionBaker(bounds);
        foreach (var (mesh, place) in room)
            baker.Add(mesh, place);
        baker.Spread();
        // Offer only lowers distances from Reach, so the result fits a byte: 0.175 m becomes 127.
        byte[] distances = Array.ConvertAll(baker._distances, static distance => (byte)(255 * distance / Reach));
        return new OcclusionField(baker._origin, baker._width, baker._height, baker._depth, distances);
    }

    private void Add(Mesh mesh, in Matrix4x4 place)
    {
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            var corner = Vector3.Transform(mesh.Positions[mesh.Indices[i]], place);
            var one = Vector3.Transform(mesh.Positions[mesh.Indices[i + 1]], place) - corner;
            var other = Vector3.Transform(mesh.Positions[mesh.Indices[i + 2]], place) - corner;
            AddTriangle(corner, one, other);
        }
    }

    /// <summary>Puts points on the triangle, two for a cell's width.</summary>
    private void AddTriangle(Vector3 corner, Vector3 one, Vector3 other)
    {
        // The longer of the two edges in half cells, plus one: 0.5 m gives 14 + 1 = 15 steps. The
        // one also keeps a triangle without size from dividing by zero.
        int steps = (int)(2 / Cell * MathF.Sqrt(Math.Max(one.LengthSquared(), other.LengthSquared()))) + 1;
        for (int i = 0; i <= steps; i++)
        {
            // i + j never exceeds steps, which keeps the points inside the triangle.
            for (int j = 0; j <= steps - i; j++)
            {
                var point = corner + (one * i + other * j) / steps;
                var cell = (point - _origin) / Cell;
                Offer(((int)cell.Z * _height + (int)cell.Y) * _width + (int)cell.X, Centre((int)cell.X, (int)cell.Y, (int)cell.Z), point);
            }
        }
    }

    /// <summary>Each cell learns the nearest point from its neighbours: there and back brings it everywhere.</summary>
    private void Spread()
    {
        // The 13 of 26 neighbours that come before a cell in the array: i = 0 is one back on all
        // three axes, i = 12 is the cell at x - 1, and 13 would be the cell itself. Negated, they
        // are the 13 that come after.
        int[] before = [.. Enumerable.Range(0, 13).Select(i => ((i / 9 - 1) * _height + i / 3 % 3 - 1) * _width + i % 3 - 1)];
        int[] after = [.. before.Select(static offset => -offset)];
        for (int z = 1; z < _depth - 1; z++)
            SpreadLayer(z, before, forward: true);
        for (int z = _depth - 2; z > 0; z--)
            SpreadLayer(z, after, forward: false);
    }

    private void SpreadLayer(int z, int[] neighbours, bool forward)
    {
        // The border is skipped, so that no offset leaves the grid. The order of rows and columns
        // matters: the neighbours asked have had their turn in this sweep, so a point can cross
        // many cells in one.
        for (int row = 1; row < _height - 1; row++)
        {
            int y = forward ? row : _height - 1 - row;
            for (int column = 1; column < _width - 1; column++)
            {
                int x = forward ? column : _width - 1 - column;
                int cell = (z * _height + y) * _width + x;
                var centre = Centre(x, y, z);
                foreach (int offset in neighbours)
                {
                    // PERF: most of a room is empty, and there nothing is to be learnt.
                    if (_distances[cell + offset] < Reach)
                        Offer(cell, centre, _nearest[cell + offset]);
                }
            }
        }
    }

    /// <summary>
    /// Takes the point itself and measures afresh, so the lengths of steps between cells do not add
    /// up to an error.
    /// </summary>
    private void Offer(int cell, Vector3 centre, Vector3 point)
    {
        float distance = Vector3.Distance(centre, point);
        if (distance >= _distances[cell])
            return;
        _distances[cell] = distance;
        _nearest[cell] = point;
    }

    private Vector3 Centre(int x, int y, int z) => _origin + new Vector3(x + 0.5f, y + 0.5f, z + 0.5f) * Cell;
}
