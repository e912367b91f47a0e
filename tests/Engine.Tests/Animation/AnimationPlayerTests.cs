/*
 * Plays clips on a test person and checks where bones end up, how fades share out weight, and when
 * clips end, freeze or go on unseen. Some tests set a clip's time and call Evaluate, which poses
 * the skeleton without a frame; the others let the test world run, at 60 frames to the second.
 * Every test gets its own world and person.
 */
using Mirevo.Engine.Animation;

namespace Mirevo.Engine.Tests.Animation;

public sealed class AnimationPlayerTests : IDisposable
{
    private readonly TestWorld _test = new();
    private readonly TestPerson _anna;

    /// <summary>
    /// Field initialisers run before this body, so the world is there when the person is made.
    /// </summary>
    public AnimationPlayerTests() => _anna = new TestPerson();

    public void Dispose() => _test.Dispose();

    [Theory]
    // Wrists are 4 cm above the table, and 36 cm and more before the seat's middle; left is -x.
    [InlineData("sit_table_idle", 0, "LeftHand", -0.151, 0.795, 0.36)]
    [InlineData("sit_table_idle", 3.2, "RightHand", 0.126, 0.796, 0.39)]
    // Half-way between two stored moments, hands on the thighs.
    [InlineData("sit_idle", 4.08, "LeftHand", -0.13, 0.696, 0.27)]
    public void AKnownClipAtAKnownTimePutsHandsWhereTheyBelong(
        string clip, float time, string bone, float x, float y, float z)
    {
        _anna.Player.Play(clip).Time = time;
        _anna.Player.Evaluate();

        AssertNear(new Vector3(x, y, z), _anna.Skeleton[bone].Position, 0.01f);
    }

    [Fact]
    public void ABonesPlaceFollowsItsPerson()
    {
        _anna.Player.Play("sit_table_idle");
        _anna.Player.Evaluate();
        // Placed after Evaluate, so the bone must follow without a new pose. Half a turn about Y
        // makes (-0.151, 0.795, 0.36) into (0.151, 0.795, -0.36), and the move adds 5 to x.
        _anna.Skeleton.Transform.Place(new Vector3(5, 0, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI));

        AssertNear(new Vector3(5.151f, 0.795f, -0.36f), _anna.Skeleton["LeftHand"].Position, 0.01f);
    }

    [Fact]
    public void FadesAddUpWhileClipsChangeQuickly()
    {
        var states = new List<PlayState>();
        foreach (string clip in new[] { "sit_idle", "sit_nod", "sit_talk_1", "sit_idle", "sit_shake", "sit_nod" })
        {
            states.Add(_anna.Player.Play(clip));
            // Ten frames are a sixth of a second, shorter than a fade, so several clips overlap.
            for (int i = 0; i < 10; i++)
            {
                _test.Frame();
                // A clip that still shows gives back the state it had, so the list can hold one
                // twice; Distinct keeps its weight from counting double.
                Assert.Equal(1, states.Distinct().Sum(static state => state.Weight), 1e-4);
            }
        }
    }

    [Fact]
    public void AFadeTakesHalfASecondAndLessForAClipThatStillShows()
    {
        var idle = _anna.Player.Play("sit_idle");
        idle.Loops = true;
        var talk = _anna.Player.Play("sit_talk_1");
        // 15 frames are 0.25 s, half of the fade.
        _test.Frames(15);
        Assert.Equal(0.5, talk.Weight, 0.01);

        Assert.Same(idle, _anna.Player.Play("sit_idle"));
        // Idle still has a weight of 0.5, so only half a fade is left: 15 frames, and one more for
        // rounding.
        _test.Frames(16);
        Assert.Equal(1, idle.Weight);
    }

    [Fact]
    public void AClipEndsOnceAndHoldsItsLastPose()
    {
        int ends = 0;
        var nod = _anna.Player.Play("sit_nod");
        nod.WhenEnded = () => ends++;

        // Just under two seconds, before the end. The 60 frames after it pass the end and leave
        // time for a wrong second call.
        _test.Frames(119);
        Assert.Equal(0, ends);
        _test.Frames(60);
        Assert.Equal(1, ends);
        Assert.Equal(nod.Length, nod.Time);
    }

    [Fact]
    public void AFrozenPersonHoldsStillAndGoesOn()
    {
        var talk = _anna.Player.Play("sit_talk_1");
        _test.Frames(60);
        _anna.Player.SetFrozen(true);
        var hand = _anna.Skeleton["RightHand"].Position;
        _test.Frames(30);
        Assert.Equal(hand, _anna.Skeleton["RightHand"].Position);

        _anna.Player.SetFrozen(false);
        _test.Frames(30);
        Assert.NotEqual(hand, _anna.Skeleton["RightHand"].Position);
        // 60 frames before the freeze and 30 after it make 1.5 s; the 30 frozen ones do not count.
        Assert.Equal(1.5, talk.Time, 0.01);
    }

    [Fact]
    public void ALayerMovesItsPartOfTheBodyOnly()
    {
        _anna.Player.Play("sit_table_idle");
        // The mask begins at the right shoulder, so the layer may move that arm and must leave the
        // left one to the clip below.
        var arm = _anna.Player.AddLayer(BoneMask.Of(_anna.Skeleton.Data, "RightShoulder"));
        _test.Frame();
        var left = _anna.Skeleton["LeftHand"].LocalRotation;

        // Without a fade the layer has its full effect in the next frame, at a moment when the
        // hand is up.
        arm.Play(_anna.Player.GetClip("sit_raise_hand"), fade: 0).Time = 2;
        _test.Frame();

        Assert.True(_anna.Skeleton["RightHand"].Position.Y > 1.2f);
        Assert.Equal(0.785f, _anna.Skeleton["LeftHand"].Position.Y, 0.02f);
        arm.Stop();
        _test.Frames(40);
        Assert.Equal(0.785f, _anna.Skeleton["RightHand"].Position.Y, 0.02f);
        Assert.Equal(left.W, _anna.Skeleton["LeftHand"].LocalRotation.W, 0.02f);
    }

    [Fact]
    public void ClipsGoOnWhileNobodySeesThePerson()
    {
        int solved = 0;
        _anna.Skeleton.Solved += () => solved++;
        _anna.Skeleton.MovesUnseen = false;
        _test.Frame();
        // The frame before may still have solved the skeleton, so counting begins here.
        solved = 0;
        var talk = _anna.Player.Play("sit_talk_1");
        _test.Frames(60);

        Assert.Equal(1, talk.Time, 0.01);
        Assert.Equal(0, solved);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual, float tolerance) =>
        Assert.True((expected - actual).Length() < tolerance, $"Expected {expected}, got {actual}.");
}
