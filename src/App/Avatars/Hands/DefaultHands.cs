using Mirevo.Controls;
using Mirevo.Core.Following;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Physics;

namespace Mirevo.Avatars.Hands;

/// <summary>The hands of learners who have a headset and no body.</summary>
public static class DefaultHands
{
    private const string File = "people/hands.glb";

    /// <summary>Makes both below an object.</summary>
    /// <param name="left">What the left one follows. It holds what that hand grabs with.</param>
    public static (SceneObject Left, SceneObject Right) Make(SceneObject parent, SceneObject left, SceneObject right)
    {
        var model = ModelFile.Load(ContentFolder.PathOf(File));
        return (Make(model, parent, left, HandType.Left), Make(model, parent, right, HandType.Right));
    }

    private static SceneObject Make(Model model, SceneObject parent, SceneObject controller, HandType hand)
    {
        bool isLeft = hand == HandType.Left;
        var grip = isLeft ? HandGrip.Left : HandGrip.Right;
        var root = new SceneObject(isLeft ? "Default hand_l" : "Default hand_r", parent);
        var body = model.Instantiate(root);
        body.GetChild(isLeft ? "Right hand" : "Left hand").ActiveSelf = false;
        var skeleton = body.Get<Skeleton>();
        var (place, rotation) = grip.PlaceWrist(skeleton, scale: 1);
        body.Transform.LocalRotation = rotation;
        body.Transform.LocalPosition = place - Vector3.Transform(grip.WristOf(skeleton).BodyPosition, rotation);
        root.Tag = "Hand";
        root.Add(new RigidBody { IsKinematic = true });
        new SceneObject("Fist", body) { Transform = { Position = root.Transform.Position } }.Add(new SphereCollider { Radius = 0.06f });
        body.Add(new HandAnimator(hand));
        body.Add(new VRHand { Grabber = controller.FindInChildren<VRGrabber>() });
        root.Add(new FollowTransform { TargetTransform = controller.Transform, PreserveStartingOffset = false });
        return root;
    }
}
