/*
 * Renders a camera into a texture of its own and writes the result as PNG files, one for each
 * configured format. Snapshot builds the file names itself, while SnapshotTo takes a path; both
 * end in TakeScreenshot, which borrows the camera, lets GetScreenshotData draw and encode, and
 * then restores what it changed. CaptureCamera must be set by then, from outside or by OnCreate,
 * and the two snapshot methods check this before they go on.
 */
using System.Collections;
using System.Globalization;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Timing;
using SkiaSharp;

namespace Mirevo.Core.Screenshots;

/// <summary>Takes PNG pictures with a camera, in one or several formats.</summary>
public sealed class SimpleCameraScreenshot : Component
{
    /// <summary>Null for the one on its own object.</summary>
    public Camera? CaptureCamera { get; set; }

    public string SaveFolder { get; init; } = "";

    public string FilenamePrefix { get; init; } = "";

    /// <summary>Shows what the learner sees.</summary>
    public bool FromMainCamera { get; init; }

    public ScreenshotOutputFormats ScreenshotFormats { get; init; } = new();

    /// <summary>Time stands still while the pictures are taken, one after the other.</summary>
    public bool RecalcUI { get; init; } = true;

    public static string GetFilePath(string folderPath, string fileNamePrefix, ScreenshotOutputFormats.Format format)
    {
        // Prefix "unit", suffix "small" and 512 by 512 give a name that starts with
        // unit_small_512x512_; an empty part adds no underscore. The time stops at minutes, so
        // formats of one snapshot need different suffixes or resolutions to get files of their
        // own.
        string prefix = string.Concat(new[] { fileNamePrefix, format.Suffix }.Where(static part => part.Length > 0).Select(static part => $"{part}_"));
        string time = World.Current.Clock.LocalNow.ToString("yyyy-dd-MM_HHmm", CultureInfo.InvariantCulture);
        return Path.Combine(folderPath, string.Create(
            CultureInfo.InvariantCulture, $"{prefix}{format.Resolution.X}x{format.Resolution.Y}_{time}.png"));
    }

    /// <summary>A picture for each format.</summary>
    public void Snapshot()
    {
        if (!HasCamera())
            return;
        // With RecalcUI this returns before the files exist, because the routine first waits for
        // the end of a frame. Otherwise they are written before it returns.
        if (RecalcUI)
            StartRoutine(SnapshotCR());
        else
            ScreenshotFormats.Formats.ToList().ForEach(TakeNamed);
    }

    /// <summary>Only for a single format: all others would go into the same file.</summary>
    public void SnapshotTo(string filePath)
    {
        if (HasCamera() && ScreenshotFormats.Formats is [var only])
            TakeScreenshot(only, filePath);
    }

    public void TakeScreenshot(ScreenshotOutputFormats.Format format, string filePath)
    {
        var camera = CaptureCamera!;
        // GetScreenshotData puts back only the target and the clear mode, so the background has to
        // be remembered here along with the view.
        var (position, rotation, view, background) = (camera.Transform.Position, camera.Transform.Rotation, camera.FieldOfView, camera.Background);
        uint layers = camera.LayerMask;
        // Without a main camera the picture shows the capture camera's own view.
        if (FromMainCamera && Camera.Main is { } main)
        {
            camera.Transform.Place(main.Transform.Position, main.Transform.Rotation);
            (camera.FieldOfView, camera.LayerMask) = (main.FieldOfView, main.LayerMask);
        }
        var (width, height) = ((int)format.Resolution.X, (int)format.Resolution.Y);
        // A background of (1, 0, 0, 0) is drawn as (1, 0, 0, 1): only Alpha makes it see-through.
        byte[] picture = GetScreenshotData(width, height, format.Alpha ? Vector4.Zero : format.BackgroundColor with { W = 1 });
        camera.Transform.Place(position, rotation);
        (camera.FieldOfView, camera.Background, camera.LayerMask) = (view, background, layers);
        // A disk error is logged by TryWrite and does not keep the next formats from being taken.
        if (SafeFile.TryWrite(filePath, picture))
            MVLogger.Info("Screenshots", $"Screenshot taken to {filePath}");
    }

    /// <summary>A PNG file. Where the background lets everything through, so does the picture.</summary>
    public byte[] GetScreenshotData(int width, int height, Vector4 backgroundColor)
    {
        var camera = CaptureCamera!;
        var (target, clear) = (camera.Target, camera.Clear);
        // The texture is disposed when this method ends, so the camera must have its former target
        // back by then.
        using var texture = new RenderTexture(width, height);
        (camera.Target, camera.Clear, camera.Background) = (texture, ClearMode.Colour, backgroundColor);
        World.Services.Get<Renderer>().Draw(camera);
        using var picture = texture.Read();
        (camera.Target, camera.Clear) = (target, clear);
        return picture.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    protected override void OnCreate() => CaptureCamera ??= Object.Find<Camera>();

    private bool HasCamera()
    {
        if (CaptureCamera is null)
            Log.Error("Screenshots", "captureCamera is null");
        return CaptureCamera is not null;
    }

    private void TakeNamed(ScreenshotOutputFormats.Format format) =>
        TakeScreenshot(format, GetFilePath(SaveFolder, FilenamePrefix, format));

    /// <summary>
    /// Restores the time scale to 0 instead of 1 during a hard pause, so that a snapshot does not
    /// end that pause.
    /// </summary>
    private IEnumerator SnapshotCR()
    {
        World.Clock.TimeScale = 0;
        try
        {
            foreach (var format in ScreenshotFormats.Formats)
            {
                yield return Wait.EndOfFrame;
                TakeNamed(format);
            }
        }
        finally
        {
            // Also after a failure, or nothing would ever move again.
            World.Clock.TimeScale = AppSettings.HardPaused ? 0 : 1;
        }
    }
}
