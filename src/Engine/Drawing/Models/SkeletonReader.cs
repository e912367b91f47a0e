/*
 * Builds the skeleton from the first skin's joints, with a rest pose and parent indices, and reads
 * each skin's bone names with their inverse bind matrices.
 */
using Mirevo.Engine.Animation;
using SharpGLTF.Schema2;

namespace Mirevo.Engine.Drawing.Models;

/// <summary>Reads the bones that a model's skins hang on.</summary>
internal static class SkeletonReader
{
    /// <summary>The bones of the first skin; a model for the engine has one skeleton at most.</summary>
    public static SkeletonData? Read(ModelRoot file)
    {
        if (file.LogicalSkins.Count == 0)
            return null;
        var bones = file.LogicalSkins[0].Joints;
        var rest = new Pose(bones.Count);
        int[] parents = new int[bones.Count];
        for (int i = 0; i < bones.Count; i++)
        {
            var place = bones[i].LocalTransform.GetDecomposed();
            rest.Positions[i] = Mirror.Point(place.Translation);
            rest.Rotations[i] = Mirror.Rotation(place.Rotation);
            // Counting the joints ahead of the parent gives the parent's index. If the parent is
            // no joint, or there is none, the count reaches bones.Count and becomes -1. A parent
            // that comes later is refused, so parents always precede their children.
            parents[i] = bones.TakeWhile(bone => bone != bones[i].VisualParent).Count();
            if (parents[i] == bones.Count)
                parents[i] = -1;
            else if (parents[i] > i)
                throw new InvalidDataException($"bone \"{bones[i].Name}\" comes before its parent");
        }
        return new SkeletonData { Names = NamesOf(file.LogicalSkins[0]), Parents = parents, Rest = rest };
    }

    /// <summary>
    /// Bones and InverseBinds run parallel, in this skin's own joint order.
    /// </summary>
    public static Animation.Skin Read(SharpGLTF.Schema2.Skin skin) =>
        new() { Bones = NamesOf(skin), InverseBinds = [.. skin.InverseBindMatrices.Select(Mirror.Matrix)] };

    private static string[] NamesOf(SharpGLTF.Schema2.Skin skin) => [.. skin.Joints.Select(static bone => bone.Name)];
}
