/*
 * Checks that bones and blend shapes move vertices alike whether the processor or the shader poses
 * the mesh, which Device.PosesMeshes switches. Simple cases use Flag, a square of two bones whose
 * corners land on known pixels; the others use a whole person from a file. Bone matrices come from
 * the small Bones source, so a test decides the pose itself. Pictures have 200 x 100 pixels and a
 * blue background, so blue means that nothing was drawn there.
 */
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Scenes;
using SkiaSharp;

namespace Mirevo.Engine.Tests.Drawing;

public sealed class PoseTests
{
    /// <summary>A square whose right half hangs on the second bone; its shape moves the upper left corner.</summary>
    private static Mesh Flag(byte second = 1) => new()
    {
        Name = "Flag",
        Positions = [new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0), new(-1, -1, 0)],
        Normals = [-Vector3.UnitZ, -Vector3.UnitZ, -Vector3.UnitZ, -Vector3.UnitZ],
        TextureCoordinates = new Vector2[4],
        Indices = [0, 1, 2, 0, 2, 3],
        Parts = [new MeshPart(0, 6)],
        Bones = [On(0), On(second), On(second), On(0)],
        Shapes = [new BlendShape("Dent", [0], [new Vector3(1, 0, 0)])],
    };

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public Task BonesAndShapesMoveVertices(bool byShader) => Studio.Run(studio =>
    {
        studio.Host.Renderer.Device.PosesMeshes = byShader;
        studio.Camera.FlatHeight = 4; // 25 pixels to the metre.
        var flag = new SceneObject("Flag").Add<SkinnedMeshRenderer>();
        flag.Transform.Position = new Vector3(0, 0, 2);
        flag.Mesh = Flag();
        flag.Materials = [new Material(Shader.Unlit) { Colour = new Vector4(1, 0, 0, 1) }];
        // The square spans columns 75 to 125 and rows 25 to 75. The two places lie just inside
        // opposite corners.
        AssertRed(studio, (80, 30), (120, 70));

        // The right corners move 2 m or 50 pixels, which stretches the flag to column 175. The
        // left ones stay, so column 80 is still red.
        flag.Bones = new Bones([Matrix4x4.Identity, Matrix4x4.CreateTranslation(2, 0, 0)]);
        AssertRed(studio, (80, 30), (170, 70));

        // Pulls the upper left corner to the right, so the edge passes by (80, 30) and leaves it
        // blue.
        flag.Shapes[0] = 90;
        using var dented = studio.Draw();
        Assert.Equal(SKColors.Blue, dented.GetPixel(80, 30));
    });

    /// <summary>Rigs of other makers have more than ours.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(70)]
    public Task ARigMayHaveMoreBonesThanShadersTake(byte second) => Studio.Run(studio =>
    {
        studio.Host.Renderer.Device.PosesMeshes = true;
        studio.Camera.FlatHeight = 4;
        var flag = new SceneObject("Flag").Add<SkinnedMeshRenderer>();
        flag.Transform.Position = new Vector3(0, 0, 2);
        // The right half hangs on bone 1 or bone 70 of a rig of 80. Both must give the same
        // picture, even when the shader is asked to pose and the number is too high for it.
        flag.Mesh = Flag(second);
        flag.Materials = [new Material(Shader.Unlit) { Colour = new Vector4(1, 0, 0, 1) }];
        var bones = Enumerable.Repeat(Matrix4x4.Identity, 80).ToArray();
        bones[second] = Matrix4x4.CreateTranslation(2, 0, 0);
        flag.Bones = new Bones(bones);
        AssertRed(studio, (80, 30), (170, 70));
    });

    [Fact]
    public Task APersonLooksTheSamePosedByProcessorAndByShader() => Studio.Run(static studio =>
    {
        studio.Camera.Transform.Position = new Vector3(0, 1.5f, 0);
        var person = ModelFile.Load(ContentFolder.PathOf("people/anna.glb"));
        using var byProcessor = Draw(byShader: false);
        using var byShader = Draw(byShader: true);
        int different = 0;
        // Goes through the picture row by row: i % 200 is the column and i / 200 the row.
        for (int i = 0; i < 200 * 100; i++)
            different += Distance(byProcessor.GetPixel(i % 200, i / 200), byShader.GetPixel(i % 200, i / 200)) > 30 ? 1 : 0;
        Assert.InRange(different, 0, 20); // Some edges fall into the next pixel.
        // Two empty pictures would be equal as well, so one pixel must show the person.
        Assert.NotEqual(SKColors.Blue, byShader.GetPixel(130, 45));

        SKBitmap Draw(bool byShader)
        {
            studio.Host.Renderer.Device.PosesMeshes = byShader;
            var shown = person.Instantiate();
            shown.Transform.Place(new Vector3(0, 0, 1), Angles.FromEuler(0, 180, 0));
            foreach (var renderer in shown.FindAllInChildren<SkinnedMeshRenderer>())
            {
                // A turn of 0.2 for each bone, so that a mesh left unposed would differ.
                renderer.Bones = new Bones([.. Enumerable.Repeat(Matrix4x4.CreateRotationZ(0.2f), 56)]);
                // Not every mesh has this shape; a negative index skips it.
                if (renderer.Shapes.IndexOf("jawOpen") is >= 0 and var jaw)
                    renderer.Shapes[jaw] = 100;
                renderer.Mesh!.Dispose(); // Its buffers differ with the way of posing.
            }
            var picture = studio.Draw();
            // Removes the person so that the second picture does not show both.
            shown.DestroyNow();
            return picture;
        }
    });

    [Fact]
    public Task APersonIsPortrayedBeforeTheFirstFrame() => Studio.Run(static studio =>
    {
        ModelFile.Load(ContentFolder.PathOf("people/anna.glb")).Instantiate().Transform.Position = new Vector3(0, -1.5f, 1);
        studio.Camera.Target = new RenderTexture(64, 64);
        // Draws at once, with no frame before it in which the bones could have been prepared.
        studio.Host.Renderer.Draw(studio.Camera);
        using var picture = studio.Camera.Target.Read();
        Assert.NotEqual(SKColors.Blue, picture.GetPixel(32, 32));
    });

    /// <summary>
    /// Adds up the differences of three channels, so the limit of 30 above is for all of them
    /// together. Alpha is left out.
    /// </summary>
    private static int Distance(SKColor one, SKColor other) =>
        Math.Abs(one.Red - other.Red) + Math.Abs(one.Green - other.Green) + Math.Abs(one.Blue - other.Blue);

    /// <summary>
    /// The whole weight is on the first of four bones; the other three zeros have no effect.
    /// </summary>
    private static BoneWeights On(byte bone) => new(bone, 0, 0, 0, Vector4.UnitX);

    /// <summary>
    /// Takes one picture for all places. Red must match exactly, which holds because the material
    /// is unlit.
    /// </summary>
    private static void AssertRed(Studio studio, params (int X, int Y)[] places)
    {
        using var picture = studio.Draw();
        Assert.All(places, place => Assert.Equal(SKColors.Red, picture.GetPixel(place.X, place.Y)));
    }

    private sealed class Bones(Matrix4x4[] matrices) : IBoneSource
    {
        public ReadOnlySpan<Matrix4x4> Matrices => matrices;
    }
}
