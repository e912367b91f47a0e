/*
 * Computes posed vertices in two steps that share _shaped: Shape rebuilds it from the mesh's
 * positions and the weighted offsets, then Pose either copies it out with the normals or lets
 * Carry blend it by bones. Since each call overwrites _shaped, one instance must not pose on two
 * threads at once.
 */
using System.Runtime.InteropServices;

namespace Mirevo.Engine.Drawing;

/// <summary>Where a vertex is and faces.</summary>
[StructLayout(LayoutKind.Sequential)]
internal record struct PosedVertex(Vector3 Position, Vector3 Normal);

/// <summary>Applies blend shapes and bones to a mesh on the processor.</summary>
internal sealed class MeshPoser(Mesh mesh)
{
    /// <summary>
    /// A copy, so that shaping leaves the mesh's own positions alone.
    /// </summary>
    private readonly Vector3[] _shaped = [.. mesh.Positions];

    public void Pose(ReadOnlySpan<Matrix4x4> bones, ReadOnlySpan<float> weights, Span<PosedVertex> to)
    {
        Shape(weights);
        if (mesh.Bones is { } held && !bones.IsEmpty)
        {
            // Each matrix of 64 bytes is seen as four rows of 16, without copying.
            Carry(held, MemoryMarshal.Cast<Matrix4x4, Vector4>(bones), to);
            return;
        }
        for (int i = 0; i < to.Length; i++)
            to[i] = new PosedVertex(_shaped[i], mesh.Normals[i]);
    }

    private void Shape(ReadOnlySpan<float> weights)
    {
        // Starting over each time keeps the offsets of earlier calls from adding up.
        mesh.Positions.CopyTo(_shaped, 0);
        for (int shape = 0; shape < Math.Min(weights.Length, mesh.Shapes.Count); shape++)
        {
            float weight = weights[shape];
            if (weight == 0)
                continue;
            var (vertices, offsets) = (mesh.Shapes[shape].Vertices, mesh.Shapes[shape].Offsets);
            for (int i = 0; i < vertices.Length; i++)
                _shaped[vertices[i]] += offsets[i] * weight;
        }
    }

    /// <param name="rows">Four for each bone.</param>
    private void Carry(BoneWeights[] held, ReadOnlySpan<Vector4> rows, Span<PosedVertex> to)
    {
        // PERF: sums rows of matrices; a product with each bone's matrix would take three times as long.
        for (int i = 0; i < to.Length; i++)
        {
            ref readonly var hold = ref held[i];
            var (x, y, z, origin) = (Vector4.Zero, Vector4.Zero, Vector4.Zero, Vector4.Zero);
            // Weights are not rescaled, so they should sum to 1: 0.75 on a bone moved by 0 and
            // 0.25 on one moved by 4 give a move of 1.
            Add(rows, hold.Bone0, hold.Weights.X, ref x, ref y, ref z, ref origin);
            if (hold.Weights.Y > 0)
                Add(rows, hold.Bone1, hold.Weights.Y, ref x, ref y, ref z, ref origin);
            if (hold.Weights.Z > 0)
                Add(rows, hold.Bone2, hold.Weights.Z, ref x, ref y, ref z, ref origin);
            if (hold.Weights.W > 0)
                Add(rows, hold.Bone3, hold.Weights.W, ref x, ref y, ref z, ref origin);
            var (position, normal) = (_shaped[i], mesh.Normals[i]);
            // Normals leave out the origin, as directions do not shift, and are not normalised, so
            // the length they have in the mesh still counts.
            to[i] = new PosedVertex(
                (x * position.X + y * position.Y + z * position.Z + origin).AsVector3(),
                (x * normal.X + y * normal.Y + z * normal.Z).AsVector3());
        }
    }

    private static void Add(ReadOnlySpan<Vector4> rows, int bone, float weight,
        ref Vector4 x, ref Vector4 y, ref Vector4 z, ref Vector4 origin)
    {
        // Bone 2 has rows 8 to 11; the last of the four is the translation.
        var matrix = rows.Slice(4 * bone, 4);
        x += matrix[0] * weight;
        y += matrix[1] * weight;
        z += matrix[2] * weight;
        origin += matrix[3] * weight;
    }
}
