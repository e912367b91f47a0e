/*
 * Lets a sitting person look at points and checks the result on the bones: the eyes reach the
 * point, head and eyes keep to their limits, the head lets go of what is behind and moves without
 * jumps, and the hands stay where the clip puts them. People face +Z, so directions come from
 * turning that axis by a bone's rotation.
 */
using Mirevo.Engine.Animation;
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Tests.Animation;

public sealed class LookAtTests : IDisposable
{
    private readonly TestWorld _test = new();
    private readonly TestPerson _anna;
    private readonly LookAt _look;

    public LookAtTests()
    {
        _anna = new TestPerson();
        _anna.Player.Play("sit_idle");
        _look = _anna.Skeleton.Object.Add(new LookAt { Weight = 1 });
    }

    public void Dispose() => _test.Dispose();

    [Theory]
    [InlineData(0, 1.2, 2)]
    [InlineData(1.5, 1, 1.5)]
    [InlineData(-2, 1.8, 1.5)]
    [InlineData(1, 0.74, 0.6)]
    public void BothEyesMeetWhatIsWithinReach(float x, float y, float z)
    {
        _look.Point = new Vector3(x, y, z);
        // Two seconds, for head and eyes to come to rest.
        _test.Frames(120);

        foreach (string name in new[] { "LeftEye", "RightEye" })
        {
            var eye = _anna.Skeleton[name];
            var gaze = Vector3.Transform(Vector3.UnitZ, eye.Rotation);
            // Rounding can lift the dot product of two unit vectors just above 1, where Acos gives
            // NaN and the check would fail. The 0.02 allowed below is about 1.1 degrees.
            float angle = MathF.Acos(Math.Min(Vector3.Dot(gaze, Vector3.Normalize(_look.Point - eye.Position)), 1));
            Assert.True(angle < 0.02f, $"{name} misses by {angle * Angles.ToDegrees:0.0} degrees.");
        }
    }

    [Fact]
    public void NothingTurnsFartherThanItCan()
    {
        // A fixed seed gives the same points in each run. They lie up to 3 m away along x and z,
        // also behind the person.
        var random = new Random(1);
        for (int i = 0; i < 60; i++)
        {
            _look.Point = new Vector3(random.NextSingle() * 6 - 3, random.NextSingle() * 3, random.NextSingle() * 6 - 3);
            for (int frame = 0; frame < 20; frame++)
            {
                _test.Frame();
                AssertWithin(LookAt.HeadLimit, "UpperChest", "Head");
                AssertWithin(LookAt.EyesLimit, "Head", "LeftEye");
            }
        }
    }

    [Fact]
    public void WhatIsBehindIsLetGo()
    {
        _test.Frames(60);
        _look.Point = new Vector3(0.3f, 1.2f, -2);
        _test.Frames(120);

        Assert.True(MathF.Abs(Facing("UpperChest").To(Facing("Head")).Yaw) < 10);
    }

    [Fact]
    public void TheHeadNeverJumps()
    {
        var before = Facing("Head");
        for (int frame = 0; frame < 240; frame++)
        {
            // Half-way through, the point changes sides at once, which is the hardest case for a
            // smooth turn.
            _look.Point = frame < 120 ? new Vector3(2, 1.5f, 1) : new Vector3(-2, 0.5f, 1);
            _test.Frame();
            var now = Facing("Head");
            Assert.True(MathF.Abs(before.To(now).Yaw) < 8, $"{before} to {now}");
            before = now;
        }
    }

    [Fact]
    public void HandsStayOnTheTableWhileTheHeadTurns()
    {
        // Replaces the clip from the constructor without a fade, so the hands are on the table
        // from the start.
        _anna.Player.Play("sit_table_idle", fade: 0);
        _look.Point = new Vector3(-2, 0.5f, 1);
        _test.Frames(120);

        Assert.Equal(0.785f, _anna.Skeleton["LeftHand"].Position.Y, 0.01f);
    }

    private Direction Facing(string bone) =>
        Direction.Of(Vector3.Transform(Vector3.UnitZ, _anna.Skeleton[bone].BodyRotation));

    /// <summary>
    /// Measures the turn relative to the bone in "from", so an eye counts against the head and not
    /// the body. Both angles may pass the limit by less than 12.
    /// </summary>
    private void AssertWithin(Direction limit, string from, string bone)
    {
        var turn = Facing(from).To(Facing(bone));
        Assert.True(MathF.Abs(turn.Yaw) < limit.Yaw + 12 && MathF.Abs(turn.Pitch) < limit.Pitch + 12, $"{bone} turned {turn}.");
    }
}
