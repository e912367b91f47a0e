/*
 * Checks the limits of arms and wrists: an arm stretches only towards a target out of reach, a
 * wrist turns only within its range, and the wrist limits leave animated people alone. Arms and
 * hands are tested on an avatar invited to a Meeting, WristLimit by plain calculation.
 */
using Mirevo.Avatars.Hands;
using Mirevo.Engine.Animation;

namespace Mirevo.App.Tests.Avatars;

public sealed class ArmTests : IDisposable
{
    private readonly Meeting _meeting = new();

    public void Dispose() => _meeting.Dispose();

    [Theory]
    [InlineData(0.5f, false)]
    [InlineData(1.3f, true)]
    public void AnArmGetsLongerOnlyForWhatItCannotReach(float reach, bool isLonger)
    {
        var anna = Meeting.Invite("anna", _meeting.Standing);
        AppSettings.Features.VR = true;
        anna.SetEmbodied(true);
        var arm = anna.IK!.RightArm;
        float usual = Length();
        (arm.Target, arm.PositionWeight) = (new SceneObject("Controller").Transform, 1);
        anna.SetIK(true);
        anna.Object.Add(new VRArmStretch(VRArmStretch.ArmSide.Right));
        for (int i = 0; i < 30; i++)
        {
            // Set anew in each frame because the shoulder may move with the body. The direction
            // has length 1, so the target is exactly usual * reach away.
            arm.Target.Position = arm.Upper.Position + Vector3.Normalize(new(-0.5f, -0.3f, 0.5f)) * (usual * reach);
            _meeting.App.RunFrame();
        }
        // For a reach of 1.3 the arm grows by 1.3 - 0.8 = 0.5 of its usual length, which is more
        // than the distance needs and leaves the elbow a little bent.
        Assert.Equal(isLonger ? usual * (reach - 0.8f) : 0, Length() - usual, 0.05f);
        Assert.Equal(0, Vector3.Distance(arm.End.Position, arm.Target.Position), 0.02f);

        float Length() => Vector3.Distance(arm.Upper.Position, arm.Lower.Position) + Vector3.Distance(arm.Lower.Position, arm.End.Position);
    }

    [Theory]
    [InlineData(30, 0, 30, 0)]
    [InlineData(100, 0, 100, 0)] // To the palm.
    [InlineData(-100, 0, -45, 0)] // To the back of the hand.
    [InlineData(0, 120, 0, 80)] // Around the forearm.
    [InlineData(0, -50, 0, -50)]
    public void AWristBendsOnlySoFar(float bend, float twist, float expectedBend, float expectedTwist)
    {
        var limit = new WristLimit(along: Vector3.UnitZ, back: Vector3.UnitY);
        // A quaternion and its negative are the same rotation, hence the absolute value. The
        // tolerance of 0.0005 allows about 3.6 degrees between the two poses.
        Assert.Equal(1, MathF.Abs(Quaternion.Dot(Pose(expectedBend, expectedTwist), limit.Apply(Pose(bend, twist)))), 0.0005f);

        static Quaternion Pose(float bend, float twist) => Angles.FromEuler(bend, 0, 0) * Angles.FromEuler(0, 0, twist);
    }

    [Fact]
    public void HandsOfPeopleWhoMoveByThemselvesStayAsTheyAre()
    {
        var anna = Meeting.Invite("anna", _meeting.Near);
        // Frozen, so that the animation cannot turn the hand between the two readings and a
        // difference could only come from the wrist limits.
        anna.AnimationPlayer!.SetFrozen(true);
        _meeting.App.Run(0.2);
        var hand = anna.Object.Get<Skeleton>()["LeftHand"];
        var before = hand.LocalRotation;
        anna.Object.Add<VRIKWristRotationLimits>();
        _meeting.App.Run(0.2);
        Assert.Equal(1, MathF.Abs(Quaternion.Dot(before, hand.LocalRotation)), 0.001f);
    }
}
