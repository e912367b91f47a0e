namespace Mirevo.Engine.Animation;

internal static class Rotations
{
    /// <summary>The shortest turn from one direction to another.</summary>
    public static Quaternion Between(Vector3 from, Vector3 to)
    {
        (from, to) = (Vector3.Normalize(from), Vector3.Normalize(to));
        var axis = Vector3.Cross(from, to);
        return Quaternion.Normalize(new Quaternion(axis, 1 + Vector3.Dot(from, to) + 1e-6f));
    }

    /// <summary>The turn that takes one pair of directions, which are at right angles, to another pair.</summary>
    public static Quaternion Between(Vector3 along, Vector3 across, Vector3 newAlong, Vector3 newAcross) =>
        Quaternion.Normalize(Axes(newAlong, newAcross) * Quaternion.Conjugate(Axes(along, across)));

    private static Quaternion Axes(Vector3 along, Vector3 across)
    {
        along = Vector3.Normalize(along);
        across = Vector3.Normalize(across - along * Vector3.Dot(along, across));
        var third = Vector3.Cross(along, across);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            along.X, along.Y, along.Z, 0, across.X, across.Y, across.Z, 0, third.X, third.Y, third.Z, 0, 0, 0, 0, 1));
    }
}
