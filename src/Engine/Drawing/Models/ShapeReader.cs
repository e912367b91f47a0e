/*
 * Turns a glTF mesh's morph targets into sparse blend shapes, each a list of vertex numbers with a
 * parallel list of offsets. The numbers run on across all primitives, as if their vertices were
 * laid end to end.
 */
namespace Mirevo.Engine.Drawing.Models;

/// <summary>Reads blend shapes and keeps of each only the vertices that it moves.</summary>
internal static class ShapeReader
{
    public static BlendShape[] Read(SharpGLTF.Schema2.Mesh from)
    {
        // Primitives may differ in their number of targets; the largest decides, and those with
        // fewer are passed over.
        int count = from.Primitives.Max(static primitive => primitive.MorphTargetsCount);
        var names = from.Extras?["targetNames"]?.AsArray();
        return [.. Enumerable.Range(0, count).Select(i => Read(from, i, names?[i]?.GetValue<string>() ?? $"Shape{i}"))];
    }

    private static BlendShape Read(SharpGLTF.Schema2.Mesh from, int shape, string name)
    {
        var vertices = new List<int>();
        var offsets = new List<Vector3>();
        int first = 0;
        foreach (var primitive in from.Primitives)
        {
            if (shape < primitive.MorphTargetsCount
                && primitive.GetMorphTargetAccessors(shape).TryGetValue("POSITION", out var accessor))
                Add(accessor.AsVector3Array(), first, vertices, offsets);
            // Advances even past a primitive without this shape, or later numbers would slip:
            // after a primitive of 100 vertices, vertex 3 of the next is 103.
            first += primitive.GetVertexAccessor("POSITION").Count;
        }
        return new BlendShape(name, [.. vertices], [.. offsets]);
    }

    private static void Add(IReadOnlyList<Vector3> moves, int first, List<int> vertices, List<Vector3> offsets)
    {
        for (int i = 0; i < moves.Count; i++)
        {
            var move = moves[i];
            if (move == Vector3.Zero)
                continue;
            vertices.Add(first + i);
            offsets.Add(Mirror.Point(move));
        }
    }
}
