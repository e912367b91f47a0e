/*
 * Draws a skeleton out of unlit boxes. OnCreate makes a node for each bone and a line for each
 * bone with a parent, and keeps them together in _nodes; LateUpdate then moves them to where the
 * bones are. The bones are listed only once, on creation.
 */
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing;

namespace Mirevo.DevTools.People;

/// <summary>Shows somebody's bones: a green cube for the first, and for each other a white one with a line to where it hangs.</summary>
public sealed class ViewSkeleton : Component
{
    private const float RootSize = 0.1f;
    private const float NodeSize = 0.02f;
    private const float LineWidth = 0.004f;

    private static readonly Vector4 _green = new(0, 1, 0, 1);

    /// <summary>
    /// Line is null exactly where the bone has no parent, so LateUpdate may use the parent once it
    /// has a line.
    /// </summary>
    private readonly List<(Bone Bone, Transform Node, Transform? Line)> _nodes = [];

    public required Skeleton Skeleton { get; init; }

    /// <summary>Where a bone shows.</summary>
    public Transform this[string bone] => _nodes.Find(node => node.Bone.Name == bone).Node;

    protected override void OnCreate()
    {
        foreach (string name in Skeleton.Data.Names)
        {
            var bone = Skeleton[name];
            bool isRoot = bone.Parent is null;
            var node = AddBox(name, isRoot ? new Vector3(RootSize) : new Vector3(NodeSize), isRoot ? _green : Vector4.One);
            // The length of 1 is provisional: LateUpdate replaces it with the distance to the
            // parent.
            _nodes.Add((bone, node, isRoot ? null : AddBox($"{name} line", new Vector3(LineWidth, LineWidth, 1), Vector4.One)));
        }
    }

    protected override void LateUpdate()
    {
        foreach (var (bone, node, line) in _nodes)
        {
            node.Place(bone.Position, bone.Rotation);
            if (line is null)
                continue;
            var (start, end) = (bone.Parent!.Position, bone.Position);
            // The box reaches equally far to both sides of its position, so it sits at the
            // midpoint. With the parent at height 1 and the bone at 1.4, it lies at 1.2 and is 0.4
            // long.
            line.Position = (start + end) / 2;
            // Two bones in the same place give no direction to look in; the line then keeps its
            // rotation and shrinks to a length of 0.
            if (start != end)
                line.LookAt(end);
            line.LocalScale = line.LocalScale with { Z = Vector3.Distance(start, end) };
        }
    }

    private Transform AddBox(string name, Vector3 size, Vector4 colour)
    {
        var item = new SceneObject(name, Object);
        item.Add(new MeshRenderer
        {
            Mesh = MeshShapes.Box(),
            Materials = [new Material(Shader.Unlit) { Colour = colour }],
            CastsShadow = false,
        });
        item.Transform.LocalScale = size;
        return item.Transform;
    }
}
