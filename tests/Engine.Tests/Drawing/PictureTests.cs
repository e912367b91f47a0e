/*
 * Draws small scenes and compares single pixels of the result. Studio.Run hands each test a studio
 * with a camera and a host; the test sets up objects, calls Draw for a picture and reads pixels
 * from it, with (100, 50) as the middle and blue where nothing is. Exact comparison is used for
 * plain colours, AssertNear where light or blending may round differently. Several tests depend on
 * the number of frames drawn, because overlay items last for one frame and still cameras keep
 * their picture.
 */
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Drawing.Models;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Scenes;
using SkiaSharp;

namespace Mirevo.Engine.Tests.Drawing;

public sealed class PictureTests
{
    private static readonly Vector4 _red = new(1, 0, 0, 1);
    private static readonly Vector4 _green = new(0, 1, 0, 1);
    private static readonly SKColor _background = new(0, 0, 255);

    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    public Task TheMeetingRoomIsLitAsDesigned(uint samples) => Studio.Run(studio =>
    {
        // The places below lie within surfaces, so smoothing of edges must not change their
        // colours.
        studio.Host.Renderer.Device.Samples = samples;
        var room = ModelFile.Load(ContentFolder.PathOf("rooms/meeting_room.glb")).Instantiate();
        // The camera takes its place from the seat and is then raised to eye height. The local
        // position has to be set after the parent, since it is measured from it.
        studio.Camera.Object.SetParent(room.GetChild("UserSeat"), keepWorld: false);
        studio.Camera.Transform.LocalPosition = new Vector3(0, 1.27f, 0);
        using var picture = studio.Draw();
        AssertNear(new SKColor(207, 212, 205), picture.GetPixel(60, 30)); // The wall,
        AssertNear(new SKColor(17, 18, 19), picture.GetPixel(127, 42)); // the screen on it,
        AssertNear(new SKColor(222, 202, 171), picture.GetPixel(60, 97)); // the table,
        AssertNear(new SKColor(35, 42, 41), picture.GetPixel(66, 44)); // and the sign for a logo, which is on the left.
    });

    [Fact]
    public Task ALensShowsTheCornerOfTheScreenInItsMiddlePanelsIncluded() => Studio.Run(static studio =>
    {
        studio.Host.Renderer.Overlay.Add(new OverlayItem(null, SKRect.Create(0, 90, 10, 10)) { Colour = _red });
        // The lens lies around the lower left corner of the screen, so only its upper right
        // quarter is visible, 20 pixels each way.
        using var lens = new ScreenLens { Point = new Vector2(0, 100), Size = new Vector2(40), Zoom = 2, Frame = _green };
        studio.Host.Renderer.Lens = lens;
        using var picture = studio.Draw();
        // Red reaches 10 pixels from the corner, and 20 at zoom 2, so 17 is red only if the
        // overlay is enlarged too. The frame follows at 21, and at 24 the lens is over.
        Assert.Equal(SKColors.Red, picture.GetPixel(17, 83)); // Twice as far from the corner as the square reaches.
        Assert.Equal(new SKColor(0, 255, 0), picture.GetPixel(21, 90));
        Assert.Equal(_background, picture.GetPixel(24, 90));
    });

    [Fact]
    public async Task APictureThatWasLoadedWhereNothingDrawsIsUnpackedLater()
    {
        using var red = new SKBitmap(8, 8);
        red.Erase(SKColors.Red);
        using var file = red.Encode(SKEncodedImageFormat.Png, 100);
        // Decoded before Studio.Run, so the texture first meets a renderer when the quad is drawn.
        var texture = TextureFile.Decode(file.AsSpan(), mipmaps: true, repeats: false);
        await Studio.Run(studio =>
        {
            Studio.Show(MeshShapes.Quad(), Vector4.One).Materials[0].Texture = texture;
            using var picture = studio.Draw();
            Assert.Equal(SKColors.Red, picture.GetPixel(100, 50));
        });
    }

    [Fact]
    public Task WhatNobodySeesIsNotDrawn() => Studio.Run(static studio =>
    {
        var ahead = Studio.Show(MeshShapes.Box(), _red);
        var behind = Studio.Show(MeshShapes.Box(), _red);
        behind.Transform.Position = new Vector3(0, 0, -2);
        var hidden = Studio.Show(MeshShapes.Box(), _green);
        hidden.Object.Layer = 5;
        // All layers but the fifth.
        studio.Camera.LayerMask = ~(1u << 5);
        using var picture = studio.Draw();
        Assert.Equal(SKColors.Red, picture.GetPixel(100, 50));
        // Read after drawing, since drawing decides it: one is in view, one is behind the camera
        // and one is on a masked layer.
        Assert.Equal((true, false, false), (ahead.IsVisible, behind.IsVisible, hidden.IsVisible));
    });

    [Theory]
    [InlineData(false, 1, 255, 0)]
    [InlineData(false, 0.5f, 128, 128)]
    [InlineData(true, 1, 0, 255)]
    public Task FrontThingsCoverOthersUnlessThoseAreOnTop(bool onTop, float alpha, int red, int green) => Studio.Run(studio =>
    {
        // The green quad is the farther one. It wins only when it is always on top; otherwise red
        // covers it, or at alpha 0.5 leaves half of each, 128 and 128.
        Studio.Show(MeshShapes.Quad(), _green).Materials[0].AlwaysOnTop = onTop;
        var front = Studio.Show(MeshShapes.Quad(), _red with { W = alpha });
        front.Transform.Position = new Vector3(0, 0, 1);
        front.Materials[0].Blending = alpha < 1 ? Blending.Transparent : Blending.Opaque;
        using var picture = studio.Draw();
        AssertNear(new SKColor((byte)red, (byte)green, 0), picture.GetPixel(100, 50));
    });

    [Fact]
    public Task SurfacesShowACamerasPictureUpright() => Studio.Run(static studio =>
    {
        var thing = Studio.Show(MeshShapes.Quad(), _red);
        thing.Transform.Position = new Vector3(0, 100.3f, 2); // Above the middle of the second camera's picture.
        var second = new SceneObject("Second").Add<Camera>();
        // 100 m up, so that the first camera sees neither this camera's thing nor its surroundings
        // directly.
        second.Transform.Position = new Vector3(0, 100, 0);
        // Drawn before the studio's camera, so the texture is filled when the surface shows it in
        // the same picture.
        second.Order = -1;
        second.Target = new RenderTexture(64, 64);
        var surface = Studio.Show(MeshShapes.Quad(2, 2), Vector4.One);
        surface.Materials[0].Texture = second.Target;
        using var picture = studio.Draw();
        // The thing is 0.3 m above the middle, so red belongs above row 50. In a picture turned
        // upside down the two checks would fail.
        AssertNear(SKColors.Red, picture.GetPixel(100, 40));
        AssertNear(new SKColor(153, 163, 173), picture.GetPixel(100, 70));
    });

    [Fact]
    public Task WhoHearsThatACameraDrawsCanStillChangeThePicture() => Studio.Run(static studio =>
    {
        var quad = Studio.Show(MeshShapes.Quad(), _red);
        // The colour changes after drawing has begun, so materials must be read after this event
        // and not before.
        studio.Host.Renderer.CameraDraws += _ => quad.Materials[0].Colour = _green;
        using var picture = studio.Draw();
        // Lime is the full green of 255; SKColors.Green has only 128.
        Assert.Equal(SKColors.Lime, picture.GetPixel(100, 50));
    });

    [Fact]
    public Task AStillCameraKeepsItsPictureUntilSomethingElseIsDrawn() => Studio.Run(static studio =>
    {
        var quad = Studio.Show(MeshShapes.Quad(), _red);
        studio.Camera.IsStill = true;
        Assert.Equal(SKColors.Red, Middle(studio));
        quad.Materials[0].Colour = _green;
        // The new colour alone does not make a still camera draw again.
        Assert.Equal(SKColors.Red, Middle(studio));
        new SceneObject("Second").Add(new Camera { Order = 1, Clear = ClearMode.Depth });
        // The picture in which the second camera first appears is not checked. The one after it
        // must show the new colour.
        Middle(studio);
        Assert.Equal(SKColors.Lime, Middle(studio));
    });

    [Fact]
    public Task WhereNothingMovesAPictureCanStillBeTakenAndNewsAreSeenAtOnce() => Studio.Run(static studio =>
    {
        studio.Camera.IsStill = true;
        // Several equal frames, after which there is nothing new to draw.
        for (int i = 0; i < 3; i++)
        {
            studio.Host.Renderer.Overlay.Cover(_red, 0);
            studio.RunFrame();
        }
        // A cover lasts for one frame and must be given again each time. The last check below
        // gives none and finds the background.
        studio.Host.Renderer.Overlay.Cover(_red, 0);
        Assert.Equal(SKColors.Red, Middle(studio));
        studio.Host.Renderer.Overlay.Cover(_green, 0);
        Assert.Equal(SKColors.Lime, Middle(studio));
        Assert.Equal(_background, Middle(studio));
    });

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 2)]
    public Task ShadowsOfManyFollowWithinTwoFramesAndAtOnceInAPictureThatIsKept(bool kept, int frames) => Studio.Run(studio =>
    {
        new SceneObject("Sun").Add<Sun>(); // Shines along z, as the camera looks.
        var wall = Studio.Show(MeshShapes.Quad(4, 4), Vector4.One);
        wall.Transform.Position = new Vector3(0, 0, 5);
        wall.Materials = [new Material(Shader.Lit)];
        Studio.Show(MeshShapes.Box(), _red).Transform.Position = new Vector3(1.5f, 0, 1); // The room begins here.
        var audience = new SceneObject("Audience") { Layer = 5 };
        // The camera does not see the audience itself, only the shadow it throws on the wall.
        studio.Camera.LayerMask = ~(1u << 5);
        for (int i = 0; i < 20; i++)
            audience.Add(new SkinnedMeshRenderer { Mesh = MeshShapes.Box(), Materials = wall.Materials });
        audience.Transform.Position = new Vector3(0, 0, 3);
        var shaded = Middle(studio);
        // Lifts the audience out of the light's way, so its shadow should leave the middle of the
        // wall.
        audience.Transform.Position = new Vector3(0, 50, 3);
        studio.Camera.IsStill = kept;
        // Middle draws the last frame itself, so only the ones before it run here: none for the
        // kept picture, one for the other.
        for (int i = 1; i < frames; i++)
            studio.RunFrame();
        Assert.True(Middle(studio).Red > shaded.Red + 10);
    });

    [Fact]
    public Task AMirrorShowsTheFrontsOfThings() => Studio.Run(static studio =>
    {
        // Mirrored, what stands on the left is on the right.
        Studio.Show(MeshShapes.Quad(), _red).Transform.Position = new Vector3(-1, 0, 2);
        // Reflects the world at x = 0 before the view applies. Mirroring reverses the winding of
        // triangles, so fronts would pass for backs if that were not allowed for. The quad moves
        // from column 57 to 200 - 57 = 143.
        studio.Camera.OwnView = Matrix4x4.CreateReflection(new Plane(-1, 0, 0, 0)) * studio.Camera.View;
        using var picture = studio.Draw();
        Assert.Equal((_background, SKColors.Red), (picture.GetPixel(57, 50), picture.GetPixel(143, 50)));
    });

    [Fact]
    public Task PicturesOffTheScreenCanHaveAClearBackground() => Studio.Run(static studio =>
    {
        Studio.Show(MeshShapes.Quad(), _red with { W = 0.5f }).Materials[0].Blending = Blending.Transparent;
        studio.Camera.Background = Vector4.Zero;
        studio.Camera.Target = new RenderTexture(50, 50);
        // Draws this one camera into its texture without running a frame.
        studio.Host.Renderer.Draw(studio.Camera);
        using var picture = studio.Camera.Target.Read();
        Assert.Equal(0, picture.GetPixel(2, 2).Alpha);
        // The red stays at 255 and only alpha is halved: the colour must not be darkened by the
        // clear background.
        AssertNear(new SKColor(255, 0, 0, 128), picture.GetPixel(25, 25));
    });

    [Fact]
    public Task AFadeCoversRoomAndPanelsButNoPopup() => Studio.Run(static studio =>
    {
        var overlay = studio.Host.Renderer.Overlay;
        overlay.Add(new OverlayItem(null, SKRect.Create(100, 0, 50, 50)) { Colour = _green, Order = 20 }); // The popup.
        // Its order of 10 puts it over the panel, which has none given, and under the popup with
        // 20. The order of adding is mixed on purpose and must not matter.
        overlay.Cover(new Vector4(0, 0, 0, 0.5f), order: 10);
        overlay.Add(new OverlayItem(null, SKRect.Create(0, 0, 50, 50)) { Colour = _red, Clip = SKRect.Create(0, 0, 50, 25) });
        using var picture = studio.Draw();
        AssertNear(new SKColor(128, 0, 0), picture.GetPixel(20, 10));
        // Row 40 lies in the panel but below its clip at 25, so the half-dark background shows.
        AssertNear(new SKColor(0, 0, 128), picture.GetPixel(20, 40));
        AssertNear(SKColors.Lime, picture.GetPixel(120, 40));
        using var next = studio.Draw();
        Assert.Equal(_background, next.GetPixel(20, 10));
    });

    [Fact]
    public Task ARenderersOwnMaterialLeavesTheOthersAlone() => Studio.Run(static studio =>
    {
        var left = Studio.Show(MeshShapes.Quad(), _red);
        var right = Studio.Show(MeshShapes.Quad(), _red);
        (left.Transform.Position, right.Transform.Position) = (new Vector3(-1, 0, 2), new Vector3(1, 0, 2));
        right.Materials = left.Materials;
        right.OwnMaterial().Colour = _green;
        // A second call must return the same copy and not make another one.
        Assert.Same(right.OwnMaterial(), right.Materials[0]);
        using var picture = studio.Draw();
        Assert.Equal((SKColors.Red, SKColors.Lime), (picture.GetPixel(57, 50), picture.GetPixel(143, 50)));
    });

    /// <summary>
    /// Each call draws a new picture, so calls count as frames in tests of what is kept.
    /// </summary>
    private static SKColor Middle(Studio studio)
    {
        using var picture = studio.Draw();
        return picture.GetPixel(100, 50);
    }

    /// <summary>
    /// Allows 10 of 255 in the channel that differs most, alpha included.
    /// </summary>
    private static void AssertNear(SKColor expected, SKColor actual)
    {
        int distance = Math.Max(Math.Max(Math.Abs(expected.Red - actual.Red), Math.Abs(expected.Green - actual.Green)),
            Math.Max(Math.Abs(expected.Blue - actual.Blue), Math.Abs(expected.Alpha - actual.Alpha)));
        Assert.True(distance <= 10, $"{expected} expected, {actual} found");
    }
}
