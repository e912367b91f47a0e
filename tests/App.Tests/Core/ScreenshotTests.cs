/*
 * Takes real pictures with an offscreen Host and checks their pixels, file names and effect on
 * running time. The constructor builds a scene with one orange wall that fills the right half of
 * the view, so a pixel on the left shows the background and one on the right the wall. Time is
 * moved by hand through Run, and the pictures go to a temporary folder that Dispose removes.
 */
using System.Collections;
using System.Text.RegularExpressions;
using Mirevo.Core.Launching;
using Mirevo.Core.Screenshots;
using Mirevo.DevTools;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Timing;
using Mirevo.Launch;
using SkiaSharp;

namespace Mirevo.App.Tests.Core;

/// <summary>
/// xUnit does not run tests of one collection in parallel with each other.
/// </summary>
[Collection(nameof(WindowApp))]
public sealed class ScreenshotTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("mirevo-pictures-").FullName;
    private readonly ManualTime _time = new();
    private readonly Host _host;
    private readonly SceneObject _eyes;

    public ScreenshotTests()
    {
        _host = new Host(new WindowOptions { Offscreen = true }, _time);
        ApplicationCore.AddTo(_host.World, ApplicationFolders.Below(_folder), new LaunchContext());
        _eyes = new SceneObject("Eyes");
        // The camera is switched off, so pictures have to come out without its being enabled.
        _eyes.Add<Camera>().Enabled = false;
        var wall = new SceneObject("Wall").Add(new MeshRenderer
        {
            Mesh = MeshShapes.Quad(2, 2),
            Materials = [new Material(Shader.Unlit) { Colour = new Vector4(1, 0.5f, 0, 1) }],
        });
        wall.Transform.Position = new Vector3(1, 0, 2); // Fills the right half.
    }

    public void Dispose()
    {
        // The host goes first, since its application folders lie below the one deleted next.
        _host.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void ATransparentPictureHasOnlyWhatWasThere()
    {
        var camera = _eyes.Add(new SimpleCameraScreenshot { SaveFolder = _folder });
        Run(0.1);
        using var picture = SKBitmap.Decode(camera.GetScreenshotData(100, 100, Vector4.Zero));
        Assert.Equal(new SKColor(0, 0, 0, 0), picture.GetPixel(10, 50));
        var covered = picture.GetPixel(75, 50);
        Assert.Equal((255, 255), (covered.Red, covered.Alpha));
        // Half of 255 is 127.5; the range leaves room for rounding.
        Assert.InRange(covered.Green, 126, 129);
    }

    [Fact]
    public void EachFormatGivesAFileAndTimeGoesOnAfterwardsEvenIfNoneCouldBeWritten()
    {
        // The first format has a suffix, which comes before the size in the file name. The second
        // has none, so its name goes from the prefix straight to "16x16" and sorts first, as
        // digits come before letters in ordinal order.
        var formats = new ScreenshotOutputFormats(
            new() { Suffix = "store", Resolution = new Vector2(64, 32) }, new() { Alpha = true, Resolution = new Vector2(16, 16) });
        _eyes.Add(new SimpleCameraScreenshot { SaveFolder = _folder, FilenamePrefix = "shot", ScreenshotFormats = formats }).Snapshot();
        Run(0.5);
        string[] names = [.. Directory.GetFiles(_folder, "*.png").Select(static file => Path.GetFileName(file)!).Order(StringComparer.Ordinal)];
        Assert.Equal(2, names.Length);
        Assert.Matches(new Regex(@"^shot_16x16_\d{4}-\d\d-\d\d_\d{4}\.png$"), names[0]);
        Assert.StartsWith("shot_store_64x32_", names[1], StringComparison.Ordinal);
        Assert.Equal(1, _host.World.Clock.TimeScale);

        // A file stands where the folder should be, so no picture can be written; the time scale
        // must be 1 again all the same.
        string file = Path.Combine(_folder, "a file");
        File.WriteAllText(file, "in the way");
        _eyes.Add(new SimpleCameraScreenshot { SaveFolder = file, ScreenshotFormats = formats }).Snapshot();
        Run(0.5);
        Assert.Equal(1, _host.World.Clock.TimeScale);
    }

    /// <summary>Their head is on a layer of its own, and what plays meanwhile goes on.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void APictureFromTheLearnersPlaceIsNotTakenOutOfTheirHead(bool isFilm)
    {
        // The wall plays the part of the learner's head: it moves to a layer that the learner's
        // camera leaves out.
        _host.World.Scenes.FindObject("Wall")!.Layer = Layers.AvatarFP;
        var learner = new SceneObject("Learner") { Tag = Camera.MainTag }.Add<Camera>();
        learner.LayerMask = ~Layers.MaskOf(Layers.AvatarFP);
        var steps = new SceneObject("Steps").Add<Canvas>();
        // The routine runs on the object that the film mode gets both as overlay and as sequencer,
        // so its end shows that taking the picture did not stop it.
        var playing = steps.StartRoutine(PlayCR());
        Run(0.1);
        var camera = _eyes.Add(new SimpleCameraScreenshot { FromMainCamera = !isFilm, ScreenshotFormats = new(new ScreenshotOutputFormats.Format { Resolution = new(100, 100) }) });
        var film = _eyes.Add(new DebugFilmMode { OverlayCanvas = steps.Object, SequencerObj = steps.Object, FilmCamera = camera, Folder = _folder });
        Run(0.1);
        if (isFilm)
            film.TakeScreenshot();
        else
            camera.SnapshotTo(Path.Combine(_folder, "view.png"));
        using var picture = SKBitmap.Decode(Assert.Single(Directory.GetFiles(_folder, "*.png")));
        // Equal colours on both sides mean that the wall is not in the picture.
        Assert.Equal(picture.GetPixel(10, 50), picture.GetPixel(75, 50));
        Run(2);
        Assert.True(playing.IsDone);
    }

    private static IEnumerator PlayCR()
    {
        yield return Wait.Seconds(1);
    }

    /// <summary>
    /// Moves the clock by 0.05 seconds before each frame, so 0.1 gives two frames. Over longer
    /// spans rounding can add one more.
    /// </summary>
    private void Run(double seconds)
    {
        for (double left = seconds; left > 0; left -= 0.05)
        {
            _time.Advance(0.05);
            _host.RunFrame();
        }
    }
}
