/*
 * Lets cameras render into a texture by way of a SmoothTarget. BeginDrawing binds that target, and
 * EndDrawing copies the result into a framebuffer whose colour attachment is this texture. Both
 * are created on first use and dropped in Dispose.
 */
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Mirevo.Engine.Drawing;

/// <summary>A texture that cameras draw into and surfaces show.</summary>
public sealed class RenderTexture(int width, int height) : Texture(width, height)
{
    private SmoothTarget? _smooth;
    private GpuObject? _framebuffer;

    /// <summary>The picture as it is now, for example to save it.</summary>
    public SKBitmap Read()
    {
        var device = World.Current.Services.Get<GraphicsDevice>();
        // Reads what the last EndDrawing copied; a drawing still under way is not in it. The
        // framebuffer stays bound afterwards.
        device.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, FramebufferOn(device));
        return PixelReader.Read(device.Gl, Width, Height, isScreen: false);
    }

    public override void Dispose()
    {
        _smooth?.Dispose();
        _framebuffer?.Dispose();
        (_smooth, _framebuffer) = (null, null);
        base.Dispose();
    }

    /// <summary>What is drawn from here on is for this texture, until <see cref="EndDrawing"/>.</summary>
    internal void BeginDrawing(GraphicsDevice device) => (_smooth ??= new SmoothTarget(device, opaque: false)).Bind((Width, Height));

    /// <summary>
    /// Needs a BeginDrawing before it, which creates _smooth.
    /// </summary>
    internal void EndDrawing(GraphicsDevice device)
    {
        _smooth!.CopyTo(FramebufferOn(device));
        // Overlay compares this number to notice a new picture in the same texture.
        Version++;
        // The copy reaches only level 0; without this the smaller levels would still show an
        // earlier picture.
        if (HasMipmaps)
        {
            device.Gl.BindTexture(TextureTarget.Texture2D, NameOn(device));
            device.Gl.GenerateMipmap(TextureTarget.Texture2D);
        }
    }

    /// <summary>
    /// Binds the framebuffer only when it creates it, so callers must not count on that.
    /// </summary>
    internal uint FramebufferOn(GraphicsDevice device) => (_framebuffer ??= CreateFramebuffer(device)).Name;

    private GpuObject CreateFramebuffer(GraphicsDevice device)
    {
        uint texture = NameOn(device);
        var created = new GpuObject(device, GpuKind.Framebuffer, device.Gl.GenFramebuffer());
        device.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, created.Name);
        device.Gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0,
            TextureTarget.Texture2D, texture, 0);
        return created;
    }
}
