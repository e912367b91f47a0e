using Mirevo.Engine.Input;
using SDL;
using Silk.NET.OpenGL;
using SkiaSharp;
using static SDL.SDL3;

namespace Mirevo.Engine.Hosting;

public sealed record WindowOptions
{
    public string Title { get; init; } = "Mirevo";

    public int Width { get; init; } = 1280;

    public int Height { get; init; } = 720;

    /// <summary>A picture for docks and lists of windows, which show a sign of their own without one.</summary>
    public Stream? Icon { get; init; }

    /// <summary>Draws without any display: for tests, benchmarks and pictures.</summary>
    public bool Offscreen { get; init; }

    /// <summary>Waits for the screen at each swap.</summary>
    public bool VerticalSync { get; init; } = true;
}

/// <summary>No window could be opened; the message tells the person why.</summary>
public sealed class NoDisplayException(string message) : Exception(message);

/// <summary>The native window with its OpenGL 3.3 context. All calls stay on the thread that made it.</summary>
public sealed unsafe class Window : IDisposable
{
    private const SDL_InitFlags Systems = SDL_InitFlags.SDL_INIT_VIDEO | SDL_InitFlags.SDL_INIT_GAMEPAD;

    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private readonly bool _isOffscreen;
    private SDL_Cursor* _cursor;

    public Window(WindowOptions options)
    {
        _isOffscreen = options.Offscreen;
        if (_isOffscreen)
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        SDL_SetAppMetadata(options.Title, null, options.Title); // Or desktops take it for "dotnet".
        Check(SDL_Init(Systems), "No display was found");
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_FRAMEBUFFER_SRGB_CAPABLE, 0);
        // With alpha, some desktops would let the window behind shine through.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_ALPHA_SIZE, 0);
        var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE
            | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        var (width, height) = options.Offscreen ? (options.Width, options.Height) : FitToScreen(options);
        _window = SDL_CreateWindow(options.Title, width, height, flags);
        Check(_window != null, "No window could be opened");
        if (options.Icon is { } icon)
            ShowIcon(icon);
        _context = SDL_GL_CreateContext(_window);
        Check(_context != null, "OpenGL 3.3 is missing");
        SDL_GL_SetSwapInterval(options.VerticalSync ? 1 : 0);
        Gl = GL.GetApi(static name => SDL_GL_GetProcAddress(name));
    }

    /// <summary>Every window event, in order, before the frame's input state is made from them.</summary>
    public event Action<SDL_Event>? Received;

    public GL Gl { get; }

    public SDL_Window* Handle => _window;

    /// <summary>Size in pixels, which high-density screens have more of than <see cref="Size"/> says.</summary>
    public (int Width, int Height) PixelSize
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(_window, &width, &height);
            return (width, height);
        }
    }

    /// <summary>Size in the units of mouse positions.</summary>
    public (int Width, int Height) Size
    {
        get
        {
            int width, height;
            SDL_GetWindowSize(_window, &width, &height);
            return (width, height);
        }
        set => SDL_SetWindowSize(_window, value.Width, value.Height);
    }

    public void ShowCursor(MouseCursor cursor)
    {
        var before = _cursor;
        _cursor = SDL_CreateSystemCursor(cursor switch
        {
            MouseCursor.Hand => SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER,
            MouseCursor.Text => SDL_SystemCursor.SDL_SYSTEM_CURSOR_TEXT,
            _ => SDL_SystemCursor.SDL_SYSTEM_CURSOR_DEFAULT,
        });
        SDL_SetCursor(_cursor);
        SDL_DestroyCursor(before);
    }

    public void PumpEvents()
    {
        SDL_Event received;
        while (SDL_PollEvent(&received))
            Received?.Invoke(received);
    }

    /// <summary>The next frame brings nothing new.</summary>
    internal bool KeepsPicture { get; set; }

    public void Swap()
    {
        if (KeepsPicture)
        {
            KeepsPicture = false;
            return;
        }
        SDL_GL_SwapWindow(_window);
        // A screen would wait for the picture; without one, frames would only pile up.
        if (_isOffscreen)
            Gl.Finish();
    }

    /// <summary>Draws into another window and shows that, without waiting for its screen.</summary>
    internal void DrawInto(SDL_Window* other, Action<GL> draw)
    {
        int interval;
        SDL_GL_GetSwapInterval(&interval);
        SDL_GL_MakeCurrent(other, _context);
        SDL_GL_SetSwapInterval(0);
        draw(Gl);
        SDL_GL_SwapWindow(other);
        SDL_GL_MakeCurrent(_window, _context);
        SDL_GL_SetSwapInterval(interval);
    }

    public void Dispose()
    {
        Gl.Dispose();
        SDL_DestroyCursor(_cursor);
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(Systems); // Sound may go on.
    }

    private void ShowIcon(Stream file)
    {
        using var codec = SKCodec.Create(file);
        using var picture = SKBitmap.Decode(codec, new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        var surface = SDL_CreateSurfaceFrom(
            picture.Width, picture.Height, SDL_PIXELFORMAT_RGBA32, picture.GetPixels(), picture.RowBytes);
        SDL_SetWindowIcon(_window, surface); // Which keeps a copy.
        SDL_DestroySurface(surface);
    }

    private static (int Width, int Height) FitToScreen(WindowOptions options)
    {
        SDL_Rect free;
        return SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free)
            ? (Math.Min(options.Width, free.w), Math.Min(options.Height, free.h))
            : (options.Width, options.Height);
    }

    private static void Check(bool succeeded, string problem)
    {
        if (!succeeded)
            throw new NoDisplayException($"{problem}: {SDL_GetError()}");
    }
}
