using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Animation;

/// <summary>Keeps its object at a bone: a prop in a hand, a camera at the eyes.</summary>
public sealed class BoneAnchor(Bone bone) : Component
{
    /// <summary>Place in the bone's own axes.</summary>
    public Vector3 Offset { get; set; }

    public Quaternion Turn { get; set; } = Quaternion.Identity;

    protected override void LateUpdate()
    {
        var rotation = bone.Rotation;
        Transform.Place(bone.Position + Vector3.Transform(Offset, rotation), rotation * Turn);
    }
}
