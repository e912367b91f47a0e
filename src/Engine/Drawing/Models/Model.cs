using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Drawing.Models;

/// <summary>How a mesh hangs on bones.</summary>
/// <param name="Joints">The nodes that are its bones, in the order of the vertices' bone numbers.</param>
/// <param name="InverseBinds">From the mesh's resting place into that of each bone.</param>
public sealed record ModelSkin(IReadOnlyList<int> Joints, Matrix4x4[] InverseBinds);

/// <summary>One node of a model's tree.</summary>
public sealed record ModelNode
{
    public required string Name { get; init; }

    /// <summary>Index among the model's nodes, always lower than this one's own; -1 at the top.</summary>
    public int Parent { get; init; } = -1;

    public Vector3 Position { get; init; }

    public Quaternion Rotation { get; init; } = Quaternion.Identity;

    public Vector3 Scale { get; init; } = Vector3.One;

    public Mesh? Mesh { get; init; }

    /// <summary>One for each part of the mesh.</summary>
    public Material[] Materials { get; init; } = [];

    public ModelSkin? Skin { get; init; }

    /// <summary>Part of the room itself, as walls are: the sun shines through it.</summary>
    public bool IsShell { get; init; }

    /// <summary>Too fine to take light from what is near, as leaves are.</summary>
    public bool IsFine { get; init; }

    /// <summary>Moves vertices instead of carrying something; it gets no object of its own.</summary>
    public bool IsBone { get; init; }
}

/// <summary>What a GLB file holds. Everything made from it shares its meshes, materials and textures.</summary>
public sealed class Model
{
    public required string Name { get; init; }

    /// <summary>Parents before their children.</summary>
    public required IReadOnlyList<ModelNode> Nodes { get; init; }

    /// <summary>Where the corners of a room are darker; null for other things.</summary>
    public OcclusionField? Occlusion { get; init; }

    /// <summary>The file could not be read; this is a magenta box in its place.</summary>
    public bool IsStandIn { get; init; }

    /// <summary>Makes an object tree: one object for the model and one for each node that is no bone.</summary>
    public SceneObject Instantiate(SceneObject? parent = null) => new Template(Name, Build).Instantiate(parent);

    private void Build(SceneObject root)
    {
        var objects = new SceneObject?[Nodes.Count];
        for (int i = 0; i < Nodes.Count; i++)
        {
            var node = Nodes[i];
            if (node.IsBone)
                continue;
            var made = new SceneObject(node.Name, node.Parent < 0 ? root : objects[node.Parent] ?? root);
            made.Transform.LocalPosition = node.Position;
            made.Transform.LocalRotation = node.Rotation;
            made.Transform.LocalScale = node.Scale;
            if (node.Mesh is not null)
                made.Add(RendererOf(node));
            objects[i] = made;
        }
        if (Occlusion is not null)
            root.Add(new Occlusion(Occlusion));
    }

    private static MeshRenderer RendererOf(ModelNode node)
    {
        var renderer = node.Skin is null ? new MeshRenderer() : new SkinnedMeshRenderer();
        renderer.Mesh = node.Mesh;
        renderer.Materials = node.Materials;
        renderer.CastsShadow = !node.IsShell;
        return renderer;
    }
}
