/*
 * Turns a loaded glTF file into the engine's Model. Meshes and materials are read once, as the
 * reader is constructed. Read then flattens the default scene into a list and resolves each node's
 * parent, mesh, materials and skin through indices and dictionaries built beforehand, with Mirror
 * converting positions and rotations on the way. If any node is a shell, unparented furniture gets
 * its own centre as position, and an occlusion field is baked from the finished nodes.
 */
using System.Text.Json.Nodes;
using SharpGLTF.Schema2;

namespace Mirevo.Engine.Drawing.Models;

/// <summary>Makes a model of our own from a glTF file's contents.</summary>
internal sealed class ModelReader(ModelRoot file)
{
    /// <summary>
    /// Stays in the file's logical order, because nodes look their mesh up by LogicalIndex; the
    /// same holds for the materials.
    /// </summary>
    private readonly Mesh[] _meshes = [.. file.LogicalMeshes.Select(MeshReader.Read)];
    private readonly Material[] _materials = MaterialReader.ReadAll(file);
    private readonly Material _default = new(Shader.Lit);

    public Model Read(string name)
    {
        var nodes = new List<Node>();
        foreach (var root in file.DefaultScene?.VisualChildren ?? [])
            Add(root, nodes);
        // A node's place in the flattened list is its index in Model.Nodes, and that is what
        // Parent stores.
        var places = nodes.Select(static (node, place) => (node, place)).ToDictionary(static item => item.node, static item => item.place);
        var joints = file.LogicalSkins.SelectMany(static skin => skin.Joints).ToHashSet();
        var skins = file.LogicalSkins.ToDictionary(static skin => skin, SkeletonReader.Read);
        var skeleton = SkeletonReader.Read(file);
        ModelNode[] read = [.. nodes.Select(node => Read(node, places, joints, skins))];
        if (read.Any(static node => node.IsShell))
            read = [.. read.Select(PutInItsPlace)];
        return new Model
        {
            Name = name,
            Nodes = read,
            Skeleton = skeleton,
            Clips = skeleton is null ? [] : ClipReader.ReadAll(file, skeleton),
            Occlusion = read.Any(static node => node.IsShell) ? FindOcclusion(read) : null,
        };
    }

    /// <summary>
    /// The furniture of a room is modelled around the middle of the room. Its objects stand where one sees them, for whatever
    /// turns, sounds or hangs there.
    /// </summary>
    private static ModelNode PutInItsPlace(ModelNode node)
    {
        // Only a root with an identity transform qualifies: there the shift of the mesh and the
        // new position cancel out. A chair whose bounds centre on (2, 0.5, 1) gets that as
        // Position, and its vertices move by (-2, -0.5, -1).
        if (node is not { Mesh: { } mesh, IsShell: false, Parent: < 0, Skin: null } || node.Position != Vector3.Zero || node.Scale != Vector3.One || !node.Rotation.IsIdentity)
            return node;
        var middle = mesh.Bounds.Centre;
        return node with { Position = middle, Mesh = mesh.Moved(-middle) };
    }

    private static OcclusionField FindOcclusion(ModelNode[] nodes)
    {
        // Filled in list order: a parent comes before its children, so its matrix is ready when a
        // child multiplies by it. Vectors are rows here, hence scale, rotation, translation and
        // the parent last.
        var places = new Matrix4x4[nodes.Length];
        for (int i = 0; i < nodes.Length; i++)
        {
            var node = nodes[i];
            places[i] = Matrix4x4.CreateScale(node.Scale) * Matrix4x4.CreateFromQuaternion(node.Rotation)
                * Matrix4x4.CreateTranslation(node.Position) * (node.Parent < 0 ? Matrix4x4.Identity : places[node.Parent]);
        }
        return OcclusionField.Of([.. nodes.Zip(places).Where(static item => item.First is { Mesh: not null, IsFine: false })
            .Select(static item => (item.First.Mesh!, item.Second))]);
    }

    /// <summary>
    /// Depth first, parent before children, which FindOcclusion relies on.
    /// </summary>
    private static void Add(Node node, List<Node> nodes)
    {
        nodes.Add(node);
        foreach (var child in node.VisualChildren)
            Add(child, nodes);
    }

    private ModelNode Read(Node node, Dictionary<Node, int> places, HashSet<Node> joints, Dictionary<Skin, Animation.Skin> skins)
    {
        var place = node.LocalTransform.GetDecomposed();
        // A node whose extras have "sun" must have "ambient" too, each an array of at least three
        // numbers.
        return new ModelNode
        {
            Name = node.Name ?? $"Node{node.LogicalIndex}",
            Parent = node.VisualParent is { } parent ? places[parent] : -1,
            Position = Mirror.Point(place.Translation),
            Rotation = Mirror.Rotation(place.Rotation),
            Scale = place.Scale,
            Mesh = node.Mesh is { } mesh ? _meshes[mesh.LogicalIndex] : null,
            Materials = [.. node.Mesh?.Primitives.Select(MaterialOf) ?? []],
            Skin = node.Skin is { } skin ? skins[skin] : null,
            IsShell = node.Extras?["shell"]?.GetValue<bool>() ?? false,
            IsFine = node.Extras?["fine"]?.GetValue<bool>() ?? false,
            IsBone = joints.Contains(node),
            Extras = node.Extras,
            Sun = node.Extras?["sun"] is { } sun ? (ColourOf(sun), ColourOf(node.Extras["ambient"]!)) : null,
        };
    }

    private static Vector3 ColourOf(JsonNode from) =>
        new(from[0]!.GetValue<float>(), from[1]!.GetValue<float>(), from[2]!.GetValue<float>());

    private Material MaterialOf(MeshPrimitive primitive) =>
        primitive.Material is { } material ? _materials[material.LogicalIndex] : _default;
}
