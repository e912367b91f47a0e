using SharpGLTF.Schema2;

namespace Mirevo.Engine.Drawing.Models;

/// <summary>Makes a model of our own from a glTF file's contents.</summary>
internal sealed class ModelReader(ModelRoot file)
{
    private readonly Mesh[] _meshes = [.. file.LogicalMeshes.Select(MeshReader.Read)];
    private readonly Material[] _materials = MaterialReader.ReadAll(file);
    private readonly Material _default = new(Shader.Lit);

    public Model Read(string name)
    {
        var nodes = new List<Node>();
        foreach (var root in file.DefaultScene?.VisualChildren ?? [])
            Add(root, nodes);
        var places = nodes.Select(static (node, place) => (node, place)).ToDictionary(static item => item.node, static item => item.place);
        var joints = file.LogicalSkins.SelectMany(static skin => skin.Joints).ToHashSet();
        var skins = file.LogicalSkins.ToDictionary(static skin => skin, skin => Read(skin, places));
        return new Model { Name = name, Nodes = [.. nodes.Select(node => Read(node, places, joints, skins))] };
    }

    private static void Add(Node node, List<Node> nodes)
    {
        nodes.Add(node);
        foreach (var child in node.VisualChildren)
            Add(child, nodes);
    }

    private static ModelSkin Read(Skin skin, Dictionary<Node, int> places) => new(
        [.. skin.Joints.Select(joint => places[joint])],
        [.. skin.InverseBindMatrices.Select(Mirror.Matrix)]);

    private ModelNode Read(Node node, Dictionary<Node, int> places, HashSet<Node> joints, Dictionary<Skin, ModelSkin> skins)
    {
        var place = node.LocalTransform.GetDecomposed();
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
            IsBone = joints.Contains(node),
        };
    }

    private Material MaterialOf(MeshPrimitive primitive) =>
        primitive.Material is { } material ? _materials[material.LogicalIndex] : _default;
}
