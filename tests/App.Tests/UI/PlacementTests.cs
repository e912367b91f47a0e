/*
 * Checks where things are put: panels in the room around a seated learner, panels and strips on a
 * flat screen, and a panel between two people. The room tests share a seat and a camera below it.
 * The seat stands at (1, 0.5, 2), turned by 90 degrees so that its front is +X, and the eyes are
 * 1.2 above it, at a height of 1.7. The expected positions follow from these numbers.
 */
using Mirevo.Engine.Drawing;
using Mirevo.UI.Placement;
using static Mirevo.UI.Placement.PositionForUser;

namespace Mirevo.App.Tests.UI;

public sealed class PlacementTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly SceneObject _seat = new("Seat");
    private readonly SceneObject _eyes;

    public PlacementTests()
    {
        _seat.Transform.Place(new Vector3(1, 0.5f, 2), Angles.FromEuler(0, 90, 0));
        _eyes = new SceneObject("Eyes", _seat) { Tag = Camera.MainTag };
        _eyes.Add<Camera>();
        _eyes.Transform.LocalPosition = new Vector3(0, 1.2f, 0);
        _eyes.Transform.LocalEulerAngles = new Vector3(0, -40, 0); // Looks aside, which panels ignore.
    }

    public void Dispose() => _app.Dispose();

    [Fact]
    public void WhereNothingIsFreeAStripStandsWhereItHidesLeast()
    {
        var screen = new SceneObject("Screen").Add<Canvas>();
        var strip = screen.AddChild<Background>().Sized(120, 40);
        strip.Object.Add(new FreePlace { Wanted = Anchor.BottomLeft });
        // This button fills the left side from top to bottom, the wanted corner included. The
        // other two corners hold something smaller, so the strip has to go right, where the
        // pivot's X is 1.
        screen.AddButton("Go to another part", static () => { }).Pin(Anchor.TopLeft).Sized(800, Metrics.ScreenHeight);
        screen.AddButton("Pause", static () => { }).Pin(Anchor.TopRight, Metrics.MarginX, Metrics.MarginY).Sized(100, 40);
        screen.AddText("1 of 3").Pin(Anchor.BottomRight, Metrics.MarginX, Metrics.MarginY);
        _app.Run(1);
        Assert.Equal(new Vector2(1, 0), strip.Box.Pivot);
    }

    [Fact]
    public void WithAHeadsetPanelsStandInFrontOfTheSeatAndFaceTheEyes()
    {
        AppSettings.Features.VR = true;
        var panel = new SceneObject("Panel").Add<PositionForUser>();
        // 0.55 in front of the seat along +X, and 0.2 below the eyes: 1 + 0.55 and 1.7 - 0.2.
        AssertNear(new Vector3(1.55f, 1.5f, 2), panel.Transform.Position);
        // Forward runs from the eyes to the panel, and so away from the learner.
        AssertNear(Vector3.Normalize(new Vector3(0.55f, -0.2f, 0)), panel.Transform.Forward);

        // A seat that merely moves leaves the panel behind. It catches up on a LearnerPlacedEvent,
        // at once, or in the next frame while FollowUser is set.
        _seat.Transform.Position += Vector3.UnitZ;
        _app.RunFrame();
        AssertNear(new Vector3(1.55f, 1.5f, 2), panel.Transform.Position);
        EventsManager.Broadcast(new LearnerPlacedEvent()); // They changed seats.
        AssertNear(new Vector3(1.55f, 1.5f, 3), panel.Transform.Position);
        _seat.Transform.Position += Vector3.UnitZ;
        panel.FollowUser = true;
        _app.RunFrame();
        AssertNear(new Vector3(1.55f, 1.5f, 4), panel.Transform.Position);
    }

    [Fact]
    public void APanelOpensWhereTheLearnerLooksAndComesAfterThem()
    {
        AppSettings.Features.VR = true;
        var panel = new SceneObject("Panel").Add(new PositionForUser { FindsGaze = true });
        (float Gaze, bool Opens, float Place)[] steps =
            [(-40, false, -40), (-70, false, -40), (-70, true, -70), (-65, true, -70), (10, true, 0), (35, false, 0), (60, false, 60)];
        // Each step starts from the place that the last one left. A panel at -40 stays for a gaze
        // 30 degrees aside, and one at 0 for 35 degrees, but at 60 it comes along. Opening at -65
        // keeps it at -70, and opening at 10 puts it straight ahead.
        foreach (var (gaze, opens, place) in steps)
        {
            _eyes.Transform.LocalEulerAngles = new Vector3(0, gaze, 0);
            if (opens)
                panel.SetPosition();
            _app.Run(1.5);
            // Measured from the seat, so that its own turn drops out: 0 is straight ahead, and
            // equal X and Z give 45 degrees.
            var way = _seat.Transform.ToLocalPoint(panel.Transform.Position);
            Assert.Equal(place, MathF.Atan2(way.X, way.Z) * Angles.ToDegrees, 1.5f);
            Assert.False(panel.IsOutOfSight);
        }
    }

    [Fact]
    public void PanelsKeepToTheirEdgeAndGrowWithTheScreen()
    {
        var canvas = new SceneObject("Screen").Add<Canvas>();
        var panel = canvas.AddChild<PositionForUser>().Sized(300, 100);
        panel.SetPosition(CSPivot.Right);
        // The edge keeps 50 pixels from the right at half the height. Twice the screen doubles all
        // of it: 2560 - 100 = 2460.
        Assert.Equal(new Vector2(1230, 360), FindEdge(1280, 720));
        Assert.Equal(new Vector2(2460, 720), FindEdge(2560, 1440));

        // The middle of the panel's right edge, in pixels.
        Vector2 FindEdge(int width, int height)
        {
            ScreenSizeReporter.SetWidthHeightOverride(width, height);
            _app.RunFrame();
            // FromCanvas gives the canvas origin as the panel sees it, so taking it from a point
            // of the panel gives that point on the canvas. The scale turns this into pixels.
            return (new Vector2(300, 50) - panel.Box.FromCanvas(Vector2.Zero)) * UserInterface.Of(_app.World).Scale;
        }
    }

    /// <summary>
    /// Only the level direction counts: towards (3, 5, 0) the panel moves 0.5 along X and sits 0.3
    /// below the 1.7 of the first person, however high the second is. Straight above there is no
    /// level direction, so X stays 0.
    /// </summary>
    [Theory]
    [InlineData(3, 5, 0, 0.5f, 1.4f)]
    [InlineData(0, 5, 0, 0, 1.4f)]
    public void APanelBetweenPeopleIsHalfAMetreAwayAndLower(float x, float y, float z, float expectedX, float expectedY)
    {
        var (panel, from, to) = (new SceneObject("Panel"), new SceneObject("From"), new SceneObject("To"));
        from.Transform.Position = new Vector3(0, 1.7f, 0);
        to.Transform.Position = new Vector3(x, y, z);
        PositionHelper.BetweenAndBelow(panel.Transform, from.Transform, to.Transform, billboard: false);
        AssertNear(new Vector3(expectedX, expectedY, 0), panel.Transform.Position);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-4f, $"{actual} is not {expected}");
}
