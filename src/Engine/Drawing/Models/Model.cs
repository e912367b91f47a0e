using System.Text.Json.Nodes;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Drawing.Models;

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

    public Skin? Skin { get; init; }

    /// <summary>Part of the room itself, as walls are: the sun shines through it.</summary>
    public bool IsShell { get; init; }

    /// <summary>Too fine to take light from what is near, as leaves are.</summary>
    public bool IsFine { get; init; }

    /// <summary>Moves vertices instead of carrying something; it gets no object of its own.</summary>
    public bool IsBone { get; init; }

    /// <summary>What else the file says about it; null for nothing.</summary>
    public JsonNode? Extras { get; init; }

    /// <summary>The light that a room gives to who is in it; null for other nodes.</summary>
    public (Vector3 Colour, Vector3 Ambient)? Sun { get; init; }
}

/// <summary>What a GLB file holds. Everything made from it shares its meshes, materials and textures.</summary>
public sealed class Model
{
    public required string Name { get; init; }

    /// <summary>Parents before their children.</summary>
    public required IReadOnlyList<ModelNode> Nodes { get; init; }

    /// <summary>Where the corners of a room are darker; null for other things.</summary>
    public OcclusionField? Occlusion { get; init; }

    /// <summary>Null for things without bones.</summary>
    public SkeletonData? Skeleton { get; init; }

    public IReadOnlyList<Clip> Clips { get; init; } = [];

    /// <summary>The file could not be read; this is a magenta box in its place.</summary>
    public bool IsStandIn { get; init; }

    /// <summary>
    /// Makes an object tree: one object for the model and one for each node that is no bone. A model with bones comes
    /// with a <see cref="Animation.Skeleton"/>, and one with clips with an <see cref="AnimationPlayer"/>.
    /// </summary>
    /// <param name="equip">Gives objects more components, by what the file says about their nodes.</param>
    public SceneObject Instantiate(SceneObject? parent = null, Action<SceneObject, ModelNode>? equip = null) =>
        new Template(Name, root => Build(root, AddSkeleton(root), equip)).Instantiate(parent);

    /// <summary>Makes the tree below a person and hangs its meshes on that person's bones, as clothes are worn.</summary>
    public SceneObject InstantiateOn(Skeleton wearer) =>
        new Template(Name, root => Build(root, wearer)).Instantiate(wearer.Object);

    private Skeleton? AddSkeleton(SceneObject root)
    {
        if (Skeleton is null)
            return null;
        var skeleton = root.Add(new Skeleton(Skeleton));
        if (Clips.Count > 0)
            root.Add(new AnimationPlayer(Clips));
        return skeleton;
    }

    private void Build(SceneObject root, Skeleton? skeleton, Action<SceneObject, ModelNode>? equip = null)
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
                made.Add(RendererOf(node, skeleton));
            if (node.Sun is { } sun)
                made.Add(new Sun { Colour = sun.Colour, Ambient = sun.Ambient });
            equip?.Invoke(made, node);
            objects[i] = made;
        }
        if (Occlusion is not null)
            root.Add(new Occlusion(Occlusion));
    }

    private static MeshRenderer RendererOf(ModelNode node, Skeleton? skeleton)
    {
        var renderer = node.Skin is { } skin && skeleton is not null ? skeleton.Carry(skin) : new MeshRenderer();
        renderer.Mesh = node.Mesh;
        renderer.Materials = node.Materials;
        renderer.CastsShadow = !node.IsShell;
        return renderer;
    }
}
