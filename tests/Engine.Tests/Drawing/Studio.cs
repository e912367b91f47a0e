using System.Collections.Concurrent;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.Timing;
using SkiaSharp;

namespace Mirevo.Engine.Tests.Drawing;

/// <summary>A world that is really drawn, at 200 x 100 pixels, with a camera at the origin that looks along z.</summary>
internal sealed class Studio : IDisposable
{
    // OpenGL and SDL want one thread for all tests.
    private static readonly Lazy<BlockingCollection<Action>> _tests = new(StartThread);

    private readonly ManualTime _time = new();

    private Studio()
    {
        Host = new Host(new WindowOptions { Offscreen = true, Width = 200, Height = 100 }, _time);
        Host.World.StopsOnErrors = true;
        Log.Sink = Lines.Add;
        var eyes = new SceneObject("Eyes") { Tag = Camera.MainTag };
        Camera = eyes.Add<Camera>();
        Camera.Background = new Vector4(0, 0, 1, 1);
    }

    public Host Host { get; }

    public Camera Camera { get; }

    public List<LogLine> Lines { get; } = [];

    /// <summary>Runs a test on the thread that draws.</summary>
    public static Task Run(Action<Studio> test)
    {
        var done = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        _tests.Value.Add(() =>
        {
            try
            {
                using var studio = new Studio();
                test(studio);
                done.SetResult();
            }
            catch (Exception error)
            {
                done.SetException(error);
            }
        });
        return done.Task;
    }

    /// <summary>A mesh in one plain colour, two metres in front of the camera.</summary>
    public static MeshRenderer Show(Mesh mesh, Vector4 colour)
    {
        var renderer = new SceneObject(mesh.Name).Add<MeshRenderer>();
        renderer.Transform.Position = new Vector3(0, 0, 2);
        renderer.Mesh = mesh;
        renderer.Materials = [new Material(Shader.Unlit) { Colour = colour }];
        return renderer;
    }

    public void RunFrame()
    {
        _time.Advance(1 / 60.0);
        Host.RunFrame();
    }

    /// <summary>Draws a frame and gives what the screen shows.</summary>
    public SKBitmap Draw()
    {
        _time.Advance(1 / 60.0);
        Host.World.RunFrame();
        return Host.Renderer.ReadScreen();
    }

    public void Dispose()
    {
        Log.Sink = null;
        Host.Dispose();
    }

    private static BlockingCollection<Action> StartThread()
    {
        var tests = new BlockingCollection<Action>();
        new Thread(() =>
        {
            foreach (var test in tests.GetConsumingEnumerable())
                test();
        })
        { IsBackground = true, Name = "Studio" }.Start();
        return tests;
    }
}
