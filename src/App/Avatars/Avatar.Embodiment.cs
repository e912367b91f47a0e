using Mirevo.Avatars.Faces;
using Mirevo.Avatars.Hands;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing;
using Mirevo.SceneStaging.Gaze;
using Mirevo.SceneStaging.Rig;

namespace Mirevo.Avatars;

/// <content>The learner can be in a body, and move it: the whole of it by a headset, else the head.</content>
public sealed partial class Avatar
{
    private const string AttachPoint = "Avatar_HandIK_Anchor";

    /// <summary>What others see of a body, and the one who looks out of it does not.</summary>
    private static readonly string[] _seenByOthers = ["Face", "Head", "Headwear"];

    private Bone? _head;
    private float _ownEyeHeight;
    private SceneObject? _headAnchor;
    private SceneObject? _pelvis;

    /// <summary>Where the clips have them in the current seat.</summary>
    private Vector3 _seatedHips;

    /// <summary>The learner is in this body.</summary>
    public bool EmbodiedByUser { get; private set; }

    /// <summary>The learner is in this body, and sees it from elsewhere.</summary>
    public bool ShowsHead
    {
        get;
        internal set
        {
            field = value;
            SortMeshes();
        }
    }

    /// <summary>The learner's head and hands move this body.</summary>
    public bool Puppeting { get; private set; }

    /// <summary>Only the head follows the learner, and the clips go on.</summary>
    public bool HeadOnlyIK { get; private set; }

    /// <summary>Where a headset wants the body.</summary>
    public FullBodyTargets? IK { get; private set; }

    /// <summary>Recomputed each frame while a headset moves this body.</summary>
    public BodyLanguageDetection.BodyLanguagePose CurrentPose { get; private set; }

    public bool IsBodyLanguageClosed() => CurrentPose == BodyLanguageDetection.BodyLanguagePose.Closed;

    public void SetEmbodied(bool embodied)
    {
        EmbodiedByUser = embodied;
        AvatarManager.RaiseEmbodimentChange(this, embodied);
    }

    /// <summary>The learner looks out of this body (true) or leaves it; their voice moves its mouth.</summary>
    /// <param name="hideBody">They do not see it.</param>
    public void SetBodyForFirstPersonPoV(bool state, bool hideBody)
    {
        SetEmbodied(state);
        if (!state || hideBody)
            SetHidden(state);
        SortMeshes();
        foreach (var target in Object.FindAllInChildren<MVGazeTarget>(inactive: true))
            target.Enabled = !state;
        if (AppSettings.Features.VR)
            SetUserControlOfFingerAnimation(state);
        if (LipSync is { } mouth)
            (mouth.InputSource, mouth.LipsyncActive) = (state ? VoiceLipSync.VoiceInput.Microphone : VoiceLipSync.VoiceInput.AudioSource, state);
    }

    /// <summary>Between the eyes, in the pose that the clips give the body in its seat.</summary>
    public Vector3 FindRestingEyes()
    {
        var skeleton = Object.Get<Skeleton>();
        var eyes = (skeleton["LeftEye"].Position + skeleton["RightEye"].Position) / 2;
        return CurrentSeat is { StandingSeat: false } ? eyes + (Vector3.UnitY * ChairHeight * (1 - Transform.LocalScale.Y)) : eyes;
    }

    /// <summary>Makes the body as tall as the learner, within what looks right beside others.</summary>
    /// <param name="userEyeHeight">Metres, standing.</param>
    public void Resize(float userEyeHeight)
    {
        if (AppSettings.AvatarResizing)
            Transform.LocalScale = new Vector3(Math.Clamp(userEyeHeight / _ownEyeHeight, 0.8f, 1.2f));
    }

    public void StartPuppeting(PlayerRig rig) =>
        StartPuppeting(rig.EyeTransform, rig.LeftHandRigidbody, rig.RightHandRigidbody);

    /// <param name="leftHandTarget">Null leaves the arm to itself.</param>
    public void StartPuppeting(Transform eyeTarget, SceneObject? leftHandTarget, SceneObject? rightHandTarget)
    {
        Puppeting = true;
        if (IK is not { } body)
            return;
        body.Spine.HeadTarget = AnchorHead(eyeTarget);
        Follow(body.LeftArm, leftHandTarget, HandGrip.Left);
        Follow(body.RightArm, rightHandTarget, HandGrip.Right);
        SetIK(true);
        AnimationPlayer?.Enabled = !AppSettings.Features.VR;
        if (AppSettings.Features.VR)
            LendHands();
    }

    public void StopPuppeting()
    {
        Puppeting = false;
        SetIK(false);
        AnimationPlayer?.Enabled = true;
    }

    /// <summary>Lets the learner's view move the body (true), or gives it back to the clips.</summary>
    public void SetIK(bool state)
    {
        IK?.Enabled = state && AppSettings.Features.VR;
        HeadOnlyIK = state && !AppSettings.Features.VR;
    }

    protected override void LateUpdate()
    {
        if (HeadOnlyIK && IK?.Spine.HeadTarget is { } target)
            EyesAndHead?.LeadHead(target.Rotation);
    }

    /// <summary>Puts what only others see on a layer of its own. To be called again after a change of clothes.</summary>
    internal void SortMeshes()
    {
        foreach (var mesh in Object.FindAllInChildren<SkinnedMeshRenderer>(inactive: true).Where(IsSeenByOthers))
            mesh.Object.Layer = EmbodiedByUser && !ShowsHead ? Layers.AvatarFP : Layers.Avatar;
    }

    private static bool IsSeenByOthers(SkinnedMeshRenderer mesh) => _seenByOthers.Contains(mesh.Object.Name);

    private void Follow(LimbTarget arm, SceneObject? hand, HandGrip grip)
    {
        arm.PositionWeight = hand is null ? 0 : 1;
        arm.Target = hand is null ? null : (hand.FindChild(AttachPoint) ?? new SceneObject(AttachPoint, hand)).Transform;
        if (arm.Target is { } wrist)
            (wrist.LocalPosition, wrist.LocalRotation) = grip.PlaceWrist(Object.Get<Skeleton>(), Transform.LocalScale.Y);
    }

    /// <summary>What a body needs whose hands are the learner's.</summary>
    private void LendHands()
    {
        Object.Get<Skeleton>().MovesUnseen = true; // Others see where the hands are, and their own eyes may be elsewhere.
        if (Object.Find<VRIKWristRotationLimits>() is not null)
            return;
        foreach (var side in Enum.GetValues<VRArmStretch.ArmSide>())
            Object.Add(new VRArmStretch(side) { StretchStartRatio = 0.96f });
        Object.Add<VRIKWristRotationLimits>();
    }

    /// <summary>The learner's fingers move those of this body (true), or the clips do.</summary>
    private void SetUserControlOfFingerAnimation(bool state)
    {
        foreach (var hand in Object.FindAllInChildren<VRHandSimple>(inactive: true))
            hand.ChangeState(state);
    }

    /// <summary>Brings the avatar's eyes to those of the learner.</summary>
    private Transform AnchorHead(Transform eyes)
    {
        _headAnchor ??= new SceneObject("HeadAnchor", Object);
        var skeleton = Object.Get<Skeleton>();
        var betweenEyes = (skeleton["LeftEye"].LocalPosition + skeleton["RightEye"].LocalPosition) / 2;
        _headAnchor.Transform.Place(eyes.ToWorldPoint(-betweenEyes * Transform.LocalScale), _head!.Rotation);
        var follower = _headAnchor.GetOrAdd<ConstrainedChildTransform>();
        follower.MaxMovement = new Vector3(0.35f); // Farther away, the learner's view is dark.
        follower.Attach(eyes, Transform, -betweenEyes * Transform.LocalScale);
        return _headAnchor.Transform;
    }

    /// <summary>Tells where in the seat a body has to be that is moved by a headset, or by a recording of one.</summary>
    private void FixToSeatUsingIK(AvatarSeat seat)
    {
        if (IK is not { } body)
            return;
        _pelvis ??= new SceneObject("Pelvis", Object);
        AppSettings.AvatarResizing = false;
        float higher = (ChairHeight * (1 - Transform.LocalScale.Y)) + seat.GetHeightFor(this) - seat.SeatHeight;
        _pelvis.Transform.LocalPosition = _seatedHips + (Vector3.UnitY * higher / Transform.LocalScale.Y);
        float seated = seat.StandingSeat ? 0 : 1;
        (body.Spine.PelvisTarget, body.Spine.PelvisPositionWeight) = (_pelvis.Transform, seated);
        (body.LeftArm.BendGoalWeight, body.RightArm.BendGoalWeight) = seat.StandingSeat ? (0.15f, 0.15f) : (0.3f, 0.3f);
        body.Enabled = true;
    }

    private void UpdatePose() => CurrentPose = Puppeting && AppSettings.Features.VR && IK is { } body
        ? BodyLanguageDetection.CalcBodyLanguagePose(Transform, body.RightArm.End.Position, body.LeftArm.End.Position)
        : BodyLanguageDetection.BodyLanguagePose.Unknown;
}
