/*
 * Clamps both hand bones each time the skeleton has been solved, with one WristLimit per wrist,
 * built on creation from that hand's axes.
 */
using Mirevo.Engine.Animation;

namespace Mirevo.Avatars.Hands;

/// <summary>Keeps the wrists of a body that follows controllers from bending as none can.</summary>
public sealed class VRIKWristRotationLimits : Component
{
    private (Bone Hand, WristLimit Limit)[] _wrists = [];

    protected override void OnCreate()
    {
        var skeleton = Object.Get<Skeleton>();
        _wrists = [LimitOf(HandGrip.Left), LimitOf(HandGrip.Right)];

        (Bone Hand, WristLimit Limit) LimitOf(HandGrip hand)
        {
            var (along, back) = hand.AxesOf(skeleton);
            return (hand.WristOf(skeleton), new WristLimit(along, back));
        }
    }

    protected override void OnEnable() => Object.Get<Skeleton>().Solved += AfterVRIK;

    /// <summary>
    /// Mirrors OnEnable, so that the handler is attached just once however often the component is
    /// switched on and off.
    /// </summary>
    protected override void OnDisable() => Object.Get<Skeleton>().Solved -= AfterVRIK;

    private void AfterVRIK()
    {
        // The local rotation is the hand's turn within its parent bone, which is what the limit
        // expects; it runs after the solver, whose result it corrects.
        foreach (var (hand, limit) in _wrists)
            hand.LocalRotation = limit.Apply(hand.LocalRotation);
    }
}
