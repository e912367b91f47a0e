using Mirevo.Engine.Animation;

namespace Mirevo.Avatars.Hands;

/// <summary>The fingers of one hand, which bend to its palm.</summary>
internal sealed class FingerBones
{
    /// <summary>Degrees of each finger's three bones in a fist.</summary>
    private static readonly Vector3 _fist = new(62, 80, 62);

    /// <summary>The resting hand spreads its fingers; this share of it goes.</summary>
    private const float Gathered = 0.7f;

    private readonly Vector3 _axis;
    private readonly Vector3 _palm;
    private readonly Bone[] _thumb;
    private readonly (Bone[] Bones, Quaternion Beside, int Part)[] _fingers;

    public FingerBones(Skeleton skeleton, HandGrip hand)
    {
        var (along, back) = hand.AxesOf(skeleton);
        along = Vector3.Normalize(along);
        _palm = -Vector3.Normalize(back);
        _axis = Vector3.Normalize(Vector3.Cross(along, _palm));
        _thumb = hand.FingerOf(skeleton, "Thumb");
        (string, int)[] fingers = [("Index", 1), ("Middle", 2), ("Ring", 2), ("Little", 3)];
        _fingers = [.. fingers.Select(finger =>
        {
            var bones = hand.FingerOf(skeleton, finger.Item1);
            var way = bones[1].LocalPosition;
            float apart = MathF.Atan2(Vector3.Dot(way, Vector3.Cross(_palm, along)), Vector3.Dot(way, along)) * Angles.ToDegrees;
            return (bones, Turn(_palm, -Gathered * apart), finger.Item2);
        })];
    }

    /// <param name="bent">From 0 to 1: thumb, index, middle and ring, little finger.</param>
    /// <param name="thumbAside">Degrees.</param>
    public void Bend(Vector4 bent, float thumbAside)
    {
        foreach (var (bones, beside, part) in _fingers)
        {
            var degrees = _fist * bent[part];
            bones[0].LocalRotation = beside * Turn(_axis, degrees.X);
            bones[1].LocalRotation = Turn(_axis, degrees.Y);
            bones[2].LocalRotation = Turn(_axis, degrees.Z);
        }
        _thumb[0].LocalRotation = Turn(_palm, thumbAside);
        _thumb[1].LocalRotation = _thumb[2].LocalRotation = Turn(_axis, 30 * bent.X);
    }

    private static Quaternion Turn(Vector3 axis, float degrees) => Quaternion.CreateFromAxisAngle(axis, degrees * Angles.ToRadians);
}
