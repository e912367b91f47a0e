using Mirevo.Avatars.Faces;
using Mirevo.Engine.Animation;
using Mirevo.SceneStaging.Gaze;

namespace Mirevo.Avatars.Motion;

/// <summary>
/// Records how the learner moves a body, and lets the body move like that again: without a headset its head, with one also
/// its hands. To replay: set <see cref="Recording"/>, then <see cref="PrepareForPlayback"/>, <see cref="StartPlayback"/> and
/// at the end <see cref="CleanUpAfterPlayback"/>.
/// </summary>
public sealed partial class PlayerIKRecorder : Component
{
    private readonly IKRigTargets _recordingRig = new();
    private FullBodyTargets? _ik;
    private EyesAndHead? _eyesAndHead;
    private ComplexRecordingConfig _complexConfig = new();

    /// <summary>What was recorded last, or is to be played.</summary>
    public CaptureSession Recording { get; set; } = new();

    public bool IsRecording { get; private set; }

    /// <summary>Seconds since the recording began.</summary>
    public float RecordingTime { get; private set; }

    /// <summary>The most frames a second: there is at most one for each that is shown.</summary>
    public float CaptureFPS { get; private set; } = 24;

    /// <param name="config">For detailed recordings; null records all there is.</param>
    public void StartRecording(RecordingMode mode = RecordingMode.Basic, ComplexRecordingConfig? config = null)
    {
        Init();
        if (_ik is not { } body)
        {
            MVLogger.Log($"{Object.Name} has no body to record. Failed to start avatar recording.", LogClassification.Error);
            return;
        }
        _complexConfig = config ?? new();
        bool hasHands = AppSettings.Features.VR; // Otherwise they do not show where the learner's are.
        (_recordingRig.EyeTarget, _recordingRig.LeftHandTarget, _recordingRig.RightHandTarget) =
            (body.Spine.HeadTarget, hasHands ? body.LeftArm.Target : null, hasHands ? body.RightArm.Target : null);
        Recording.StartTime = (float)World.Clock.Time;
        Recording.Fps = CaptureFPS;
        Recording.HasArmData = true;
        Recording.RecordingMode = mode;
        Recording.CapturedDataPoints = mode == RecordingMode.Complex ? _complexConfig.DataPoints : ComplexDataPoints.None;
        IsRecording = true;
    }

    /// <summary>The recording stays.</summary>
    public void StopRecording()
    {
        if (!IsRecording)
            return;
        IsRecording = false;
        MVLogger.Log($"Stopped avatar recording at time {RecordingTime} secs at {Recording.Fps} fps");
    }

    /// <summary>Begins with an empty recording; whoever has the one before keeps it.</summary>
    public void Init()
    {
        Recording = new();
        (RecordingTime, PlaybackTime, CurrentPlaybackFrame) = (0, 0, 0);
    }

    public void SetCaptureFPS(float fps)
    {
        if (IsRecording || IsPlaying)
        {
            MVLogger.Log("Cannot change recorder fps during playback/recording", LogClassification.Error);
            return;
        }
        CaptureFPS = fps;
        Init();
    }

    protected override void OnCreate()
    {
        _ik = Object.Find<FullBodyTargets>();
        _eyesAndHead = Object.Find<EyesAndHead>();
    }

    protected override void LateUpdate()
    {
        if (AppSettings.SoftPaused)
            return;
        if (IsPlaying && !IsPaused)
        {
            PlayAtTime(PlaybackTime);
            PlaybackTime += World.Clock.Delta;
        }
        if (!IsRecording)
            return;
        RecordAtTime(RecordingTime);
        RecordingTime += World.Clock.Delta;
    }

    private void RecordAtTime(float time)
    {
        float last = Recording.Frames.Count > 0 ? Recording.Frames[^1].Time : 0;
        if (time < last + 1 / CaptureFPS || _recordingRig.EyeTarget is not { } head)
            return;
        var bones = _ik!;
        Recording.Add(new CaptureFrame
        {
            Time = time,
            EyeLock = GazeTracking.Instance?.HasEyeContact() == true,
            Head = new(head),
            LeftHand = Capture(_recordingRig.LeftHandTarget),
            RightHand = Capture(_recordingRig.RightHandTarget),
            Pelvis = Capture(ComplexDataPoints.Pelvis, bones.Spine.Pelvis),
            LeftElbow = Capture(ComplexDataPoints.LeftElbow, bones.LeftArm.Lower),
            RightElbow = Capture(ComplexDataPoints.RightElbow, bones.RightArm.Lower),
        });
    }

    private static PointerCaptureFrame? Capture(Transform? target) => target is null ? null : new(target);

    private PointerCaptureFrame? Capture(ComplexDataPoints point, Bone bone) =>
        Recording.Has(point) ? new(bone.Position, bone.Rotation) : null;

    /// <summary>What a recording is taken from, or what moves the body in its place.</summary>
    private sealed class IKRigTargets
    {
        public Transform? EyeTarget { get; set; }

        public Transform? LeftHandTarget { get; set; }

        public Transform? RightHandTarget { get; set; }

        public Transform? PelvisTarget { get; set; }

        public Transform? LeftElbowTarget { get; set; }

        public Transform? RightElbowTarget { get; set; }
    }
}
