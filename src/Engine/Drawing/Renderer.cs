using Mirevo.Engine.Hosting;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Mirevo.Engine.Drawing;

/// <summary>Draws a world: its cameras by their order, and then the flat pictures over them.</summary>
public sealed class Renderer : IDisposable
{
    private readonly World _world;
    private readonly Window _window;
    private readonly DrawingSet _set;
    private readonly Lighting _lighting;
    private readonly CameraPainter _painter;

    public Renderer(World world, Window window)
    {
        _world = world;
        _window = window;
        _set = DrawingSet.Of(world);
        Device = world.Services.Add(new GraphicsDevice(window.Gl));
        _lighting = new Lighting(world, Device);
        _painter = new CameraPainter(world, Device, _lighting);
        Overlay = new Overlay(Device);
        MeasureScreen();
        world.Phases.Input += MeasureScreen;
        world.Phases.Drawing += DrawFrame;
    }

    /// <summary>Raised before a camera draws, in time to change it or what it sees.</summary>
    public event Action<Camera>? CameraDraws;

    public GraphicsDevice Device { get; }

    public Overlay Overlay { get; }

    /// <summary>Draws one camera now; it may be disabled.</summary>
    public void Draw(Camera camera)
    {
        CameraDraws?.Invoke(camera);
        if (camera.Target is { } target)
            target.BindAsTarget(Device);
        else
            Device.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        _painter.Paint(camera);
    }

    /// <summary>
    /// What the screen shows, after this frame was drawn and before it ends: wait for <see cref="Timing.Wait.EndOfFrame"/>.
    /// </summary>
    public SKBitmap ReadScreen()
    {
        Device.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        return PixelReader.Read(Device.Gl, _set.ScreenSize.Width, _set.ScreenSize.Height, lowestFirst: true);
    }

    public SKBitmap Read(RenderTexture texture)
    {
        texture.BindAsTarget(Device);
        return PixelReader.Read(Device.Gl, texture.Width, texture.Height, lowestFirst: false);
    }

    public void Dispose()
    {
        _world.Phases.Input -= MeasureScreen;
        _world.Phases.Drawing -= DrawFrame;
    }

    /// <summary>Before the frame begins, so that all of it sees the same size.</summary>
    private void MeasureScreen() => _set.ScreenSize = _window.PixelSize;

    private void DrawFrame()
    {
        Device.DeleteDropped();
        _set.Cameras.Sort(static (one, other) => one.Order.CompareTo(other.Order));
        _lighting.Prepare();
        ClearScreen();
        // By index: who hears of a camera may add another.
        for (int i = 0; i < _set.Cameras.Count; i++)
            Draw(_set.Cameras[i]);
        Device.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        Overlay.Paint(_set.ScreenSize);
    }

    /// <summary>Menus may stand there without any camera, and the last frame must not shine through them.</summary>
    private void ClearScreen()
    {
        Device.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        Device.Gl.ClearColor(0, 0, 0, 1);
        Device.Gl.Clear(ClearBufferMask.ColorBufferBit);
    }
}
