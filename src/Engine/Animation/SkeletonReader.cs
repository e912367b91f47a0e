/*
 * Turns a glTF skin into the names, parent indexes and rest pose that a Skeleton runs on, and into
 * the Skin that a SkinBinding joins to bones by name. Both keep the order of the skin's joints.
 * Places, turns and inverse binds all go through Mirrored, so that they agree with each other.
 */
using SharpGLTF.Schema2;

namespace Mirevo.Engine.Animation;

/// <summary>
/// Reads skins, bones and clips from a model file. Files are right-handed: x changes its sign on the way in. Works on
/// any thread.
/// </summary>
public static class SkeletonReader
{
    public static SkeletonData ReadSkeleton(SharpGLTF.Schema2.Skin skin)
    {
        var bones = skin.Joints;
        var rest = new Pose(bones.Count);
        for (int i = 0; i < bones.Count; i++)
        {
            var place = bones[i].LocalTransform;
            rest.Positions[i] = Mirrored(place.Translation);
            rest.Rotations[i] = Mirrored(place.Rotation);
        }
        int[] parents = [.. bones.Select(bone => IndexIn(bones, bone.VisualParent))];
        for (int i = 0; i < parents.Length; i++)
        {
            // Skeleton.Place works out bones in one pass from their parent's finished result, so a
            // parent needs the lower index; -1 passes.
            if (parents[i] >= i)
                throw new InvalidDataException($"Bone \"{bones[i].Name}\" comes before its parent.");
        }
        return new SkeletonData { Names = NamesOf(skin), Parents = parents, Rest = rest };
    }

    public static Skin ReadSkin(SharpGLTF.Schema2.Skin skin) =>
        new() { Bones = NamesOf(skin), InverseBinds = [.. skin.InverseBindMatrices.Select(Mirrored)] };

    internal static Vector3 Mirrored(Vector3 place) => new(-place.X, place.Y, place.Z);

    /// <summary>
    /// A turn about x stays, one about y or z reverses: (0, 0.6, 0, 0.8) becomes (0, -0.6, 0, 0.8).
    /// </summary>
    internal static Quaternion Mirrored(Quaternion turn) => new(turn.X, -turn.Y, -turn.Z, turn.W);

    private static Matrix4x4 Mirrored(Matrix4x4 matrix)
    {
        var flip = Matrix4x4.CreateScale(-1, 1, 1);
        // The flip undoes itself, so mirrored matrices still multiply in step.
        return flip * matrix * flip;
    }

    private static string[] NamesOf(SharpGLTF.Schema2.Skin skin) => [.. skin.Joints.Select(static bone => bone.Name)];

    private static int IndexIn(IReadOnlyList<Node> bones, Node? bone)
    {
        for (int i = 0; i < bones.Count; i++)
        {
            if (bones[i] == bone)
                return i;
        }
        // Also for a parent that is no joint: its child counts as a top bone.
        return -1;
    }
}
