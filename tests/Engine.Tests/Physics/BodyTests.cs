/*
 * Runs small physics scenes frame by frame and checks where bodies end up and which callbacks
 * reach their objects. Make builds boxes without a body and Ball builds spheres with one; both
 * carry an Ear, which writes each callback into the shared list _heard. Tests advance the world in
 * frames of 0.02 s and then call Heard, which returns what was noted and empties the list for the
 * next step.
 */
using Mirevo.Engine.Physics;
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Tests.Physics;

public sealed class BodyTests : IDisposable
{
    private readonly TestWorld _test = new();
    private readonly List<string> _heard = [];

    public void Dispose() => _test.Dispose();

    [Fact]
    public void AHandIsHeardWhenItEntersAndLeaves()
    {
        var button = Make("Button", new(0, 0, 1), isTrigger: true);
        var hand = Make("Hand", Vector3.Zero);
        hand.Add(new RigidBody { IsKinematic = true });
        _test.Frame(0.02);
        Assert.Empty(_heard);

        // The faces meet at z = 0.9: the hand reaches 0.1 beyond 0.8, and the button begins 0.1
        // before 1.
        hand.Transform.LocalPosition = new(0, 0, 0.8f);
        _test.Frame(0.02);
        // A second frame in the same place shows that coming is reported once, not in each frame.
        _test.Frame(0.02);
        Assert.Equal(["Button: Hand came", "Hand: Button came"], Heard());

        hand.Transform.LocalPosition = Vector3.Zero;
        _test.Frame(0.02);
        Assert.Equal(["Button: Hand left", "Hand: Button left"], Heard());
        Assert.True(button.Exists());
    }

    [Fact]
    public void WhatIsDestroyedInAVolumeLeavesIt()
    {
        Make("Button", Vector3.Zero, isTrigger: true);
        var hand = Make("Hand", Vector3.Zero);
        hand.Add(new RigidBody { IsKinematic = true });
        _test.Frame(0.02);
        // Called for its clearing: the arrival must not mix with what follows.
        Heard();
        hand.DestroyNow();
        _test.Frame(0.02);
        // The hand's own Ear is silent, since it was destroyed along with the hand, but the button
        // still learns the name of what left.
        Assert.Equal(["Button: Hand left"], Heard());
    }

    /// <summary>
    /// None of the three has a RigidBody, so nothing is reported although they share one place and
    /// two are triggers.
    /// </summary>
    [Fact]
    public void ThingsThatStayAreNotHeard()
    {
        Make("Button", Vector3.Zero, isTrigger: true);
        Make("Wall", Vector3.Zero);
        Make("Other button", Vector3.Zero, isTrigger: true);
        _test.Frame(0.02);
        Assert.Empty(_heard);
    }

    [Fact]
    public void ABallFallsOnTheTableAndStaysThere()
    {
        Make("Table", Vector3.Zero);
        var ball = Ball(new(0, 2, 0));
        // The fall takes about 0.6 s and ends at 5.94 m/s, which the Ear rounds to 6. The rest of
        // the time shows that lying still adds no further hits.
        RunSeconds(3);
        Assert.Equal(0.2f, ball.Transform.Position.Y, 0.015f); // Half the table and the ball's radius.
        // From 1.8 m up: the square root of 2 g h.
        Assert.Equal(["Ball hit Table at 6", "Table hit Ball at 6"], Heard());
    }

    [Fact]
    public void AKinematicHandPushesABallAway()
    {
        var ball = Ball(new(0.5f, 0, 0));
        ball.Get<RigidBody>().HasGravity = false;
        var hand = Make("Hand", Vector3.Zero);
        hand.Add(new RigidBody { IsKinematic = true });
        for (int i = 0; i < 25; i++)
        {
            hand.Transform.LocalPosition += new Vector3(0.02f, 0, 0);
            _test.Frame(0.02);
        }
        // The hand's front ends at 0.5 + 0.1 = 0.6, so a ball of radius 0.1 just touching it would
        // be at 0.7. The 0.02 below that allows for a little overlap.
        Assert.True(ball.Transform.Position.X > 0.68f, $"{ball.Transform.Position}");
        // A kinematic body stays where it was put; the ball does not push it back.
        Assert.Equal(0.5f, hand.Transform.Position.X, 0.001f);
    }

    [Fact]
    public void ABallHangsOnItsSpringUntilItLetsGo()
    {
        var ball = Ball(new(0.3f, 1, 0));
        ball.Get<RigidBody>().HasGravity = false;
        var anchor = new SceneObject("Anchor");
        anchor.Transform.LocalPosition = new(0, 1, 0);
        var spring = ball.Add(new Spring { Anchor = anchor, Stiffness = 80, Damper = 1.5f });
        // Long enough for the damper to bring the swinging to rest at the anchor.
        RunSeconds(10);
        Assert.True(Vector3.Distance(ball.Transform.Position, new(0, 1, 0)) < 0.01f, $"{ball.Transform.Position}");
        spring.Anchor = null;
        ball.Get<RigidBody>().HasGravity = true;
        RunSeconds(1);
        // One second of free fall from y = 1 gives 1 - 4.905 = -3.905. The tolerance allows for
        // the error of moving in steps.
        Assert.Equal(1 - 9.81f / 2, ball.Transform.Position.Y, 0.15f);
    }

    [Fact]
    public void PhysicsStandsStillWithGameTime()
    {
        var ball = Ball(new(0, 2, 0));
        _test.World.Clock.TimeScale = 0;
        RunSeconds(1);
        // Compared without a tolerance, because with a time scale of 0 the fifty frames must not
        // move the ball at all.
        Assert.Equal(2, ball.Transform.Position.Y);
    }

    /// <summary>
    /// The box is 0.2 wide in total, so it reaches 0.1 to each side. Without a RigidBody it stays
    /// put; tests that want it to move add one.
    /// </summary>
    private SceneObject Make(string name, Vector3 place, bool isTrigger = false)
    {
        var made = new SceneObject(name);
        made.Transform.LocalPosition = place;
        made.Add(new BoxCollider { Size = new(0.2f), IsTrigger = isTrigger });
        made.Add(new Ear { Heard = _heard });
        return made;
    }

    private SceneObject Ball(Vector3 place)
    {
        var ball = new SceneObject("Ball");
        ball.Transform.LocalPosition = place;
        ball.Add(new SphereCollider { Radius = 0.1f });
        ball.Add(new RigidBody());
        ball.Add(new Ear { Heard = _heard });
        return ball;
    }

    private void RunSeconds(int seconds)
    {
        for (int i = 0; i < seconds * 50; i++)
            _test.Frame(0.02);
    }

    /// <summary>
    /// Sorted, so that tests do not depend on which of two objects hears first. The copy has to be
    /// made before the clearing, as Order reads the list only when it is enumerated.
    /// </summary>
    private List<string> Heard()
    {
        var heard = _heard.Order(StringComparer.Ordinal).ToList();
        _heard.Clear();
        return heard;
    }

    private sealed class Ear : Component
    {
        public required List<string> Heard { get; init; }

        protected override void OnTriggerEnter(Collider other) => Heard.Add($"{Object.Name}: {other.Object.Name} came");

        protected override void OnTriggerExit(Collider other) => Heard.Add($"{Object.Name}: {other.Object.Name} left");

        protected override void OnContact(Contact contact) =>
            Heard.Add(FormattableString.Invariant($"{Object.Name} hit {contact.Other.Name} at {contact.Speed:0}"));
    }
}
