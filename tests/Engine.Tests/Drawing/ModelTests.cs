/*
 * Checks that model files arrive with the right places, directions, bones, shapes and normals,
 * using the rooms and people of the content folder. Tests that only read nodes and meshes need no
 * world; those that make scene objects with Instantiate create one first.
 */
using Mirevo.Engine.Animation;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Tests.Drawing;

public sealed class ModelTests
{
    [Fact]
    public void SeatsStandAndFaceAsInTheFile()
    {
        var room = ModelFile.Load(ContentFolder.PathOf("rooms/meeting_room.glb")).Nodes;
        var seat = room.Single(static node => node.Name == "Seat1");
        Assert.Equal(new Vector3(1, 0, -0.75f), seat.Position); // At -1 in the file, whose x goes the other way.
        // The two seats look opposite ways, so a mirrored or dropped rotation fails for at least
        // one of them.
        AssertNear(Vector3.UnitZ, Vector3.Transform(Vector3.UnitZ, seat.Rotation));
        AssertNear(-Vector3.UnitZ, Vector3.Transform(Vector3.UnitZ, room.Single(static node => node.Name == "UserSeat").Rotation));
    }

    [Fact]
    public void APersonBringsBonesShapesAndNoObjectsForThem()
    {
        using var world = new TestWorld();
        var model = ModelFile.Load(ContentFolder.PathOf("people/samuel.glb"));
        var face = model.Nodes.Single(static node => node.Name == "Face");
        Assert.Contains("viseme_aa", face.Mesh!.Shapes.Select(static shape => shape.Name));
        Assert.Contains("Head", face.Skin!.Bones);
        Assert.Equal("Neck", model.Instantiate().Get<Skeleton>()["Head"].Parent?.Name);
        // Only the three meshes become children. Bones such as "Neck" are found through the
        // Skeleton.
        Assert.Equal(["Face", "Head", "Body"], model.Instantiate().Children.Select(static child => child.Name));
    }

    [Fact]
    public void TheBoxAroundAPersonFollowsTheBones()
    {
        using var world = new TestWorld();
        var head = ModelFile.Load(ContentFolder.PathOf("people/samuel.glb")).Instantiate().GetChild("Head").Get<SkinnedMeshRenderer>();
        Assert.InRange(head.Bounds.Max.Y, 1.8f, 2);
        // Bones that all sit 1 m lower must take the box down by 1 m, from 1.8-2 to 0.8-1,
        // although the mesh is unchanged.
        head.Bones = new Lowered();
        Assert.InRange(head.Bounds.Max.Y, 0.8f, 1);
    }

    /// <summary>Its light is painted on. Another material on it takes light as people do.</summary>
    [Fact]
    public void ARoomCanBeLit()
    {
        var table = ModelFile.Load(ContentFolder.PathOf("rooms/meeting_room.glb")).Nodes.Single(static node => node.Name == "Table").Mesh!;
        float top = table.Bounds.Max.Y;
        Assert.All(table.Normals, static normal => Assert.Equal(1, normal.Length(), 0.001f));
        // Some corners at the very top must point straight up and none may point down, which would
        // happen if the normals were turned over. Corners on the rim may also point sideways.
        Assert.Contains(table.Positions.Zip(table.Normals), vertex => vertex.First.Y == top && vertex.Second.Y > 0.99f);
        Assert.DoesNotContain(table.Positions.Zip(table.Normals), vertex => vertex.First.Y == top && vertex.Second.Y < 0);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.001f, $"{expected} expected, {actual} found");

    private sealed class Lowered : IBoneSource
    {
        /// <summary>
        /// Each bone gets the same matrix, so the whole mesh moves as one piece whatever its
        /// weights are.
        /// </summary>
        private readonly Matrix4x4[] _matrices = [.. Enumerable.Repeat(Matrix4x4.CreateTranslation(0, -1, 0), 56)];

        public ReadOnlySpan<Matrix4x4> Matrices => _matrices;
    }
}
