using Mirevo.Engine.Animation;

namespace Mirevo.Avatars.Hands;

/// <summary>How a hand lies around a controller. Bones rest unturned, so where its fingers begin tells its directions.</summary>
public sealed class HandGrip
{
    /// <summary>Metres from the bones of the palm to the middle of what it holds.</summary>
    private const float AboveBones = 0.035f;

    private readonly string _name;
    private readonly float _side;

    private HandGrip(string name, float side) => (_name, _side) = (name, side);

    public static HandGrip Left { get; } = new("Left", -1);

    public static HandGrip Right { get; } = new("Right", 1);

    public Bone WristOf(Skeleton skeleton) => skeleton[$"{_name}Hand"];

    /// <param name="finger">Such as "Thumb".</param>
    public Bone[] FingerOf(Skeleton skeleton, string finger) =>
        [skeleton[$"{_name}{finger}1"], skeleton[$"{_name}{finger}2"], skeleton[$"{_name}{finger}3"]];

    /// <summary>From the wrist to the fingers, and out of the back of the hand, while it rests.</summary>
    public (Vector3 Along, Vector3 Back) AxesOf(Skeleton skeleton)
    {
        var along = skeleton[$"{_name}Middle1"].LocalPosition;
        var across = skeleton[$"{_name}Index1"].LocalPosition - skeleton[$"{_name}Little1"].LocalPosition;
        return (along, -_side * Vector3.Cross(along, across));
    }

    /// <summary>Where the wrist is, seen from the controller: that points where the fingers do, with the thumb above.</summary>
    /// <param name="scale">Size of the body.</param>
    public (Vector3 Position, Quaternion Rotation) PlaceWrist(Skeleton skeleton, float scale)
    {
        var (along, back) = AxesOf(skeleton);
        var resting = Angles.Look(along, back);
        var holding = Angles.Look(Vector3.UnitZ, new Vector3(_side * 0.8f, 0.6f, 0));
        var rotation = Quaternion.Normalize(holding * Quaternion.Conjugate(resting));
        var middle = (along * 0.6f) - (Vector3.Normalize(back) * AboveBones);
        return (Vector3.Transform(-middle * scale, rotation), rotation);
    }
}
