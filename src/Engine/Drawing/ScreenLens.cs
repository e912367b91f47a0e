/*
 * Enlarges a part of the screen in place, once the frame is in framebuffer 0. Paint blits the part
 * around Point into _copy, then blits that back over the same point at the size of the lens,
 * inside a border in the colour Frame. The detour is needed because the lens covers the part it
 * shows, and OpenGL leaves a blit between overlapping areas of one framebuffer undefined.
 */
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Mirevo.Engine.Drawing;

/// <summary>Shows a part of the finished frame enlarged, around the point that it enlarges. Sizes are pixels of the screen.</summary>
public sealed class ScreenLens : IDisposable
{
    private const int Line = 2;

    private RenderTexture? _copy;

    /// <summary>From the upper left corner of the screen. It lies in the middle of the lens, also at an edge.</summary>
    public Vector2 Point { get; set; }

    public Vector2 Size { get; set; }

    public float Zoom { get; set; } = 1;

    public Vector4 Frame { get; set; } = Vector4.One;

    public void Dispose()
    {
        _copy?.Dispose();
        _copy = null;
    }

    internal void Paint(GraphicsDevice device, (int Width, int Height) screen)
    {
        var gl = device.Gl;
        var lens = Around(Size);
        var part = Around(Size / Zoom);
        var seen = SKRectI.Intersect(part, new SKRectI(0, 0, screen.Width, screen.Height));
        if (seen.IsEmpty)
            return;
        // True also while _copy is null. The part's size depends on Size and Zoom alone, so moving
        // Point keeps the texture.
        if (_copy?.Width != part.Width || _copy.Height != part.Height)
        {
            Dispose();
            _copy = new RenderTexture(part.Width, part.Height);
        }
        uint copy = _copy.FramebufferOn(device);
        // Clears and blits both obey the scissor, so one left on would cut them.
        gl.Disable(EnableCap.ScissorTest);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, copy);
        Fill(new Vector4(0, 0, 0, 1)); // Beyond the edge of the screen.
        // The rectangles count rows from the top, OpenGL from the bottom: on a screen 1080 high, a
        // part from 250 to 350 starts at row 730.
        seen = SKRectI.Create(seen.Left, screen.Height - seen.Bottom, seen.Width, seen.Height);
        part = SKRectI.Create(part.Left, screen.Height - part.Bottom, part.Width, part.Height);
        // A part from -50 to 150 is seen from 0 on, so it lands at column 50 and the columns
        // before it stay black.
        Copy(0, seen, copy, SKRectI.Create(seen.Left - part.Left, seen.Top - part.Top, seen.Width, seen.Height));

        lens = SKRectI.Create(lens.Left, screen.Height - lens.Bottom, lens.Width, lens.Height);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.Enable(EnableCap.ScissorTest);
        // The clear reaches 2 pixels past the lens on each side; the blit below covers the inside
        // and leaves the rest as the border.
        gl.Scissor(lens.Left - Line, lens.Top - Line, (uint)(lens.Width + 2 * Line), (uint)(lens.Height + 2 * Line));
        Fill(Frame);
        gl.Disable(EnableCap.ScissorTest);
        Copy(copy, SKRectI.Create(part.Width, part.Height), 0, lens);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);

        void Fill(Vector4 colour)
        {
            gl.ClearColor(colour.X, colour.Y, colour.Z, colour.W);
            gl.Clear(ClearBufferMask.ColorBufferBit);
        }

        void Copy(uint from, SKRectI source, uint to, SKRectI target)
        {
            gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
            gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to);
            gl.BlitFramebuffer(source.Left, source.Top, source.Right, source.Bottom, target.Left, target.Top, target.Right, target.Bottom,
                ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Linear);
        }
    }

    private SKRectI Around(Vector2 size)
    {
        var corner = Point - size / 2;
        return SKRectI.Create((int)MathF.Round(corner.X), (int)MathF.Round(corner.Y), (int)MathF.Round(size.X), (int)MathF.Round(size.Y));
    }
}
