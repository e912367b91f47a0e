/*
 * Flattens a glTF mesh into arrays that cover all its primitives. Join lays out each attribute in
 * the order of the primitives, and ReadTriangles shifts indices by the same vertex counts, so the
 * two have to advance alike. Turn mirrors vectors into the engine's space, FillNormals supplies
 * missing normals, and VertexOrder then rearranges the vertices. Each array with one entry per
 * vertex has to pass through order.Apply once, or it no longer matches the others.
 */
using SharpGLTF.Schema2;

namespace Mirevo.Engine.Drawing.Models;

/// <summary>Joins the primitives of a glTF mesh: each becomes a part.</summary>
internal static class MeshReader
{
    public static Mesh Read(SharpGLTF.Schema2.Mesh from)
    {
        var primitives = from.Primitives;
        var positions = Turn(Join(primitives, "POSITION", static accessor => accessor.AsVector3Array()));
        var (corners, parts) = ReadTriangles(primitives);
        var normals = Turn(Join(primitives, "NORMAL", static accessor => accessor.AsVector3Array()));
        // Needs positions already mirrored and triangles already reversed: either one alone would
        // turn the computed normals inward.
        FillNormals(normals, positions, corners);
        var order = new VertexOrder(corners, parts, positions.Length);
        positions = order.Apply(positions);
        var bones = ReadBones(primitives);
        if (bones is not null && primitives[0].GetVertexAccessor("COLOR_0") is not null)
        {
            // How much light from all round arrives at each point of a person is kept as its normal's length.
            var open = Join(primitives, "COLOR_0", static accessor => accessor.AsVector4Array());
            // Scaling has to follow FillNormals, which gives the normals it computes a length of
            // 1.
            for (int i = 0; i < normals.Length; i++)
                normals[i] *= open[i].X;
        }
        return new Mesh
        {
            Name = from.Name ?? $"Mesh{from.LogicalIndex}",
            Positions = positions,
            Normals = order.Apply(normals),
            TextureCoordinates = order.Apply(Join(primitives, "TEXCOORD_0", static accessor => accessor.AsVector2Array())),
            Indices = corners,
            Parts = parts,
            ShadowIndices = bones is null ? null : Silhouette.Of(positions, corners),
            Bones = bones is null ? null : order.Apply(bones),
            Shapes = [.. ShapeReader.Read(from).Select(order.Apply)],
        };
    }

    /// <summary>
    /// What has its light painted on, as rooms have, comes without normals; whatever material it gets later may need them.
    /// </summary>
    private static void FillNormals(Vector3[] normals, Vector3[] positions, int[] corners)
    {
        // Noted beforehand, because a normal stops being zero once its first triangle is added,
        // and the other triangles must still count.
        bool[] isMissing = Array.ConvertAll(normals, static normal => normal == default);
        for (int i = 0; i < corners.Length; i += 3)
        {
            var first = positions[corners[i]];
            var across = Vector3.Cross(positions[corners[i + 1]] - first, positions[corners[i + 2]] - first);
            foreach (int corner in corners.AsSpan(i, 3))
            {
                if (isMissing[corner])
                    normals[corner] += across; // As long as its triangle is large.
            }
        }
        for (int i = 0; i < normals.Length; i++)
        {
            // A vertex in no triangle, or only in triangles without area, still has a zero normal
            // here; normalising that would give NaN.
            if (isMissing[i] && normals[i] != default)
                normals[i] = Vector3.Normalize(normals[i]);
        }
    }

    private static (int[] Corners, List<MeshPart> Parts) ReadTriangles(IReadOnlyList<MeshPrimitive> primitives)
    {
        var corners = new List<int>();
        var parts = new List<MeshPart>();
        int firstVertex = 0;
        foreach (var primitive in primitives)
        {
            int firstIndex = corners.Count;
            // The other way round: this space is left-handed.
            foreach (var (a, b, c) in primitive.GetTriangleIndices())
                corners.AddRange([firstVertex + a, firstVertex + c, firstVertex + b]);
            // A primitive without triangles still gets a part, so that part numbers match
            // primitive numbers.
            parts.Add(new MeshPart(firstIndex, corners.Count - firstIndex));
            // Indices count from their own primitive's first vertex: after a primitive with 24
            // vertices, index 0 of the next becomes 24.
            firstVertex += primitive.GetVertexAccessor("POSITION").Count;
        }
        return ([.. corners], parts);
    }

    private static BoneWeights[]? ReadBones(IReadOnlyList<MeshPrimitive> primitives)
    {
        // The first primitive decides for the whole mesh; where a later one lacks these values,
        // Join leaves bone 0 with weights of zero.
        if (primitives[0].GetVertexAccessor("JOINTS_0") is null)
            return null;
        var joints = Join(primitives, "JOINTS_0", static accessor => accessor.AsVector4Array());
        var weights = Join(primitives, "WEIGHTS_0", static accessor => accessor.AsVector4Array());
        // Bone numbers are kept in a byte each, so they must not exceed 255.
        return [.. joints.Zip(weights, static (joint, weight) =>
            new BoneWeights((byte)joint.X, (byte)joint.Y, (byte)joint.Z, (byte)joint.W, weight))];
    }

    /// <summary>Zeros where a primitive has no such values.</summary>
    private static T[] Join<T>(IReadOnlyList<MeshPrimitive> primitives, string name, Func<Accessor, IReadOnlyList<T>> read)
    {
        var all = new T[primitives.Sum(static primitive => primitive.GetVertexAccessor("POSITION").Count)];
        int first = 0;
        foreach (var primitive in primitives)
        {
            if (primitive.GetVertexAccessor(name) is { } accessor)
            {
                var values = read(accessor);
                for (int i = 0; i < values.Count; i++)
                    all[first + i] = values[i];
            }
            // Advances even past a primitive without the attribute, so that later values stay with
            // their vertices.
            first += primitive.GetVertexAccessor("POSITION").Count;
        }
        return all;
    }

    /// <summary>
    /// Changes the given array itself and returns it, which suits the fresh arrays that Join makes.
    /// </summary>
    private static Vector3[] Turn(Vector3[] vectors)
    {
        for (int i = 0; i < vectors.Length; i++)
            vectors[i] = Mirror.Point(vectors[i]);
        return vectors;
    }
}
