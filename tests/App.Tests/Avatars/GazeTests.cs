/*
 * Measures where an avatar's eyes and head point while the learner's eyes, a bare transform, are
 * moved about or she is given something else to do. The constructor seats anna in the near seat
 * and tells her to look at that transform before a test begins. Tests then run frames of the
 * meeting's app and read bone rotations from her skeleton. AssertEyesMeet waits for eye contact
 * and measures both eyes, while other tests compare directions from frame to frame.
 */
using Mirevo.Avatars;
using Mirevo.Engine.Animation;
using Direction = Mirevo.Engine.Animation.Direction;

namespace Mirevo.App.Tests.Avatars;

public sealed class GazeTests : IDisposable
{
    private readonly Meeting _meeting = new();
    private readonly Transform _learner = new SceneObject("Learner's eyes").Transform;
    private readonly Avatar _anna;

    public GazeTests()
    {
        // The near seat is at z -0.75 and faces +Z, so the learner is 1.45 ahead of it and 0.2 to
        // the side.
        _learner.Position = new Vector3(0.2f, 1.22f, 0.7f);
        _anna = Meeting.Invite("anna", _meeting.Near);
        _anna.LookAt(_learner);
    }

    public void Dispose() => _meeting.Dispose();

    [Fact]
    public void InEyeContactBothEyesMeetTheLearner()
    {
        AssertEyesMeet(_learner);
        _anna.PlaceInSeat(_meeting.Far);
        // The far seat faces the other way, so the learner has to change sides to be in front of
        // her again.
        _learner.Position = new Vector3(-0.3f, 1.25f, -0.8f);
        AssertEyesMeet(_learner);
    }

    [Fact]
    public void PeopleSideBySideCanLookAtEachOther()
    {
        var samuel = Meeting.Invite("samuel", _meeting.Near);
        // Both have the same seat and facing, so a step of one unit along X puts him right beside
        // her.
        samuel.Transform.Position += Vector3.UnitX;
        _anna.LookAt(samuel);
        AssertEyesMeet(samuel.GazeTarget!.Transform);
    }

    [Fact]
    public void EyesMeetTheLearnerAlsoWhileTheHeadFollowsSomethingElse()
    {
        var head = new SceneObject("Head of a recording").Transform;
        head.Rotation = _anna.Transform.Rotation * Angles.FromEuler(14, -5, 0);
        _anna.IK!.Spine.HeadTarget = head;
        _anna.SetIK(true);
        AssertEyesMeet(_learner);
        // A dot product of 0.9999 allows less than one degree, so the eyes have to make up for the
        // head's turn on their own.
        Assert.True(Vector3.Dot(ForwardOf("Head"), head.Forward) > 0.9999f);
    }

    [Fact]
    public void NobodyStares()
    {
        _anna.EyesAndHead!.StareIntensity = 0;
        int away = 0;
        for (int i = 0; i < 1800; i++)
        {
            _meeting.App.RunFrame();
            away += _anna.EyesAndHead.EyeContact ? 0 : 1;
        }
        // Between 90 and 1080 of the 1800 frames may pass without eye contact.
        Assert.InRange(away / 1800f, 0.05f, 0.6f);
    }

    [Fact]
    public void ANodIsSeenWhileSomebodyLooksAtTheLearner()
    {
        _meeting.App.Run(2);
        _anna.Animate("Nod", findExactMatch: true);
        // The extremes start the wrong way round so that the first frame sets both.
        var (highest, lowest) = (float.MinValue, float.MaxValue);
        for (int i = 0; i < 120; i++)
        {
            _meeting.App.RunFrame();
            float pitch = Direction.Of(ForwardOf("Head")).Pitch;
            (highest, lowest) = (Math.Max(highest, pitch), Math.Min(lowest, pitch));
        }
        // The swing counts, not the pitch itself, which also depends on where she is looking.
        Assert.True(highest - lowest > 5, $"The head moves by {highest - lowest:0.0} degrees.");
    }

    [Fact]
    public void TheHeadNeverJumps()
    {
        _meeting.App.Run(1);
        var before = Direction.Of(ForwardOf("Head"));
        // 400 steps of 1.8 degrees lead the learner around her twice.
        for (int i = 0; i < 400; i++)
        {
            // All around her, also behind.
            _learner.Position = _anna.Transform.Position + Vector3.Transform(new Vector3(0, 1.2f, 1.2f), Angles.FromEuler(0, i * 1.8f, 0));
            _meeting.App.RunFrame();
            var now = Direction.Of(ForwardOf("Head"));
            Assert.True(MathF.Abs(before.To(now).Yaw) < 8, $"{before} to {now}");
            before = now;
        }
    }

    [Fact]
    public void WhoLiesTurnsTheirHeadNoFartherThanItGoes()
    {
        _anna.PlaceInSeat(new SceneObject("Bed").Add(new AvatarSeat { BedSeat = true }));
        _learner.Position = new Vector3(0.8f, 1.2f, -0.5f);
        var before = ForwardOf("Head");
        for (int i = 0; i < 600; i++)
        {
            _meeting.App.RunFrame();
            var now = ForwardOf("Head");
            // 0.99 allows about 8 degrees between two frames.
            Assert.True(Vector3.Dot(before, now) > 0.99f, $"{i}: {before} to {now}");
            // 0.75 lets the head tilt about 41 degrees from the upper chest.
            Assert.True(Vector3.Dot(AxisOf("Head", Vector3.UnitY), AxisOf("UpperChest", Vector3.UnitY)) > 0.75f, $"{i}: the neck is bent.");
            before = now;
        }
    }

    [Fact]
    public void APanelOverTheExperienceHoldsTheGaze()
    {
        _meeting.App.Run(2);
        SomePanel.Open();
        // Following this step would turn the gaze by more than 30 degrees, while the check below
        // allows about 11.
        _learner.Position += new Vector3(-1, 0, 0);
        var before = ForwardOf("LeftEye");
        _meeting.App.Run(2);
        Assert.True(Vector3.Dot(before, ForwardOf("LeftEye")) > 0.98f);
    }

    private Vector3 ForwardOf(string bone) => AxisOf(bone, Vector3.UnitZ);

    private Vector3 AxisOf(string bone, Vector3 axis) => Vector3.Transform(axis, _anna.Object.Get<Skeleton>()[bone].Rotation);

    private void AssertEyesMeet(Transform target)
    {
        _meeting.App.Run(1.5);
        // Her gaze wanders at times, so the angle is measured only once she reports contact, and a
        // little later, when the eyes have had time to arrive.
        _meeting.App.RunUntil(() => _anna.EyesAndHead!.EyeContact);
        _meeting.App.Run(0.3);
        foreach (string name in new[] { "LeftEye", "RightEye" })
        {
            var way = Vector3.Normalize(target.Position - _anna.Object.Get<Skeleton>()[name].Position);
            // Rounding can lift the dot product above 1, where Acos gives NaN and a perfect gaze
            // would fail.
            float angle = MathF.Acos(Math.Min(Vector3.Dot(ForwardOf(name), way), 1)) * Angles.ToDegrees;
            Assert.True(angle < 2, $"{name} misses by {angle:0.0} degrees.");
        }
    }
}
