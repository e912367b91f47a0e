/*
 * PrepareForPlayback remembers what moves the body and puts targets of its own in place; from then
 * on the body is moved only through these. While IsPlaying is set and IsPaused is not, LateUpdate
 * hands PlaybackTime to PlayAtTime, which finds the frame, blends the pose and places the targets,
 * and then advances the time. CleanUpAfterPlayback puts the remembered targets back. Whether
 * _saved is null tells if the body has been taken over.
 */
using Mirevo.Engine.Animation;
using Mirevo.SceneStaging.Rig;

namespace Mirevo.Avatars.Motion;

/// <content>Plays a recording on the body.</content>
public sealed partial class PlayerIKRecorder
{
    /// <summary>Degrees; whoever watches from farther aside is not the one whom the learner spoke to.</summary>
    private const float MostLift = 25;

    /// <summary>
    /// Made at the first playback and kept for later ones. The targets for pelvis and elbows join
    /// it when a recording first needs them.
    /// </summary>
    private IKRigTargets? _playbackRig;
    /// <summary>
    /// Found once for each preparation and then laid over the head's rotation in every frame.
    /// </summary>
    private Quaternion _lift = Quaternion.Identity;
    private SavedTargets? _saved;

    public bool IsPlaying { get; private set; }

    /// <summary>The body holds its pose until <see cref="ResumePlayback"/>, also if it is started anew.</summary>
    public bool IsPaused { get; private set; }

    /// <summary>Seconds since the recording's beginning.</summary>
    public float PlaybackTime { get; private set; }

    /// <summary>The first frame later than <see cref="PlaybackTime"/>.</summary>
    public int CurrentPlaybackFrame { get; private set; }

    /// <summary>What the body looks at while it plays; otherwise the viewer, wherever the learner had eye contact.</summary>
    public Transform? ForceLookAt { get; set; }

    /// <summary>Takes the body from the learner and gives it the first pose.</summary>
    public void PrepareForPlayback()
    {
        if (_ik is not { } body)
            return;
        // Only the first preparation may save. A second one without a clean-up between would
        // otherwise remember the playback's own targets as those to give back.
        _saved ??= new SavedTargets(body);
        _playbackRig ??= new IKRigTargets
        {
            EyeTarget = MakeTarget("headTargetPlayback"),
            LeftHandTarget = MakeTarget("leftHandTargetPlayback"),
            RightHandTarget = MakeTarget("rightHandTargetPlayback"),
        };
        body.Spine.HeadTarget = Recording.Frames.Count > 0 ? _playbackRig.EyeTarget : null;
        // One frame with the hand is enough to let the arm follow. In frames without it, the
        // target stays where the frame before left it.
        Follow(body.LeftArm, _playbackRig.LeftHandTarget, Recording.Frames.Exists(static frame => frame.LeftHand is not null));
        Follow(body.RightArm, _playbackRig.RightHandTarget, Recording.Frames.Exists(static frame => frame.RightHand is not null));
        PrepareDetails(body, _playbackRig);
        body.Enabled = AppSettings.Features.VR;
        CurrentPlaybackFrame = 0;
        // Has to precede the first pose, which is already turned by it.
        _lift = FindLift(body.Spine.Head);
        if (Recording.Frames.Count > 0)
            SetRigFromCaptureFrame(Recording.Frames[0]);
    }

    public void StartPlayback()
    {
        // A body that is already prepared keeps its targets, so a recording with other hands or
        // details needs a PrepareForPlayback of its own before this.
        if (_saved is null)
            PrepareForPlayback();
        (PlaybackTime, CurrentPlaybackFrame, IsPlaying) = (0, 0, true);
    }

    /// <summary>The body keeps its last pose.</summary>
    public void StopPlayback() => IsPlaying = false;

    public void PausePlayback() => IsPaused = true;

    public void ResumePlayback() => IsPaused = false;

    /// <param name="time">Seconds.</param>
    public void GoToPlayback(float time) => (PlaybackTime, CurrentPlaybackFrame) = (time, 0);

    /// <summary>Gives the body back to whoever moved it before.</summary>
    public void CleanUpAfterPlayback()
    {
        IsPlaying = false;
        ForceLookAt = null;
        _saved?.GiveBack();
        // Makes the next StartPlayback prepare anew, and a second clean-up leave the body alone.
        _saved = null;
    }

    /// <summary>
    /// Without a headset, the view may stand higher than the learner's body. From there, a head that turned to somebody
    /// would look at their hands.
    /// </summary>
    private Quaternion FindLift(Bone head)
    {
        // The first frame with eye contact serves as the measure: there, the head's direction was
        // surely meant for somebody.
        if (AppSettings.Features.VR || Recording.Frames.Find(static frame => frame.EyeLock) is not { } met
            || PlayerRigManager.Instance?.ActiveRig is not { } rig)
            return Quaternion.Identity;
        var before = Vector3.Transform(Vector3.UnitZ, met.Head.Rotation.ToQuaternion());
        var wanted = Vector3.Normalize(rig.EyeTransform.Position - head.Position);
        // For directions of length 1 the dot product is the cosine of the angle between them, and
        // it grows as the angle shrinks. The limit of 25 degrees is about 0.906: a viewer 10
        // degrees aside gives 0.985 and is looked at, one 40 degrees aside gives 0.766 and the
        // head stays as recorded. The product first undoes the recorded direction, then turns to
        // the wanted one.
        return Vector3.Dot(before, wanted) > MathF.Cos(MostLift * Angles.ToRadians)
            ? Angles.Look(wanted, Vector3.UnitY) * Quaternion.Conjugate(Angles.Look(before, Vector3.UnitY))
            : Quaternion.Identity;
    }

    private static void Follow(LimbTarget arm, Transform? target, bool wasCaptured)
    {
        arm.Target = wasCaptured ? target : null;
        arm.PositionWeight = wasCaptured ? 1 : 0;
    }

    /// <summary>
    /// What the recording lacks is not touched here, unlike the hands, whose targets are taken away
    /// when they were not captured.
    /// </summary>
    private void PrepareDetails(FullBodyTargets body, IKRigTargets rig)
    {
        if (Recording.Has(ComplexDataPoints.Pelvis))
        {
            body.Spine.PelvisTarget = rig.PelvisTarget ??= MakeTarget("pelvisTargetPlayback");
            (body.Spine.PelvisPositionWeight, body.Spine.PelvisRotationWeight) = (1, 1);
        }
        if (Recording.Has(ComplexDataPoints.LeftElbow))
            (body.LeftArm.BendGoal, body.LeftArm.BendGoalWeight) = (rig.LeftElbowTarget ??= MakeTarget("leftElbowTargetPlayback"), 1);
        if (Recording.Has(ComplexDataPoints.RightElbow))
            (body.RightArm.BendGoal, body.RightArm.BendGoalWeight) = (rig.RightElbowTarget ??= MakeTarget("rightElbowTargetPlayback"), 1);
    }

    private Transform MakeTarget(string name) => new SceneObject(name, Object).Transform;

    /// <summary>
    /// The index only moves forward, so the frames have to be in order of time, and a jump back has
    /// to set it to 0, as GoToPlayback does. With frames at 0.04, 0.08 and 0.12, a time of 0.09
    /// stops at index 2, between the last two; a time of 0.01 stays at index 0, before the first.
    /// From 0.12 on no later frame is left, and playing ends with the pose of the last call.
    /// </summary>
    private void PlayAtTime(float time)
    {
        var frames = Recording.Frames;
        while (CurrentPlaybackFrame < frames.Count && frames[CurrentPlaybackFrame].Time <= time)
            CurrentPlaybackFrame++;
        if (CurrentPlaybackFrame >= frames.Count)
            IsPlaying = false;
        else
            SetRigFromCaptureFrame(Recording.Interpolate(time, CurrentPlaybackFrame));
    }

    private void SetRigFromCaptureFrame(CaptureFrame frame)
    {
        var rig = _playbackRig!;
        frame.Head.ApplyTo(rig.EyeTarget!);
        // Comes after ApplyTo, which would overwrite it. As the left factor, the lift turns the
        // head about the world's axes and not its own.
        rig.EyeTarget!.Rotation = _lift * rig.EyeTarget.Rotation;
        Apply(frame.LeftHand, rig.LeftHandTarget);
        Apply(frame.RightHand, rig.RightHandTarget);
        Apply(frame.Pelvis, rig.PelvisTarget);
        Apply(frame.LeftElbow, rig.LeftElbowTarget);
        Apply(frame.RightElbow, rig.RightElbowTarget);
        // Set in every frame, also to null, so that the gaze lets go as soon as the learner's eye
        // contact ended.
        _eyesAndHead?.LookAtTarget = ForceLookAt ?? (frame.EyeLock ? PlayerRigManager.Instance?.ActiveRig.EyeTransform : null);

        // A missing pose leaves the target in place, and a missing target means that the recording
        // did not call for one.
        static void Apply(PointerCaptureFrame? pose, Transform? target)
        {
            if (target is not null)
                pose?.ApplyTo(target);
        }
    }

    /// <summary>What moved the body before.</summary>
    private sealed class SavedTargets(FullBodyTargets body)
    {
        /// <summary>
        /// The fields are filled when the object is created, so that has to happen before the first
        /// target is replaced.
        /// </summary>
        private readonly Transform? _head = body.Spine.HeadTarget;
        private readonly (Transform?, float, float) _pelvis =
            (body.Spine.PelvisTarget, body.Spine.PelvisPositionWeight, body.Spine.PelvisRotationWeight);

        private readonly (Transform?, float, Transform?, float) _left = Save(body.LeftArm);
        private readonly (Transform?, float, Transform?, float) _right = Save(body.RightArm);

        /// <summary>
        /// The weights go back along with the targets; after a recording without hands, the arms
        /// would otherwise stay at weight 0.
        /// </summary>
        public void GiveBack()
        {
            body.Spine.HeadTarget = _head;
            (body.Spine.PelvisTarget, body.Spine.PelvisPositionWeight, body.Spine.PelvisRotationWeight) = _pelvis;
            (body.LeftArm.Target, body.LeftArm.PositionWeight, body.LeftArm.BendGoal, body.LeftArm.BendGoalWeight) = _left;
            (body.RightArm.Target, body.RightArm.PositionWeight, body.RightArm.BendGoal, body.RightArm.BendGoalWeight) = _right;
        }

        /// <summary>
        /// The order has to match the assignments in GiveBack. Two of the values are transforms and
        /// two are numbers, so the compiler would not notice a swap within either pair.
        /// </summary>
        private static (Transform?, float, Transform?, float) Save(LimbTarget arm) =>
            (arm.Target, arm.PositionWeight, arm.BendGoal, arm.BendGoalWeight);
    }
}
