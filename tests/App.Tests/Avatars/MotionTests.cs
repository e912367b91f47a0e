/*
 * Checks that an avatar's recorded motion plays back as it was made, and that sessions survive
 * interpolation, trimming, bytes and JSON. The recorder is used in a fixed order: puppeting,
 * recording, stopping, PrepareForPlayback, StartPlayback and at last CleanUpAfterPlayback, which
 * gives the head back to the learner's eyes. Tests of the data alone work on the two frames that
 * Sample makes.
 */
using System.Runtime.Serialization;
using Mirevo.Avatars.Motion;
using Mirevo.SceneStaging.Rig;

namespace Mirevo.App.Tests.Avatars;

public sealed class MotionTests : IDisposable
{
    private readonly Meeting _meeting = new();

    public void Dispose() => _meeting.Dispose();

    [Fact]
    public void AHeadMovesAgainAsItDidAndThenAsTheLearnerMovesIt()
    {
        var guest = Meeting.Invite("ines", _meeting.Near);
        var eyes = new SceneObject("Eyes").Transform;
        // The eyes start where the guest already looks from, so that puppeting begins without a
        // turn.
        eyes.Place(guest.GazeTarget!.Position, guest.Transform.Rotation);
        guest.StartPuppeting(eyes, null, null);
        var recorder = guest.AvatarRecorder!;
        recorder.StartRecording();
        _meeting.App.Run(1);
        // The recording gets one second straight ahead and one second turned by 30 degrees.
        Turn(eyes, 30);
        _meeting.App.Run(1);
        recorder.StopRecording();
        // With the eyes turned back, a head at 30 degrees can come only from the recording.
        Turn(eyes, 0);

        var motion = recorder.Recording;
        Assert.Equal(0.05f, motion.Frames[0].Time, tolerance: 0.001); // Each third frame of 60 a second.
        Assert.Equal(0.05f, motion.Frames[1].Time - motion.Frames[0].Time, tolerance: 0.001);
        recorder.PrepareForPlayback();
        recorder.StartPlayback();
        _meeting.App.Run(0.5);
        float before = HeadOf(guest);
        SomePanel.Open();
        // Three seconds are longer than the whole recording, so it must stand still under the
        // panel. It then goes on from 0.5 to 1.5 seconds, into the turned half.
        _meeting.App.Run(3);
        SomePanel.Close();
        _meeting.App.Run(1);
        Assert.InRange(Angles.Difference(before, HeadOf(guest)), 25, 35);
        // A jump back into the first second has to show after a single frame.
        recorder.GoToPlayback(0.2f);
        _meeting.App.RunFrame();
        Assert.Equal(before, HeadOf(guest), tolerance: 1);
        _meeting.App.RunUntil(() => !recorder.IsPlaying);
        recorder.CleanUpAfterPlayback();
        _meeting.App.RunFrame();
        // The recording ended at 30 degrees, so being back at the start shows that the head
        // follows the eyes again.
        Assert.Equal(before, HeadOf(guest), tolerance: 1);
    }

    [Theory]
    [InlineData(14, true, 0)]
    [InlineData(14, false, 14)] // They looked at something else.
    [InlineData(60, true, 60)]
    public void WhoeverLookedAtTheListenerDoesSoAgainFromTheirOwnChair(float down, bool eyeLock, float expected)
    {
        var guest = Meeting.Invite("ines", _meeting.Near);
        _meeting.App.Run(0.5);
        var head = guest.IK!.Spine.Head;
        var viewer = PlayerRigManager.Instance!.ActiveRig.EyeTransform;
        // The viewer is level with the head and straight ahead, so looking at them means a pitch
        // of 0.
        viewer.Position = head.Position + guest.Transform.Forward;
        var pose = new PointerCaptureFrame(head.Position, guest.Transform.Rotation * Angles.FromEuler(down, 0, 0));
        guest.AvatarRecorder!.Recording.Add(new CaptureFrame { Time = 1, Head = pose, EyeLock = eyeLock });
        guest.AvatarRecorder.PrepareForPlayback();
        // With eye lock, a head recorded 14 degrees down is raised to the viewer. At 60 degrees it
        // is too far off and keeps its recorded pose in spite of the lock.
        Assert.Equal(expected, Angles.ToEuler(guest.IK.Spine.HeadTarget!.Rotation).X, tolerance: 0.5f);
    }

    [Fact]
    public void AMomentBetweenTwoFramesIsBetweenTheirPoses()
    {
        var session = Sample();
        var frame = session.Interpolate(1.5f, 1);
        // Halfway between times 1 and 2, the heights 1 and 2 give 1.5.
        Assert.Equal(new SerializableVector3(0, 1.5f, 0), frame.Head.Position);
        Assert.Equal(session.Frames[1].LeftHand, frame.LeftHand); // The other frame has none.
        Assert.Null(frame.Pelvis); // Recorded, but not wanted.
        // Both frames are later than 0.5, so none is left, and the count has to agree with the
        // list.
        session.TrimEnd(0.5f);
        Assert.Equal((0, 0), (session.FrameCount, session.Frames.Count));
    }

    [Fact]
    public void RecordingsComeBackFromBytesAndFilesAndNothingElseDoes()
    {
        var session = Sample();
        var read = Serialization.Deserialize(Serialization.Serialize(session));
        Assert.Equal(session.Frames, read.Frames);
        // Lists in a record compare by reference, so the frames are checked one by one above and
        // then shared for the comparison of the rest.
        Assert.Equal(session with { Frames = read.Frames }, read);

        var recorder = Meeting.Invite("ines").AvatarRecorder!;
        recorder.Recording = session;
        recorder.SaveRecording("talk.json");
        recorder.LoadRecording("talk.json");
        Assert.Equal(session.Frames[0].Head, recorder.Recording.Frames[0].Head);
        // A hand missing when saved comes back as an empty pose, while an explicit null in the
        // JSON below stays null and the unknown field is ignored.
        Assert.Equal(new PointerCaptureFrame(), recorder.Recording.Frames[0].LeftHand);
        Assert.Throws<ArgumentException>(() => recorder.SaveRecording("../talk.json"));
        Assert.Null(PlayerIKRecorder.LoadRecordingFromJSON("""{"frames":[{"time":1,"leftHand":null,"new":2}]}""").Frames[0].LeftHand);

        byte[] other = Serialization.Serialize(session);
        // Both names have 14 letters, so the lengths in the data still fit and only the type is a
        // foreign one.
        int name = other.AsSpan().IndexOf("CaptureSession"u8);
        "SystemsProcess"u8.CopyTo(other.AsSpan(name));
        Assert.Throws<SerializationException>(() => Serialization.Deserialize(other));
        Assert.Throws<SerializationException>(() => Serialization.Deserialize(other[..40]));
    }

    private static CaptureSession Sample()
    {
        // The heights all differ, and the frames have different parts missing, so a mixed-up pose
        // shows.
        var session = new CaptureSession { Fps = 24, StartTime = 3, HasArmData = true };
        session.Add(new CaptureFrame { Time = 1, Head = Pose(1), Pelvis = Pose(3) });
        session.Add(new CaptureFrame { Time = 2, Head = Pose(2), LeftHand = Pose(4), EyeLock = true });
        return session;
    }

    private static PointerCaptureFrame Pose(float height) => new(new Vector3(0, height, 0), Quaternion.Identity);

    /// <summary>
    /// Sets the yaw rather than adding to it, so 0 undoes an earlier turn.
    /// </summary>
    private static void Turn(Transform eyes, float angle) => eyes.LocalEulerAngles = eyes.LocalEulerAngles with { Y = angle };

    private static float HeadOf(Mirevo.Avatars.Avatar guest) =>
        Angles.ToEuler(guest.Object.Get<Mirevo.Engine.Animation.Skeleton>()["Head"].Rotation).Y;
}
