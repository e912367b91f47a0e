/*
 * Builds the objects through which the learner sees and touches, and gives them back as a
 * PlayerRig. Instantiate makes the root, a tracking space below it, and the eyes and both hands
 * below that, so that whatever moves the space carries all three along. AddView hangs the camera
 * and the fade under the eyes, and AddHand equips one hand. AppSettings.Features.VR decides the
 * shape: with a headset there are grabbers, fingertips and a countdown, without one the space is
 * raised and the hands stay bare.
 */
using Mirevo.Avatars.Hands;
using Mirevo.Controls;
using Mirevo.Engine.Audio;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Input.Headsets;
using Mirevo.Engine.Physics;
using Mirevo.SceneStaging.Swap;
using Mirevo.UI.Placement;
using Mirevo.UI.Recording;

namespace Mirevo.SceneStaging.Rig;

/// <summary>What the learner's rig is made of.</summary>
internal static class RigTemplate
{
    /// <summary>Metres from the root to the eyes, as <see cref="PlayerRig.EyeHeightOffset"/> has it.</summary>
    private const float EyeHeight = 0.08f;

    public static PlayerRig Instantiate(SceneObject parent)
    {
        var root = new SceneObject("Rig", parent) { Tag = PositionForUser.LearnerTag };
        var space = new SceneObject("Tracking space", root);
        var eyes = new SceneObject("Eyes", space);
        if (!AppSettings.Features.VR)
            space.Transform.LocalPosition = new Vector3(0, EyeHeight, 0);
        // Writes nothing without a headset, so the eyes then start at the origin of the space,
        // 0.08 above the root. PlayerRig.PlaceInHead subtracts that same height.
        eyes.Add(new TrackedPose(static headset => headset.Head));
        AddView(eyes);
        eyes.Add<CameraController>();
        eyes.Add<MirevoingCameraFX>();
        var left = AddHand("Left hand", space, HandType.Left, static headset => headset.LeftHand.Pose);
        var right = AddHand("Right hand", space, HandType.Right, static headset => headset.RightHand.Pose);
        // Comes last because PlayerRig.OnCreate searches the objects below it for the camera and
        // the CameraController.
        return root.Add(new PlayerRig
        {
            EyeTarget = eyes,
            LeftHandTarget = left,
            RightHandTarget = right,
            LeftHandRigidbody = new SceneObject("Anchor", left),
            RightHandRigidbody = new SceneObject("Anchor", right),
            EyeHeightOffset = EyeHeight,
            Countdown = AppSettings.Features.VR ? AddCountdown(root) : null,
        });
    }

    /// <summary>Above the dark, wherever the learner looks.</summary>
    private static CountdownUI AddCountdown(SceneObject root)
    {
        var canvas = new SceneObject("Countdown", root).Add<Canvas>();
        (canvas.Order, canvas.IsOnTop) = (ScreenFade.DrawingOrder + 1, true);
        // The canvas lies below the root, not the eyes, so it is this component that keeps it 0.6
        // in front of them.
        canvas.Object.Add(new PositionForUser
        {
            Pivot = PositionForUser.Pivots.EyeTransform,
            OffsetFromPivot = new Vector3(0, 0, 0.6f),
            FollowUser = true,
        });
        return canvas.AddChild<CountdownUI>();
    }

    private static void AddView(SceneObject eyes)
    {
        // An object of its own below the eyes, so that PlayerRig.LookFrom can shift the camera
        // forward without moving the head.
        var view = new SceneObject("View", eyes) { Tag = Camera.MainTag };
        // Nobody sees their own face.
        view.Add(new Camera
        {
            LayerMask = ~Layers.MaskOf(Layers.AvatarFP),
            FieldOfView = AppSettings.Features.VR ? SimulatedHeadset.FieldOfView : CameraController.DefaultFOV,
            MeantAspect = AppSettings.Features.VR ? 0 : 16 / 9f,
        });
        var mixer = AudioSystem.Of(view.World).Mixer;
        view.Add(new ScreenFade
        {
            SetVolume = decibels => mixer.SetVolume("Master", decibels),
            FadeOnStart = false, // The launch graph shows the room when there is something to see.
            Amount = 1,
        });
    }

    private static SceneObject AddHand(string name, SceneObject space, HandType side, Func<IHeadset, Pose> pose)
    {
        var hand = new SceneObject(name, space);
        hand.Add(new TrackedPose(pose));
        hand.Add<MovementCalculation>();
        // PlayerRig requires both hand targets even without a headset, so the bare object is still
        // returned.
        if (!AppSettings.Features.VR)
            return hand;
        var palm = new SceneObject("Palm", hand);
        palm.Add(new SphereCollider { Radius = 0.07f, IsTrigger = true });
        palm.Add(new VRGrabber(side));
        if (side == HandType.Right)
            hand.Add<HandPointer>();
        AddFingertip(hand, side);
        return hand;
    }

    /// <summary>Presses buttons and touches things, whichever hand is seen there. Their names tell the side.</summary>
    private static void AddFingertip(SceneObject hand, HandType side)
    {
        bool isLeft = side == HandType.Left;
        var finger = new SceneObject(isLeft ? "hand_l" : "hand_r", hand);
        // Mirrors the offset for the left hand: an x of 0.02 would become -0.02, while y and z
        // stay.
        finger.Transform.LocalPosition = HandController.Fingertip * new Vector3(isLeft ? -1 : 1, 1, 1);
        finger.Add(new RigidBody { IsKinematic = true });
        var tip = new SceneObject("Fingertip", finger) { Tag = "Hand" };
        tip.Add(new SphereCollider { Radius = 0.012f, IsTrigger = true });
    }
}
