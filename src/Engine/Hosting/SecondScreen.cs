/*
 * Covers a display other than the main window's with a borderless window and copies pictures into
 * it. Open picks the display and may return null; Show then draws through the main window's OpenGL
 * context, so that window has to outlive the calls to Show.
 */
using Mirevo.Engine.Drawing;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Mirevo.Engine.Hosting;

/// <summary>A picture all over a further display, while the window goes on showing the world.</summary>
public sealed unsafe class SecondScreen : IDisposable
{
    private readonly Window _main;
    private readonly SDL_Window* _window;

    private SecondScreen(Window main, SDL_Rect place)
    {
        _main = main;
        Size = (place.w, place.h);
        _window = SDL_CreateWindow("Mirevo", place.w, place.h, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_BORDERLESS | SDL_WindowFlags.SDL_WINDOW_NOT_FOCUSABLE);
        SDL_SetWindowPosition(_window, place.x, place.y);
    }

    public (int Width, int Height) Size { get; }

    /// <returns>Null where only one display is connected.</returns>
    public static SecondScreen? Open(Window main)
    {
        using var displays = SDL_GetDisplays();
        var first = SDL_GetDisplayForWindow(main.Handle);
        // Without a list of displays the comparison with null is false, and the method returns
        // null.
        for (int i = 0; i < displays?.Count; i++)
        {
            SDL_Rect place;
            // A display whose bounds cannot be read is passed over for the next one.
            if (displays[i] != first && SDL_GetDisplayBounds(displays[i], &place))
                return new SecondScreen(main, place);
        }
        return null;
    }

    public void Show(RenderTexture picture, GraphicsDevice device)
    {
        // Framebuffers belong to one context. This name stays valid inside DrawInto because that
        // switches the window but keeps the context; framebuffer 0 is then the other window's.
        uint source = picture.FramebufferOn(device);
        _main.DrawInto(_window, gl =>
        {
            gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, source);
            gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
            // Textures have their first row above, screens below.
            gl.BlitFramebuffer(0, picture.Height, picture.Width, 0, 0, 0, Size.Width, Size.Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Linear);
        });
    }

    public void Dispose() => SDL_DestroyWindow(_window);
}
