using Mirevo.Engine.Animation;

namespace Mirevo.Avatars.Motion.Clips;

/// <summary>Shows a bone as an object, with those below it if wanted: it follows the bone, or the bone follows it.</summary>
internal sealed class BoneObjects : Component
{
    private readonly List<(Bone Bone, Transform Place)> _pairs = [];
    private readonly Skeleton _skeleton;

    private BoneObjects(Skeleton skeleton) => _skeleton = skeleton;

    /// <summary>The objects move the bones.</summary>
    public bool Leads { get; set; }

    /// <summary>The one of this bone; it is made for who asks first.</summary>
    public static BoneObjects Of(Skeleton skeleton, string bone, bool includeChildren)
    {
        string name = $"{bone} as object";
        if (skeleton.Object.FindChild(name)?.Find<BoneObjects>() is { } known)
            return known;
        var made = new SceneObject(name, skeleton.Object).Add(new BoneObjects(skeleton));
        made.Take(skeleton[bone], made.Object, includeChildren);
        made.Copy();
        return made;
    }

    protected override void OnEnable() => _skeleton.Solved += Copy;

    protected override void OnDisable() => _skeleton.Solved -= Copy;

    private void Take(Bone bone, SceneObject place, bool includeChildren)
    {
        _pairs.Add((bone, place.Transform));
        if (!includeChildren)
            return;
        foreach (var child in _skeleton.Data.Names.Select(name => _skeleton[name]).Where(one => one.Parent == bone))
            Take(child, new SceneObject(child.Name, place), includeChildren);
    }

    private void Copy()
    {
        foreach (var (bone, place) in _pairs)
        {
            if (Leads)
                (bone.LocalPosition, bone.LocalRotation) = (place.LocalPosition, place.LocalRotation);
            else
                (place.LocalPosition, place.LocalRotation) = (bone.LocalPosition, bone.LocalRotation);
        }
    }
}
