/*
 * Keeps a square depth texture together with the framebuffer that draws into it. Clear or CopyTo
 * makes a target ready, the caller draws, and BindTexture then offers the result to shaders. Both
 * ways of preparing leave a framebuffer bound and the viewport at the size of the square, so
 * whoever draws elsewhere afterwards must set both again.
 */
using Silk.NET.OpenGL;

namespace Mirevo.Engine.Drawing;

/// <summary>A square of depths that shaders compare with.</summary>
internal sealed unsafe class DepthTarget
{
    private readonly GL _gl;
    private readonly uint _size;
    private readonly GpuObject _texture;
    private readonly GpuObject _framebuffer;

    public DepthTarget(GraphicsDevice device, int size)
    {
        _gl = device.Gl;
        _size = (uint)size;
        _texture = new GpuObject(device, GpuKind.Texture, _gl.GenTexture());
        _gl.BindTexture(TextureTarget.Texture2D, _texture.Name);
        // The null only reserves storage; the depths are undefined until Clear or CopyTo fills
        // them.
        _gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent32f, _size, _size, 0,
            PixelFormat.DepthComponent, PixelType.Float, null);
        Set(TextureParameterName.TextureMinFilter, GLEnum.Linear);
        Set(TextureParameterName.TextureMagFilter, GLEnum.Linear);
        Set(TextureParameterName.TextureWrapS, GLEnum.ClampToEdge);
        Set(TextureParameterName.TextureWrapT, GLEnum.ClampToEdge);
        // Sampling now returns the outcome of a comparison instead of the depth, and linear
        // filtering can blend neighbouring outcomes.
        Set(TextureParameterName.TextureCompareMode, GLEnum.CompareRefToTexture);
        _framebuffer = new GpuObject(device, GpuKind.Framebuffer, _gl.GenFramebuffer());
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, _framebuffer.Name);
        _gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment,
            TextureTarget.Texture2D, _texture.Name, 0);
        // There is no colour attachment, so colour is neither written nor read.
        _gl.DrawBuffer(DrawBufferMode.None);
        _gl.ReadBuffer(ReadBufferMode.None);

        // Changes whichever texture is bound, so it may only be called after the BindTexture
        // above.
        void Set(TextureParameterName name, GLEnum value) => _gl.TexParameter(TextureTarget.Texture2D, name, (int)value);
    }

    /// <summary>Empties it, ready to be drawn into.</summary>
    public void Clear()
    {
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, _framebuffer.Name);
        _gl.Viewport(0, 0, _size, _size);
        _gl.DepthMask(true);
        _gl.Clear(ClearBufferMask.DepthBufferBit);
    }

    /// <summary>Leaves the other one ready to be drawn into.</summary>
    public void CopyTo(DepthTarget other)
    {
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _framebuffer.Name);
        _gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, other._framebuffer.Name);
        int size = (int)_size;
        // OpenGL allows only Nearest for depth. This target's size serves for both rectangles, so
        // the other must have the same size to be filled exactly.
        _gl.BlitFramebuffer(0, 0, size, size, 0, 0, size, size, ClearBufferMask.DepthBufferBit, BlitFramebufferFilter.Nearest);
        _gl.Viewport(0, 0, _size, _size);
    }

    public void BindTexture(TextureUnit unit)
    {
        _gl.ActiveTexture(unit);
        _gl.BindTexture(TextureTarget.Texture2D, _texture.Name);
    }
}
