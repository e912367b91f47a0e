using Mirevo.Engine.Hosting;
using Mirevo.Engine.Timing;
using SkiaSharp;

namespace Mirevo.SceneBrowser;

/// <summary>Draws a scene without a display.</summary>
internal static class Snapshot
{
    /// <param name="options">
    /// The size in pixels, such as 1280x720, and steps to take before. Names of further pictures may stand between these, and
    /// times to wait, such as 5s.
    /// </param>
    public static void Save(DemoScene scene, string path, string[] options)
    {
        var (width, height) = options.Select(ReadSize).FirstOrDefault(static size => size is not null) ?? (1280, 720);
        var time = new ManualTime();
        using var host = new Host(new WindowOptions { Offscreen = true, Width = width, Height = height }, time);
        scene.Build(host.World);
        RunSecond(host, time);
        foreach (string option in options.Where(static option => ReadSize(option) is null))
        {
            if (Path.GetExtension(option) is ".png" or ".jpg")
            {
                Save(host, option);
                continue;
            }
            if (option[^1] == 's' && int.TryParse(option[..^1], out int seconds))
            {
                for (int i = 0; i < seconds; i++)
                    RunSecond(host, time);
                continue;
            }
            scene.Steps.First(step => step.Label == option).Run();
            RunSecond(host, time);
        }
        Save(host, path);
    }

    private static void Save(Host host, string path)
    {
        using var picture = host.Renderer.ReadScreen();
        using var file = File.Create(path);
        picture.Encode(file, path.EndsWith(".jpg", StringComparison.Ordinal) ? SKEncodedImageFormat.Jpeg : SKEncodedImageFormat.Png, 90);
    }

    private static (int Width, int Height)? ReadSize(string option) =>
        option.Split('x') is [var width, var height] && int.TryParse(width, out int w) && int.TryParse(height, out int h)
            ? (w, h)
            : null;

    /// <summary>Time for what comes in to have come in.</summary>
    private static void RunSecond(Host host, ManualTime time)
    {
        for (int i = 0; i < 30; i++)
        {
            time.Advance(1 / 30.0);
            host.World.RunFrame();
            Thread.Sleep(30); // Models load in the background, which the scene's clock does not count.
        }
    }
}
