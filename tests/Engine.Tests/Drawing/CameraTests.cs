/*
 * Checks how a camera turns points of the world into pixels and pixels back into rays, and which
 * camera counts as the main one. The camera stands at the origin looking along z unless a test
 * moves it, and the expected pixels follow from a screen of 1280 x 720.
 */
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Tests.Drawing;

public sealed class CameraTests : IDisposable
{
    private readonly TestWorld _world = new(); // Without a window the screen has 1280 x 720 pixels.
    private readonly Camera _camera = new SceneObject("Eyes") { Tag = Camera.MainTag }.Add<Camera>();

    public void Dispose() => _world.Dispose();

    // At 90 degrees the upper edge is as far up as the point is in front.
    [Theory]
    [InlineData(0, 0, 2, 640, 360)]
    [InlineData(0, 2, 2, 640, 0)]
    [InlineData(1, -1, 2, 820, 540)]
    public void PointsShowWhereTheyAre(float x, float y, float z, float column, float row)
    {
        _camera.FieldOfView = 90;
        // At 2 m the 360 pixels above the middle show 2 m, which is 180 to the metre. So (1, -1)
        // lands at 640 + 180 and 360 + 180, as rows count downwards. The third number is the
        // depth.
        AssertNear(new Vector3(column, row, z), _camera.ToScreen(new Vector3(x, y, z)));
    }

    // Twice as wide as the screen: what would be at its side still is, and heights halve.
    [Theory]
    [InlineData(32 / 9f, 1280, 180)]
    [InlineData(1, 1920, 0)]
    public void ANarrowPictureShowsAsMuchToTheSides(float meantAspect, float column, float row)
    {
        (_camera.FieldOfView, _camera.MeantAspect) = (90, meantAspect);
        // 64/9 m x 180 = 1280 pixels from the middle, column 1920, is off the screen. Meant for
        // 32:9, the picture shrinks to 90 pixels a metre and the point moves to the edge at 640 +
        // 640. A meant aspect narrower than the screen changes nothing.
        AssertNear(new Vector3(column, row, 2), _camera.ToScreen(new Vector3(64 / 9f, 2, 2)));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void ARayThroughAPixelMeetsWhatShowsThere(float flatHeight)
    {
        _camera.FlatHeight = flatHeight;
        _camera.Transform.Place(new Vector3(1, 2, 3), Angles.FromEuler(20, 130, 5));
        var point = _camera.Transform.ToWorldPoint(new Vector3(0.4f, -0.3f, 2.5f));
        var seen = _camera.ToScreen(point);
        var (origin, direction) = _camera.ToRay(new Vector2(seen.X, seen.Y));
        // The nearest point of the ray to the given one, if the direction has length 1. Both agree
        // only when the ray passes through the point.
        AssertNear(point, origin + direction * Vector3.Dot(point - origin, direction));
    }

    [Fact]
    public void TheMainCameraIsTheOneWithTheTagThatIsOn()
    {
        var other = new SceneObject("Other").Add<Camera>();
        Assert.Equal(_camera, Camera.Main);
        _camera.Enabled = false;
        Assert.Null(Camera.Main);
        other.Object.Tag = Camera.MainTag;
        Assert.Equal(other, Camera.Main);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"{expected} expected, {actual} found");
}
