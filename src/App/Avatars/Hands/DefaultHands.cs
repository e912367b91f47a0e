using Mirevo.Controls;
using Mirevo.Core.Following;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Physics;
using Mirevo.SceneStaging.Rig;

namespace Mirevo.Avatars.Hands;

/// <summary>
/// The hands of learners who have a headset and no body. They belong to a body that does what head and hands do, of which only
/// the arms can be seen: so no sleeve ends in the air.
/// </summary>
public static class DefaultHands
{
    private const string File = "people/hands.glb";

    /// <summary>Makes both below the rig, whose head and hands they follow.</summary>
    public static (SceneObject Left, SceneObject Right) Make(PlayerRig rig)
    {
        var arms = ModelFile.Load(ContentFolder.PathOf(File)).Instantiate(rig.Object);
        var skeleton = arms.Get<Skeleton>();
        skeleton.MovesUnseen = true; // They are at their place as soon as they are shown.
        var head = skeleton["Head"];
        var eyes = (skeleton["LeftEye"].LocalPosition + skeleton["RightEye"].LocalPosition) / 2;
        arms.Transform.LocalPosition = -head.BodyPosition - eyes;
        var body = arms.Add<FullBodyTargets>();
        body.Spine.HeadTarget = new SceneObject("Head of the arms", rig.EyeTarget) { Transform = { LocalPosition = -eyes } }.Transform;
        return (Make(body, body.LeftArm, rig.LeftHandTarget, HandType.Left), Make(body, body.RightArm, rig.RightHandTarget, HandType.Right));
    }

    private static SceneObject Make(FullBodyTargets body, LimbTarget arm, SceneObject controller, HandType side)
    {
        bool isLeft = side == HandType.Left;
        var wrist = new SceneObject("Wrist", controller).Transform;
        (wrist.LocalPosition, wrist.LocalRotation) = (isLeft ? HandGrip.Left : HandGrip.Right).PlaceWrist(body.Object.Get<Skeleton>(), scale: 1);
        (arm.Target, arm.PositionWeight) = (wrist, 1);
        body.Object.Add(new VRArmStretch(isLeft ? VRArmStretch.ArmSide.Left : VRArmStretch.ArmSide.Right) { StretchStartRatio = 0.96f });

        var hand = body.Object.GetChild(isLeft ? "Left hand" : "Right hand");
        var fist = new SceneObject(isLeft ? "Fist_l" : "Fist_r", hand) { Tag = "Hand" };
        fist.Add(new RigidBody { IsKinematic = true });
        new SceneObject("Knuckles", fist).Add(new SphereCollider { Radius = 0.06f }); // Untagged: only fingertips press buttons.
        fist.Add(new FollowTransform { TargetTransform = controller.Transform, PreserveStartingOffset = false });
        hand.Add(new HandAnimator(side));
        hand.Add(new VRHand { Grabber = controller.FindInChildren<VRGrabber>() });
        return hand;
    }
}
