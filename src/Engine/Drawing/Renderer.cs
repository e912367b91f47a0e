using Mirevo.Engine.Hosting;
using SDL;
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
    private readonly SmoothTarget _screen;
    private bool _isInFrame;
    private Camera? _still;
    private double _drawnAt;
    private bool _isUncovered;
    private bool _isAsBefore;

    public Renderer(World world, Window window)
    {
        _world = world;
        _window = window;
        _set = DrawingSet.Of(world);
        Device = world.Services.Add(new GraphicsDevice(window.Gl));
        _lighting = new Lighting(world, Device);
        _painter = new CameraPainter(world, Device, _lighting);
        _screen = new SmoothTarget(Device, opaque: true);
        Overlay = new Overlay(Device, _set);
        MeasureScreen();
        window.Received += NoticeUncovering;
        world.Phases.Input += BeginFrame;
        world.Phases.Drawing += DrawFrame;
    }

    /// <summary>Raised before a camera draws, in time to change it or what it sees.</summary>
    public event Action<Camera>? CameraDraws;

    public GraphicsDevice Device { get; }

    public Overlay Overlay { get; }

    /// <summary>Lies over everything else; null for none. Whoever sets it disposes of it.</summary>
    public ScreenLens? Lens { get; set; }

    /// <summary>Draws a camera into its target now; it may be disabled.</summary>
    public void Draw(Camera camera)
    {
        if (camera.IsStill && camera == _still && _screen.Holds(_set.ScreenSize))
            return;
        if (!_isInFrame)
            _lighting.Prepare(exact: true);
        CameraDraws?.Invoke(camera);
        if (camera.Target is not { } target)
        {
            _screen.Bind(_set.ScreenSize);
            _painter.Paint(camera);
            _still = camera.IsStill ? camera : null;
            return;
        }
        target.BeginDrawing(Device);
        _painter.Paint(camera);
        target.EndDrawing(Device);
    }

    /// <summary>
    /// What the screen shows, after this frame was drawn and before it ends: wait for <see cref="Timing.Wait.EndOfFrame"/>.
    /// </summary>
    public SKBitmap ReadScreen()
    {
        if (_isAsBefore)
            Paint(); // The window has shown that picture, and it is gone from here.
        Device.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        return PixelReader.Read(Device.Gl, _set.ScreenSize.Width, _set.ScreenSize.Height, isScreen: true);
    }

    /// <summary>Null where only one display is connected. Whoever opens it disposes of it.</summary>
    public SecondScreen? OpenSecondScreen() => SecondScreen.Open(_window);

    public void Dispose()
    {
        _window.Received -= NoticeUncovering;
        _world.Phases.Input -= BeginFrame;
        _world.Phases.Drawing -= DrawFrame;
    }

    private void BeginFrame()
    {
        if (_isAsBefore)
            Overlay.Forget();
        _isAsBefore = false;
        MeasureScreen();
    }

    /// <summary>Before the frame begins, so that all of it sees the same size.</summary>
    private void MeasureScreen()
    {
        var (width, height) = _window.PixelSize;
        _set.ScreenSize = (Math.Max(1, width), Math.Max(1, height)); // Some systems give none to a hidden window.
    }

    private void DrawFrame()
    {
        Device.DeleteDropped();
        _isAsBefore = IsAsShown();
        _window.KeepsPicture = _isAsBefore;
        if (!_isAsBefore)
            Paint();
    }

    private void Paint()
    {
        _isAsBefore = _isUncovered = false;
        _drawnAt = _world.Clock.UnscaledTime;
        _lighting.Prepare(exact: _set.Cameras.Exists(static camera => camera.IsStill));
        _isInFrame = true;
        DrawCameras();
        _isInFrame = false;
        Overlay.Paint(_set.ScreenSize);
        Lens?.Paint(Device, _set.ScreenSize);
    }

    /// <summary>Another window lay over ours, or it was hidden: what it showed may be lost.</summary>
    private void NoticeUncovering(SDL_Event received) =>
        _isUncovered |= received.Type is SDL_EventType.SDL_EVENT_WINDOW_EXPOSED;

    /// <summary>Nothing in sight has changed. Once a second it is drawn all the same, should the system have lost the picture.</summary>
    private bool IsAsShown()
    {
        if (_isUncovered || _still is null || Lens is not null || !_screen.Holds(_set.ScreenSize) || _world.Clock.UnscaledTime - _drawnAt > 1)
            return false;
        foreach (var camera in _set.Cameras)
        {
            if (!camera.IsStill || camera != _still)
                return false;
        }
        return _set.Cameras.Count > 0 && Overlay.IsAsShown;
    }

    private void DrawCameras()
    {
        _set.Cameras.Sort(static (one, other) => one.Order.CompareTo(other.Order));
        bool anyOnScreen = false;
        // By index: who hears of a camera may add another.
        for (int i = 0; i < _set.Cameras.Count; i++)
        {
            Draw(_set.Cameras[i]);
            anyOnScreen |= _set.Cameras[i].Target is null;
        }
        if (anyOnScreen)
        {
            _screen.CopyTo(0);
            return;
        }
        Device.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        Device.Gl.ClearColor(0, 0, 0, 1);
        Device.Gl.Clear(ClearBufferMask.ColorBufferBit);
    }
}
