/*
 * Checks what PhysicsSpace.Cast hits and how far away, for single shapes, for rows of boxes and
 * for a real room model. The shapes are shared by two theories, one with the collider at the
 * origin and one below a moved, turned and enlarged parent. For the room, Nearest works out the
 * expected distance by trying the triangles one after another. A miss counts as distance 0 on both
 * sides of a comparison.
 */
using Jitter2.LinearMath;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Physics;
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Tests.Physics;

public sealed class RayTests : IDisposable
{
    private readonly TestWorld _test = new();

    public void Dispose() => _test.Dispose();

    /// <summary>
    /// A new set is built on each access, so the two theories do not share colliders that are
    /// already attached to an object. The box 3 deep begins at z = -1.5, which is 3.5 from -5. The
    /// sphere at height 0.6 begins at -0.8, the root of 1 - 0.36, hence 4.2. The capsule's height
    /// includes its caps: at 0.8 the ray is 0.3 up the cap, the root of 0.25 - 0.09 is 0.4, hence
    /// 4.6.
    /// </summary>
    public static TheoryData<Collider, float, float> Shapes => new()
    {
        // Along z from 5 m in front, at a height: how far until it is hit; 0 for a miss.
        { new BoxCollider { Size = new(1, 2, 3) }, 0.9f, 3.5f },
        { new BoxCollider { Size = new(1, 2, 3) }, 1.1f, 0 },
        { new BoxCollider { Size = new(1, 2, 3), Centre = new(0, 1, -1) }, 1.9f, 2.5f },
        { new SphereCollider { Radius = 1 }, 0, 4 },
        { new SphereCollider { Radius = 1 }, 0.6f, 4.2f },
        { new SphereCollider { Radius = 1 }, 1.01f, 0 },
        { new CapsuleCollider { Radius = 0.5f, Height = 2 }, 0.4f, 4.5f },
        { new CapsuleCollider { Radius = 0.5f, Height = 2 }, 0.8f, 4.6f },
        { new CapsuleCollider { Radius = 0.5f, Height = 2 }, 1.01f, 0 },
        { new MeshCollider { Mesh = MeshShapes.Box(1, 2, 3) }, 0.9f, 3.5f },
        { new MeshCollider { Mesh = MeshShapes.Box(1, 2, 3) }, 1.1f, 0 },
        { new HullCollider { Mesh = MeshShapes.Box(1, 2, 3) }, 0.9f, 3.5f },
        { new HullCollider { Mesh = MeshShapes.Quad(1, 2) }, 0.9f, 5 },
    };

    [Theory]
    [MemberData(nameof(Shapes), DisableDiscoveryEnumeration = true)]
    public void ARayEndsOnTheNearSide(Collider collider, float height, float distance)
    {
        new SceneObject("Shape").Add(collider);
        var hit = Cast(new(0, height, -5), Vector3.UnitZ);
        Assert.Equal(distance, hit?.Distance ?? 0, 0.001f);
        if (hit is { } found)
        {
            Assert.Equal(height, found.Point.Y, 0.001f);
            // The normal points against the ray, which flies towards positive z.
            Assert.True(found.Normal.Z < 0);
        }
    }

    [Theory]
    [MemberData(nameof(Shapes), DisableDiscoveryEnumeration = true)]
    public void ShapesMoveTurnAndGrowWithTheirObject(Collider collider, float height, float distance)
    {
        var parent = new SceneObject("Parent");
        // The ray below starts 10 m from the parent, twice the 5 m of the table, so each distance
        // doubles. The box 3 deep now reaches 3 m towards the start, and 10 - 3 = 7 is twice 3.5.
        parent.Transform.Place(new(10, 0, 0), Angles.FromEuler(0, 90, 0));
        parent.Transform.LocalScale = new(2);
        new SceneObject("Shape", parent).Add(collider);
        // What was along z lies along x now, at twice the size.
        var hit = Cast(new(0, height * 2, 0), Vector3.UnitX);
        Assert.Equal(distance * 2, hit?.Distance ?? 0, 0.001f);
    }

    [Fact]
    public void TheNearestCountsWhateverTheOrder()
    {
        // Made before the nearer box, so a search that stopped at its first hit would return the
        // wrong one.
        var far = Box("Far", new(0, 0, 8));
        var near = Box("Near", new(0, 0, 4));
        Box("Behind", new(0, 0, -4));
        Assert.Equal(near, Cast(Vector3.Zero, Vector3.UnitZ)?.Collider.Object);
        // Switched off and then destroyed: both take a box out of the way of rays, and the one
        // behind the origin never counts.
        near.ActiveSelf = false;
        Assert.Equal(far, Cast(Vector3.Zero, Vector3.UnitZ)?.Collider.Object);
        far.DestroyNow();
        Assert.Null(Cast(Vector3.Zero, Vector3.UnitZ));
    }

    [Fact]
    public void RaysLeaveOutWhatTheyShould()
    {
        var around = Box("Around the origin", Vector3.Zero);
        Box("Ignored", new(0, 0, 2)).Layer = Layers.IgnoreRays;
        Box("Trigger", new(0, 0, 4)).Get<Collider>().IsTrigger = true;
        Box("Person", new(0, 0, 6)).Layer = Layers.Avatar;
        var wall = Box("Wall", new(0, 0, 8));
        var space = PhysicsSpace.Of(_test.World);

        // Without further arguments the ray passes the box it starts in, the IgnoreRays layer and
        // the trigger, but it does stop at an avatar.
        Assert.Equal("Person", space.Cast(Vector3.Zero, Vector3.UnitZ)?.Collider.Object.Name);
        // A mask given by the caller replaces the default one, so IgnoreRays has to be named again
        // here.
        uint noPeople = ~Layers.MaskOf(Layers.IgnoreRays, Layers.Avatar);
        Assert.Equal(wall, space.Cast(Vector3.Zero, Vector3.UnitZ, layers: noPeople)?.Collider.Object);
        Assert.Equal("Trigger", space.Cast(Vector3.Zero, Vector3.UnitZ, triggers: true)?.Collider.Object.Name);
        // The person at 6 m is out of reach, and the trigger at 4 m does not count unless asked
        // for.
        Assert.Null(space.Cast(Vector3.Zero, Vector3.UnitZ, length: 5));
        // The same box that was passed from within is hit when the ray comes from outside.
        Assert.Equal(around, space.Cast(new(0, 0, -3), Vector3.UnitZ)?.Collider.Object);
    }

    [Fact]
    public void ARayMeetsTheRoomWhereItIsDrawn()
    {
        var room = ModelFile.Load(ContentFolder.PathOf("rooms/meeting_room.glb")).Instantiate();
        MeshCollider.AddBelow(room);
        var seat = room.GetChild("UserSeat").Transform;
        var eyes = seat.ToWorldPoint(new(0.1f, 1.2f, 0));
        // Straight down from a point 0.7 in front of the eyes, where the table top should be,
        // facing up.
        var down = Cast(eyes + seat.Forward * 0.7f, -Vector3.UnitY);
        Assert.Equal("Table", down?.Collider.Object.Name);
        Assert.True(down?.Normal.Y > 0.9f);

        // Every triangle, one by one, must agree with the tree.
        var random = new Random(1);
        for (int i = 0; i < 100; i++)
        {
            // Not of length 1, and passed to Cast like that, while Nearest gets it normalised.
            // Their agreement shows that Cast measures distance in world units whatever the length
            // of the direction.
            var way = new Vector3(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f, random.NextSingle() - 0.5f);
            Assert.Equal(Nearest(room, eyes, Vector3.Normalize(way)), Cast(eyes, way)?.Distance ?? 0, 0.001f);
        }
    }

    private static float Nearest(SceneObject room, Vector3 origin, Vector3 direction)
    {
        float nearest = float.MaxValue;
        foreach (var renderer in room.FindAllInChildren<MeshRenderer>())
        {
            var toWorld = renderer.Transform.ToWorld;
            // Corners are moved into the world before the test, so the distances need no
            // conversion from the scale of the object.
            var corners = renderer.Mesh!.Indices.Select(index => Vector3.Transform(renderer.Mesh.Positions[index], toWorld));
            foreach (var corner in corners.Chunk(3))
            {
                var triangle = new JTriangle(corner[0], corner[1], corner[2]);
                // Both sides of a triangle count, as culling is off, and what lies behind the
                // origin is left out.
                if (triangle.RayIntersect(origin, direction, JTriangle.CullMode.None, out _, out float distance) && distance > 0)
                    nearest = Math.Min(nearest, distance);
            }
        }
        // Gives 0 for a miss, to match what the caller makes of a Cast that returns null.
        return nearest == float.MaxValue ? 0 : nearest;
    }

    private static SceneObject Box(string name, Vector3 place)
    {
        var box = new SceneObject(name);
        box.Transform.LocalPosition = place;
        box.Add<BoxCollider>();
        return box;
    }

    private RayHit? Cast(Vector3 origin, Vector3 direction) => PhysicsSpace.Of(_test.World).Cast(origin, direction);
}
