/*
 * Checks the geometry of transforms: Euler angles in degrees, world and local places under a
 * parent, and LookAt. Each test sets some values on scene objects and compares what it reads back
 * through AssertNear, which allows for rounding. No frame is run, so a change must show in the
 * very next read.
 */
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Tests.Scenes;

public sealed class TransformTests : IDisposable
{
    private readonly TestWorld _test = new();

    public void Dispose() => _test.Dispose();

    /// <summary>
    /// Forward is +z when nothing is turned, so a roll about z leaves it alone. In the last row the
    /// nod of 45 turns (0, 0, 1) into (0, -0.707, 0.707), and the turn of 90 then carries z over to
    /// x, giving (0.707, -0.707, 0).
    /// </summary>
    [Theory]
    [InlineData(0, 90, 0, 1, 0, 0)] // Turned right, forward looks along x.
    [InlineData(90, 0, 0, 0, -1, 0)] // Nodded, forward looks down.
    [InlineData(0, 0, 90, 0, 0, 1)]
    [InlineData(45, 90, 0, 0.70711f, -0.70711f, 0)] // x before y.
    public void EulerAnglesTurnForward(float x, float y, float z, float toX, float toY, float toZ)
    {
        var item = new SceneObject("Head") { Transform = { EulerAngles = new Vector3(x, y, z) } };

        AssertNear(new Vector3(toX, toY, toZ), item.Transform.Forward);
    }

    /// <summary>
    /// At 90 and 270 the head looks straight down or up, where turning about y and rolling about z
    /// have the same effect. Those rows have z = 0 because the angle is read back wholly as y.
    /// </summary>
    [Theory]
    [InlineData(10, 20, 30)]
    [InlineData(350, 190, 5)]
    [InlineData(90, 40, 0)]
    [InlineData(270, 300, 0)]
    public void EulerAnglesReadBackFrom0To360(float x, float y, float z)
    {
        var item = new SceneObject("Head") { Transform = { LocalEulerAngles = new Vector3(x, y, z) } };

        AssertNear(new Vector3(x, y, z), item.Transform.LocalEulerAngles, 0.05f);
    }

    [Fact]
    public void ReparentingKeepsTheWorldOrTheLocalPlace()
    {
        var table = new SceneObject("Table");
        table.Transform.Position = new Vector3(1, 2, 3);
        table.Transform.EulerAngles = new Vector3(0, 90, 0);
        table.Transform.LocalScale = new Vector3(2);
        var cup = new SceneObject("Cup") { Transform = { Position = new Vector3(0, 1, 0) } };

        cup.SetParent(table);
        AssertNear(new Vector3(0, 1, 0), cup.Transform.Position);
        // The table's scale is 2, so keeping the world scale of 1 means that the cup's local scale
        // has become 0.5.
        AssertNear(Vector3.One, cup.Transform.Scale);

        cup.Transform.LocalPosition = new Vector3(0, 0, 1);
        // Local (0, 0, 1) is doubled to (0, 0, 2), turned right to (2, 0, 0) and moved by (1, 2,
        // 3), which gives (3, 2, 3).
        AssertNear(new Vector3(3, 2, 3), cup.Transform.Position);

        // Without keepWorld the local numbers stay as they are, and with no parent they are the
        // world position.
        cup.SetParent(null, keepWorld: false);
        AssertNear(new Vector3(0, 0, 1), cup.Transform.Position);
    }

    [Fact]
    public void MovingAParentMovesWhatWasReadBefore()
    {
        var body = new SceneObject("Body");
        var hand = new SceneObject("Hand", new SceneObject("Arm", body)) { Transform = { LocalPosition = Vector3.UnitX } };
        // This read matters: a world position remembered here would be out of date once the body
        // moves, two levels further up.
        AssertNear(Vector3.UnitX, hand.Transform.Position);

        body.Transform.Position = Vector3.UnitY;

        AssertNear(new Vector3(1, 1, 0), hand.Transform.Position);
    }

    [Fact]
    public void LookAtFacesTheTargetEvenStraightUp()
    {
        var head = new SceneObject("Head");
        // Straight up is the hard case, since the view direction is then parallel to the y axis
        // and gives no sideways direction. The head stands at the origin, so the normalized target
        // is the expected forward.
        foreach (var target in new[] { new Vector3(3, 1, -2), Vector3.UnitY, -Vector3.UnitZ })
        {
            head.Transform.LookAt(target);
            AssertNear(Vector3.Normalize(target), head.Transform.Forward);
        }
    }

    private static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 1e-4f) =>
        Assert.True((expected - actual).Length() < tolerance, $"Expected {expected}, got {actual}.");
}
