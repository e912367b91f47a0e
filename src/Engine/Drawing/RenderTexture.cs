using Silk.NET.OpenGL;

namespace Mirevo.Engine.Drawing;

/// <summary>A texture that cameras draw into and surfaces show.</summary>
public sealed class RenderTexture(int width, int height) : Texture(width, height)
{
    private GpuObject? _framebuffer;
    private GpuObject? _depth;

    public override void Dispose()
    {
        _framebuffer?.Dispose();
        _depth?.Dispose();
        (_framebuffer, _depth) = (null, null);
        base.Dispose();
    }

    internal void BindAsTarget(GraphicsDevice device)
    {
        if (_framebuffer is null)
            Create(device);
        device.Gl.BindFramebuffer(FramebufferTarget.Framebuffer, _framebuffer!.Name);
    }

    private void Create(GraphicsDevice device)
    {
        var gl = device.Gl;
        uint colour = NameOn(device);
        _depth = new GpuObject(device, GpuKind.Renderbuffer, gl.GenRenderbuffer());
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, _depth.Name);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.DepthComponent24, (uint)Width, (uint)Height);
        _framebuffer = new GpuObject(device, GpuKind.Framebuffer, gl.GenFramebuffer());
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _framebuffer.Name);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0,
            TextureTarget.Texture2D, colour, 0);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment,
            RenderbufferTarget.Renderbuffer, _depth.Name);
    }
}
