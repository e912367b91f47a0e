using Mirevo.Engine.Animation;

namespace Mirevo.Avatars.Hands;

/// <summary>Keeps the wrists of a body that follows controllers from bending as none can.</summary>
public sealed class VRIKWristRotationLimits : Component
{
    private (Bone Hand, WristLimit Limit)[] _wrists = [];

    protected override void OnCreate()
    {
        var skeleton = Object.Get<Skeleton>();
        _wrists = [LimitOf("Left", back: 1), LimitOf("Right", back: -1)];

        (Bone Hand, WristLimit Limit) LimitOf(string side, int back)
        {
            // Bones rest unturned, so where the fingers begin tells where the back of the hand is.
            var along = skeleton[$"{side}Middle1"].LocalPosition;
            var across = skeleton[$"{side}Index1"].LocalPosition - skeleton[$"{side}Little1"].LocalPosition;
            return (skeleton[$"{side}Hand"], new WristLimit(along, back * Vector3.Cross(along, across)));
        }
    }

    protected override void OnEnable() => Object.Get<Skeleton>().Solved += AfterVRIK;

    protected override void OnDisable() => Object.Get<Skeleton>().Solved -= AfterVRIK;

    private void AfterVRIK()
    {
        foreach (var (hand, limit) in _wrists)
            hand.LocalRotation = limit.Apply(hand.LocalRotation);
    }
}
