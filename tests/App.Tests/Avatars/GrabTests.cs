/*
 * Moves a learner's hands through a posed headset and checks what they grab, throw, hand over,
 * point at and press. The constructor turns VR on, gives the world an input state with that
 * headset, and then makes the rig, with the controllers half a unit to either side. Tests place a
 * hand or press its buttons and then run the app, because the grabbers take up new input while
 * frames run. AddThing supplies weightless spheres to grab.
 */
using Mirevo.Avatars.Hands;
using Mirevo.Controls;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Input;
using Mirevo.Engine.Input.Headsets;
using Mirevo.Engine.Physics;
using Mirevo.SceneStaging.Rig;

namespace Mirevo.App.Tests.Avatars;

public sealed class GrabTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly PosedHeadset _headset = new();
    private readonly PlayerRig _rig;

    public GrabTests()
    {
        AppSettings.Features.VR = true;
        _app.World.Services.Add(new InputState(_app.World)).Headset = _headset;
        new SceneObject("Input").Add<EngineXRInput>();
        _rig = new SceneObject("Learner").Add(new PlayerRigManager { AutoRecenter = false, AllowBounds = false }).ActiveRig;
        Move(_headset.Left, new(-0.5f, 0, 0));
        Move(_headset.Right, new(0.5f, 0, 0));
    }

    private VRGrabber Left => _rig.LeftHandTarget.FindInChildren<VRGrabber>()!;

    private VRGrabber Right => _rig.RightHandTarget.FindInChildren<VRGrabber>()!;

    public void Dispose() => _app.Dispose();

    /// <summary>Nobody sees a sleeve end in the air.</summary>
    [Theory]
    [InlineData(0.2f, -0.3f, 0.3f)]
    [InlineData(-0.1f, 0.2f, 0.6f)]
    [InlineData(0.3f, -0.1f, 1.2f)]
    public void TheHandsOfWhoHasNoBodyReachToTheirShoulders(float x, float y, float z)
    {
        Move(_headset.Right, new(x, y, z));
        _app.Run(0.5);
        var arms = _rig.Object.FindInChildren<FullBodyTargets>()!;
        Assert.Equal(0, Vector3.Distance(arms.RightArm.Target!.Position, arms.RightArm.End.Position), 0.03f);
        // The shoulder is estimated from the eyes: 0.15 to the right, 0.25 below and 0.05 behind,
        // with a wide tolerance.
        Assert.Equal(0, Vector3.Distance(arms.RightArm.Upper.Position, _rig.EyeTransform.ToWorldPoint(new(0.15f, -0.25f, -0.05f))), 0.15f);
    }

    [Fact]
    public void AHandTakesWhatIsNearestAndHoldsItWithAnEasyGrip()
    {
        // The things lie on opposite sides of the right hand, 0.06 and 0.1 away.
        var (near, far) = (AddThing(new(0.5f, 0, 0.06f)), AddThing(new(0.5f, 0, -0.1f)));
        (float Grip, VRGrabbable? Held)[] steps = [(0.5f, null), (0.6f, near), (0.4f, near), (0.3f, null)];
        // Taking needs more grip than holding: 0.5 takes nothing, 0.6 takes the nearer thing, 0.4
        // still holds it and 0.3 lets go.
        foreach (var (grip, held) in steps)
        {
            _headset.Right.Press(grip: grip);
            _app.Run(0.1);
            Assert.Equal(held, Right.GrabbedObject);
        }
        Assert.Null(far.GrabbedBy);
        // A body that stayed kinematic after the release would no longer move by physics.
        Assert.False(near.Object.Get<RigidBody>().IsKinematic);
    }

    [Theory]
    [InlineData(20)]
    [InlineData(60)]
    [InlineData(144)]
    public void WhatIsThrownFliesAsFastAsTheHand(int frames)
    {
        var thing = AddThing(new(0.5f, 0, 0));
        _headset.Right.Press(grip: 1);
        _app.Run(0.1);
        // The hand is already at its place for time 0, so the steps start at 1. The loop ends once
        // the grip opens at 0.3 seconds and the thing is let go.
        for (int i = 1; thing.IsGrabbed; i++)
        {
            float time = i / (float)frames;
            // The hand moves 2 units a second along Z and turns 90 degrees a second about Y, which
            // is the PI / 2 expected of the body below.
            _headset.Right.Place(new(0.5f, 0, 2 * time), Angles.FromEuler(0, 90 * time, 0));
            _headset.Right.Press(grip: time < 0.3f ? 1 : 0);
            // The length of a frame follows the rate, so the hand moves at the same speed in all
            // three cases.
            _app.RunFrame(1.0 / frames);
        }
        var body = thing.Object.Get<RigidBody>();
        Assert.Equal(2, body.Velocity.Z, 0.1f);
        Assert.Equal(MathF.PI / 2, body.AngularVelocity.Y, 0.1f);
        // The grabber's own velocity is not per second: it is a fiftieth of the hand's 2 units,
        // and must be so at any of the frame rates.
        Assert.Equal(0.04f, Right.Velocity.Z, 0.002f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheOtherHandTakesAThingOverIfItMay(bool mayTakeOver)
    {
        var thing = AddThing(new(0.5f, 0, 0), mayTakeOver);
        _headset.Right.Press(grip: 1);
        _app.Run(0.1);
        // The left hand stops 0.04 short of the thing's centre, and keeps that distance if it
        // takes the thing over.
        Move(_headset.Left, new(0.46f, 0, 0));
        _app.Run(0.1);
        _headset.Left.Press(grip: 1);
        _app.Run(0.1);
        Assert.Equal(mayTakeOver ? Left : Right, thing.GrabbedBy);
        Assert.Equal(mayTakeOver ? null : thing, Right.GrabbedObject);

        Move(_headset.Left, new(-0.5f, 0.3f, 0));
        _app.Run(0.1);
        // Taken over, the thing follows the left hand to -0.5 + 0.04 = -0.46. Otherwise it stays
        // with the right hand at 0.5.
        Assert.Equal(mayTakeOver ? -0.46f : 0.5f, thing.Transform.Position.X, 0.01f);
        // A hand must not go on holding something that is destroyed.
        thing.Object.DestroyNow();
        Assert.Null((mayTakeOver ? Left : Right).GrabbedObject);
    }

    [Fact]
    public void AHandPointsWhereThereIsSomethingToPressAndClosesAroundThings()
    {
        var hand = PlayerRigManager.Instance!.RightHand!.FindInChildren<HandAnimator>()!;
        int point = hand.GetLayerIndex("Point Layer");
        AddThing(new(0.5f, 0, 0));
        _headset.Right.Press(grip: 1);
        _app.Run(0.3);
        // The grip is fully pressed, yet the fingers close only to 0.3 around a held thing.
        Assert.Equal((0, 0.3f), (hand.GetLayerWeight(point), hand.GetFloat(HandAnimator.Flex)));

        new SceneObject("Screen").Add<Canvas>().AddButton("Go on", static () => { });
        _app.Run(0.1);
        // A button in the scene raises the pointing layer, and the flex for the held thing stays
        // as it was.
        Assert.Equal((1, 0.3f), (hand.GetLayerWeight(point), hand.GetFloat(HandAnimator.Flex)));
    }

    [Fact]
    public void ATriggerPressesWhatTheHandPointsAt()
    {
        int presses = 0;
        var canvas = new SceneObject("Panel").Add<Canvas>();
        canvas.IsInRoom = true;
        canvas.Sized(400, 300);
        canvas.Transform.Place(new(0.2f, 0, 1), Quaternion.Identity);
        canvas.Transform.LocalScale = new Vector3(0.001f);
        canvas.AddButton("Go on", () => presses++).Sized(100, 40).Pin(Anchor.Centre);
        // At this scale the button is 0.1 wide and 0.04 high. The first aim passes 0.1 above its
        // centre, which is still on the panel but off the button; the second meets the centre.
        foreach (var (aim, expected) in new[] { (new Vector3(0.2f, 0.1f, 1), 0), (new Vector3(0.2f, 0, 1), 1) })
        {
            var hand = new Vector3(0.3f, -0.3f, 0.2f);
            _headset.Right.Place(hand, Angles.Look(aim - hand, Vector3.UnitY));
            _app.Run(0.5);
            _headset.Right.Press(trigger: 1);
            _app.Run(0.1);
            // Press without arguments lets the trigger go, so the count is read after a whole
            // click.
            _headset.Right.Press();
            _app.Run(0.1);
            Assert.Equal(expected, presses);
        }
    }

    private static void Move(PosedHand hand, Vector3 place) => hand.Place(place, Quaternion.Identity);

    private VRGrabbable AddThing(Vector3 place, bool mayTakeOver = true)
    {
        var thing = new SceneObject("Thing");
        thing.Transform.Position = place;
        thing.Add(new SphereCollider { Radius = 0.04f });
        // Without gravity a thing stays where it was put until a hand moves it.
        thing.Add(new RigidBody { HasGravity = false });
        var grabbable = thing.Add(new VRGrabbable { AllowOffhandGrab = mayTakeOver });
        _app.Run(0.1);
        return grabbable;
    }
}
