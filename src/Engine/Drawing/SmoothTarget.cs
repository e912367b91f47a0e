using Silk.NET.OpenGL;

namespace Mirevo.Engine.Drawing;

/// <summary>
/// Where cameras draw before their picture goes to the screen or into a texture with its edges smoothed: by several
/// samples for each pixel on a graphics card, and by softening the finished picture where the processor draws.
/// </summary>
/// <param name="opaque">Nobody needs the picture's alpha.</param>
internal sealed class SmoothTarget(GraphicsDevice device, bool opaque) : IDisposable
{
    private const uint Samples = 4;

    private readonly GL _gl = device.Gl;
    private readonly Material _softening = new(Shader.Smooth);
    private readonly Mesh _quad = MeshShapes.Quad();
    private GpuObject? _framebuffer;
    private GpuObject? _colour;
    private GpuObject? _depth;
    private (int Width, int Height) _size;

    public void Bind((int Width, int Height) size)
    {
        if (size != _size)
        {
            Dispose();
            _size = size;
            Create();
        }
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, _framebuffer!.Name);
        device.MarksTransparent = opaque && device.IsSoftware;
    }

    /// <summary>Fills another framebuffer, which stays bound.</summary>
    public void CopyTo(uint framebuffer)
    {
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        device.MarksTransparent = false;
        if (device.IsSoftware)
        {
            Soften();
            return;
        }
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _framebuffer!.Name);
        var (width, height) = _size;
        _gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, framebuffer);
    }

    public void Dispose()
    {
        _framebuffer?.Dispose();
        _colour?.Dispose();
        _depth?.Dispose();
        _softening.Texture?.Dispose();
    }

    private void Soften()
    {
        device.SetState(Blending.Opaque, depthTest: false, doubleSided: true);
        var program = _softening.ProgramOn(device);
        program.Use();
        program.Apply(device, _softening);
        _quad.BuffersOn(device).Draw(_quad.Parts[0]);
    }

    private void Create()
    {
        _framebuffer = new GpuObject(device, GpuKind.Framebuffer, _gl.GenFramebuffer());
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, _framebuffer.Name);
        _depth = AttachBuffer(FramebufferAttachment.DepthAttachment, InternalFormat.DepthComponent24);
        if (!device.IsSoftware)
        {
            _colour = AttachBuffer(FramebufferAttachment.ColorAttachment0, InternalFormat.Rgba8);
            return;
        }
        _softening.SetSwitch("Marked", opaque);
        _softening.Texture = new Texture(_size.Width, _size.Height);
        _gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0,
            TextureTarget.Texture2D, _softening.Texture.NameOn(device), 0);
    }

    private GpuObject AttachBuffer(FramebufferAttachment place, InternalFormat format)
    {
        var buffer = new GpuObject(device, GpuKind.Renderbuffer, _gl.GenRenderbuffer());
        _gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer.Name);
        uint samples = device.IsSoftware ? 0 : Samples;
        _gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, samples, format, (uint)_size.Width, (uint)_size.Height);
        _gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer.Name);
        return buffer;
    }
}
