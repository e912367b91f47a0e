/*
 * Tests what a body does in a meeting: arm poses, head limits, following the learner's head and
 * hands, scaling, hiding, and the effect of sitting down on nearby objects. Most tests invite
 * somebody into a seat of the shared Meeting, give a command or move a target, run the app for a
 * set time and read the scene again. Those run times are part of what is tested, because fades and
 * head turns take several frames. The two theories at the start call static calculations directly
 * and need no running time.
 */
using System.Text.Json.Nodes;
using Mirevo.Avatars;
using Mirevo.Avatars.Seats;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.SceneStaging.Environments;
using static Mirevo.Avatars.BodyLanguageDetection;

namespace Mirevo.App.Tests.Avatars;

public sealed class BodyTests : IDisposable
{
    private readonly Meeting _meeting = new();

    public void Dispose() => _meeting.Dispose();

    /// <summary>
    /// Hands count as closed when their sideways gap is small or when they are crossed. 0.075 and
    /// -0.074 are 0.149 apart and closed; 0.076 and -0.075 are 0.151 apart and open. The last two
    /// cases both have the left hand 0.5 to the right of the other, but only in the third is the
    /// right hand across the midline, so only that one is crossed.
    /// </summary>
    [Theory]
    [InlineData(0.075, -0.074, BodyLanguagePose.Closed)]
    [InlineData(0.076, -0.075, BodyLanguagePose.Open)]
    [InlineData(-0.25, 0.25, BodyLanguagePose.Closed)]
    [InlineData(0, 0.5, BodyLanguagePose.Open)]
    public void ClosedArmsAreTogetherOrCrossed(float right, float left, BodyLanguagePose expected)
    {
        var body = new SceneObject("Body").Transform;
        // Moving and turning the body makes the test fail if hands are compared in world space
        // instead of along the body's own axis.
        body.Place(new Vector3(3, 0, 1), Angles.FromEuler(0, 130, 0));
        Assert.Equal(expected, CalcBodyLanguagePose(body, body.ToWorldPoint(Vector3.UnitX * right), body.ToWorldPoint(Vector3.UnitX * left)));
        Assert.Equal(BodyLanguagePose.Open, CalcBodyLanguagePose(body, null, Vector3.Zero));
    }

    /// <summary>
    /// Angles wrap before they are limited to 60 degrees either way. 350 means -10 and stays, 90 is
    /// cut to 60, and 250 means -110, which is cut to -60 and reads as 300. Clamping the raw
    /// numbers would spoil the first case.
    /// </summary>
    [Theory]
    [InlineData(350, 350)]
    [InlineData(90, 60)]
    [InlineData(250, 300)]
    public void AHeadTurnsOnlySoFarFromItsBody(float turn, float expected)
    {
        var result = ConstrainedChildTransform.ClampLocalRotation(Quaternion.Identity, Angles.FromEuler(0, turn, 0), new Vector3(30, 60, 15));
        Assert.Equal(expected, Angles.ToEuler(result).Y, 0.01f);
    }

    [Fact]
    public void WithoutAHeadsetOnlyTheHeadFollowsTheLearner()
    {
        var anna = Meeting.Invite("anna", _meeting.Near);
        var eyes = new SceneObject("Eyes of the learner").Transform;
        eyes.Position = new Vector3(0, 1.2f, -0.7f);
        anna.StartPuppeting(eyes, leftHandTarget: null, rightHandTarget: null);
        _meeting.App.Run(0.5);
        // The idle clip may already hold the head at an angle, so the turn is measured against
        // this starting value and not against zero.
        float before = HeadYaw();
        eyes.Rotation = Angles.FromEuler(0, 40, 0);
        _meeting.App.Run(0.5);
        Assert.Equal(40, HeadYaw() - before, 1f);
        // The sitting clip must still be playing: without hand targets the rest of the body stays
        // animated.
        Assert.StartsWith("sit_table_idle", Meeting.ClipOf(anna), StringComparison.Ordinal);

        anna.StopPuppeting();
        _meeting.App.Run(0.5);
        Assert.InRange(HeadYaw(), -15, 15);

        // Expresses the yaw as a signed difference from zero, so that a head slightly to the left
        // does not read as nearly 360 and miss the range above.
        float HeadYaw() => Angles.Difference(0, Angles.ToEuler(anna.Object.Get<Skeleton>()["Head"].Rotation).Y);
    }

    [Fact]
    public void ABodyBecomesAsTallAsTheLearnersArmsAreWide()
    {
        var anna = Meeting.Invite("anna", _meeting.Standing);
        var (left, right) = (new SceneObject("Left controller"), new SceneObject("Right controller"));
        left.Transform.Position = new Vector3(1.8f, 0, 0);
        anna.StartPuppeting(new SceneObject("Eyes of the learner").Transform, left, right);
        // The span is read from the arm targets and not assumed to be the 1.8 between the
        // controllers, since the height has to match what the arms follow.
        float span = Vector3.Distance(anna.IK!.LeftArm.Target!.Position, anna.IK.RightArm.Target!.Position);
        var calibration = anna.Object.Add<AvatarCalibration>();
        // The second pass shows that calibrating again does not multiply the scale already
        // applied; the head must end at the same height.
        for (int i = 0; i < 2; i++)
        {
            calibration.AutocalibrateScale();
            _meeting.App.Run(0.1);
            Assert.Equal(span, anna.HeadTransform.Position.Y, 0.01f);
        }
    }

    [Fact]
    public void SomebodyHiddenGoesOnSpeakingAndLooking()
    {
        var anna = Meeting.Invite("anna", _meeting.Near);
        anna.SetHidden(true);
        Assert.Empty(anna.Object.FindAllInChildren<SkinnedMeshRenderer>());
        // Hiding takes away only what is seen. Voice, eye and gaze components must keep running,
        // or a hidden person would fall silent.
        Assert.True(anna.VoiceSource!.IsRunning && anna.EyesAndHead!.IsRunning && anna.GazeTarget!.IsRunning);
        anna.SetHidden(false);
        Assert.NotEmpty(anna.Object.FindAllInChildren<SkinnedMeshRenderer>());
    }

    [Fact]
    public void ScriptsLetPeopleVanishButNotTheLearnersBody()
    {
        var anna = Meeting.Invite("anna", _meeting.Near);
        var reveal = ScriptTarget.Find("anna/reveal")!;
        reveal.SetCommand("hide");
        // Hiding takes about three seconds: the meshes are still enabled after 2 and gone after
        // 3.1.
        _meeting.App.Run(2);
        Assert.True(IsShown());
        _meeting.App.Run(1.1);
        Assert.False(IsShown());
        reveal.SetCommand("show");
        _meeting.App.Run(3.1);
        Assert.True(IsShown());

        // Once the learner is in this body, the ordinary hide command is ignored, and only the
        // variant for the user takes effect.
        anna.SetEmbodied(true);
        reveal.SetCommand("instantHide");
        Assert.True(IsShown());
        reveal.SetCommand("instantHideUser");
        Assert.False(IsShown());

        bool IsShown() => anna.Object.FindAllInChildren<SkinnedMeshRenderer>().Exists(static mesh => mesh.Enabled);
    }

    [Fact]
    public void WhereEffectsAreUnwantedPeopleVanishInTheDark()
    {
        Keys.Photosensitivity.Set(true, Layer.Volatile);
        var anna = Meeting.Invite("anna", _meeting.Near);
        ScreenFade.Active!.Amount = 0;
        // The second command follows before any frame has run, so hide must win over embodyIn and
        // not be mixed with it.
        ScriptTarget.Find("anna/reveal")!.SetCommand("embodyIn");
        ScriptTarget.Find("anna/reveal")!.SetCommand("hide");
        // The screen is fully dark after about 0.6 seconds, by which time the meshes are off, and
        // clear again about 0.6 seconds later. The switch is therefore hidden by the dark.
        _meeting.App.Run(0.61);
        Assert.Equal(1, ScreenFade.Active.Amount, 0.05f);
        Assert.DoesNotContain(anna.Object.FindAllInChildren<SkinnedMeshRenderer>(), static mesh => mesh.Enabled);
        _meeting.App.Run(0.65);
        Assert.Equal(0, ScreenFade.Active.Amount);
    }

    [Fact]
    public void ThingsComeAndGoWithWhoSitsThere()
    {
        var (cup, sign) = (new SceneObject("Cup"), new SceneObject("Free"));
        // The activator applies the state of the empty seat as soon as it is added, before anybody
        // sits down.
        _meeting.Near.Object.Add(new SeatOccupancyActivator { EnabledWhenOccupied = [cup], DisabledWhenOccupied = [sign] });
        Assert.Equal((false, true), (cup.ActiveSelf, sign.ActiveSelf));
        var anna = Meeting.Invite("anna", _meeting.Near);
        Assert.Equal((true, false), (cup.ActiveSelf, sign.ActiveSelf));

        var (skirt, legs) = (new SceneObject("Skirt", anna.Object), new SceneObject("Legs", anna.Object));
        // Each entry states visibility for one kind of seat, and other kinds get the opposite.
        // Legs are invisible when standing, so they show in the sitting place and vanish in the
        // standing one.
        anna.Object.Add(new ChangeMeshesStateForSeat(
            new(skirt, ChangeMeshesStateForSeat.Seat.Standing, Visible: true), new(legs, ChangeMeshesStateForSeat.Seat.Standing, Visible: false)));
        anna.PlaceInSeat(_meeting.Far);
        Assert.True(legs.ActiveSelf);
        anna.PlaceInSeat(_meeting.Standing);
        Assert.False(legs.ActiveSelf);
        Assert.Equal("anna/RightHand", anna.Object.FindAllInChildren<AvatarPropLocation>()[1].GetPath());
    }

    [Fact]
    public void SomebodyDisabledGetsAWheelchairWhereThereIsOne()
    {
        var (chair, wheelchair) = (new SceneObject("Chair"), new SceneObject("Wheelchair") { ActiveSelf = false });
        var place = new SceneObject("Place");
        // Equipping reads the node's extras and adds the AvatarSeat, so it has to come before the
        // seat is fetched. The 0.6 becomes the seat height for somebody in a wheelchair.
        RoomMarks.Equip(place, new ModelNode { Name = "Place", Extras = JsonNode.Parse("""{ "seat": "sitting", "wheelchair": 0.6 }""") });
        place.Add(new SwapWheelchair(chair, wheelchair));
        var seat = place.Get<AvatarSeat>();
        var anna = Meeting.Invite("anna");
        // This is set before the seat is taken because the swap is decided on sitting down. When
        // samuel takes the same seat, the ordinary chair returns.
        anna.IsDisabled = true;
        anna.PlaceInSeat(seat);
        Assert.Equal((false, true, 0.6f), (chair.ActiveSelf, wheelchair.ActiveSelf, seat.GetHeightFor(anna)));
        Meeting.Invite("samuel", seat);
        Assert.Equal((true, false), (chair.ActiveSelf, wheelchair.ActiveSelf));
    }
}
