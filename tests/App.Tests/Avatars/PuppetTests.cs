/*
 * Checks that a body follows the learner's eyes and controllers with its hands, elbows, head and
 * legs. Embody prepares each case: it turns VR on, places an embodied avatar, puts the eyes and
 * controllers where they fit that avatar, and starts puppeting. The tests then move the eyes or
 * the right controller and measure joints, either after solving the skeleton directly or after
 * running frames.
 */
using Mirevo.Avatars;
using Mirevo.Engine.Animation;

namespace Mirevo.App.Tests.Avatars;

/// <summary>Bodies that a headset moves.</summary>
public sealed class PuppetTests : IDisposable
{
    private readonly Meeting _meeting = new();
    private readonly SceneObject _eyes = new("Eyes of the learner");
    private readonly SceneObject _left = new("Left controller");
    private readonly SceneObject _right = new("Right controller");

    public void Dispose() => _meeting.Dispose();

    [Theory]
    [InlineData("anna", false)]
    [InlineData("samuel", true)]
    public void HandsAreAtTheirControllersWhereverAnArmReaches(string who, bool stands)
    {
        var body = Embody(who, stands).IK!;
        var shoulder = body.RightArm.Upper.Position;
        float length = LengthOf(body.RightArm);
        int reached = 0;
        // The limit is a little above 0.6 so that rounding in the added steps does not drop the
        // last one.
        for (float x = -0.3f; x <= 0.61f; x += 0.1f)
        {
            for (float y = -0.55f; y <= 0.56f; y += 0.15f)
            {
                for (float z = 0.05f; z <= 0.6f; z += 0.1f)
                {
                    var way = new Vector3(x, y, z);
                    // Points near the full length of the arm or close to the shoulder are left
                    // out, as the hand need not get there exactly.
                    if (way.Length() > length * 0.85f || way.Length() < 0.15f)
                        continue;
                    _right.Transform.Position = shoulder + Vector3.Transform(way, body.Transform.Rotation);
                    // Solving without a frame gives the pose no time to catch up, so the hand must
                    // arrive at once.
                    body.Object.Get<Skeleton>().Solve();
                    Assert.Equal(0, Vector3.Distance(body.RightArm.Target!.Position, body.RightArm.End.Position), 0.02f);
                    reached++;
                }
            }
        }
        // The grid has about 480 points; the lower bound keeps the test from passing with nearly
        // all of them skipped.
        Assert.InRange(reached, 60, 500);
    }

    [Fact]
    public void ElbowsNeverJumpNotEvenBesideTheShoulder()
    {
        var body = Embody("anna", stands: false).IK!;
        var shoulder = body.RightArm.Upper.Position;
        // The path leads close by the shoulder, behind it, far below and then above it.
        Vector3[] corners = [new(0.2f, -0.25f, 0.2f), new(-0.15f, 0.02f, 0.1f), new(0.1f, 0.1f, 0.05f), new(0.12f, -0.05f, -0.1f), new(0.05f, -0.5f, 0), new(0, 0.45f, 0.2f)];
        Vector3? before = null;
        for (int i = 0; i + 1 < corners.Length; i++)
        {
            // A stretch has about 500 steps. The longest is just under one unit, so the hand moves
            // at most 0.002 a step, and the elbow may move 0.013.
            for (float t = 0; t < 1; t += 0.002f)
            {
                _right.Transform.Position = shoulder + Vector3.Transform(Vector3.Lerp(corners[i], corners[i + 1], t), body.Transform.Rotation);
                body.Object.Get<Skeleton>().Solve();
                var elbow = body.RightArm.Lower.Position;
                // The first step has nothing before it and counts as no movement. Later the value
                // is carried over the corners, so those are checked too.
                Assert.InRange(Vector3.Distance(elbow, before ?? elbow), 0, 0.013f);
                before = elbow;
            }
        }
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(0.1, -0.3, 0.15)]
    [InlineData(-0.25, -0.05, -0.1)]
    public void WhoStandsHasTheirHeadAboveTheirFeetAndTheirKneesAhead(float x, float y, float z)
    {
        var anna = Embody("anna", stands: true);
        var (body, place) = (anna.IK!, _eyes.Transform.Position);
        // The eyes move by a twentieth of the way in a frame, as a person would, instead of
        // jumping.
        for (float share = 0; share <= 1; share += 0.05f)
        {
            _eyes.Transform.Position = place + Vector3.Transform(new Vector3(x, y, z) * share, anna.Transform.Rotation);
            _meeting.App.RunFrame();
        }
        _meeting.App.Run(1.5);
        Assert.Equal(0, Vector3.Distance(_eyes.Transform.Position, EyesOf(anna)), 0.02f);
        foreach (var leg in new[] { body.LeftLeg, body.RightLeg })
        {
            var middle = (leg.Upper.BodyPosition + leg.End.BodyPosition) / 2;
            // A knee ahead of the middle between hip and ankle bends forwards.
            Assert.InRange(leg.Lower.BodyPosition.Z - middle.Z, 0, 0.5f);
            Assert.InRange(leg.End.BodyPosition.Y, 0.03f, 0.15f);
            // With Y at 0 only the distance along the floor counts.
            Assert.InRange(Vector3.Distance(leg.End.BodyPosition with { Y = 0 }, body.Spine.Head.BodyPosition with { Y = 0 }), 0, 0.45f);
        }
    }

    /// <summary>
    /// Adds up the bones, so a bent arm has the same length as a straight one.
    /// </summary>
    private static float LengthOf(LimbTarget limb) =>
        Vector3.Distance(limb.Upper.Position, limb.Lower.Position) + Vector3.Distance(limb.Lower.Position, limb.End.Position);

    private static Vector3 EyesOf(Avatar avatar)
    {
        var skeleton = avatar.Object.Get<Skeleton>();
        return (skeleton["LeftEye"].Position + skeleton["RightEye"].Position) / 2;
    }

    private Avatar Embody(string who, bool stands)
    {
        AppSettings.Features.VR = true;
        var avatar = Meeting.Invite(who);
        avatar.SetEmbodied(true);
        avatar.PlaceInSeat(stands ? _meeting.Standing : _meeting.Near);
        // The learner's eyes begin exactly at the avatar's, so that puppeting does not pull the
        // body away from its place.
        _eyes.Transform.Place(EyesOf(avatar), avatar.Transform.Rotation);
        _left.Transform.Place(avatar.Transform.ToWorldPoint(new Vector3(-0.25f, 1, 0.3f)), avatar.Transform.Rotation);
        _right.Transform.Place(avatar.Transform.ToWorldPoint(new Vector3(0.25f, 1, 0.3f)), avatar.Transform.Rotation);
        avatar.StartPuppeting(_eyes.Transform, _left, _right);
        // The body settles before a test reads its shoulders or eyes.
        _meeting.App.Run(0.2);
        return avatar;
    }
}
