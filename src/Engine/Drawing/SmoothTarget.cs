/*
 * Gives cameras an off-screen framebuffer and then draws its picture, smoothed, into another one.
 * Bind comes first and remakes everything when the size or the device's sample count has changed;
 * after the drawing, CopyTo mixes the samples if there are several and paints the result as a quad
 * with the Smooth shader. With samples there are two framebuffers, _drawn for the cameras and
 * _finished around a texture that the shader can read. Without them both fields hold the same one.
 */
using Silk.NET.OpenGL;

namespace Mirevo.Engine.Drawing;

/// <summary>
/// Where cameras draw before their picture goes to the screen or into a texture with its edges smoothed: by several
/// samples for each pixel on a graphics card, and by softening the finished picture where the processor draws.
/// </summary>
/// <param name="opaque">Nobody needs the picture's alpha.</param>
internal sealed class SmoothTarget(GraphicsDevice device, bool opaque) : IDisposable
{
    private readonly GL _gl = device.Gl;
    private readonly Material _copying = new(Shader.Smooth);
    private readonly Mesh _quad = MeshShapes.Quad();
    /// <summary>
    /// Owns the framebuffers and renderbuffers, but not the texture, which hangs on _copying.
    /// </summary>
    private readonly List<GpuObject> _parts = [];
    private GpuObject? _drawn;
    private GpuObject? _finished;
    private (int Width, int Height) _size;
    private uint _samples;

    /// <summary>What was drawn last is still there, and of this size.</summary>
    public bool Holds((int Width, int Height) size) => size == _size && device.Samples == _samples;

    /// <summary>Whatever is drawn next is for this picture.</summary>
    public void Bind((int Width, int Height) size)
    {
        if (!Holds(size))
        {
            // The old parts go first; the new size and sample count must be set before Create,
            // which reads them.
            Dispose();
            (_size, _samples) = (size, device.Samples);
            Create();
        }
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, _drawn!.Name);
        // Only where the alpha is free for marks and the shader softens the picture. CopyTo ends
        // this before it draws the quad.
        device.MarksTransparent = opaque && _samples == 0;
    }

    /// <summary>Fills another framebuffer, which stays bound.</summary>
    public void CopyTo(uint framebuffer)
    {
        // The quad samples the texture of _finished, which is still without this picture while the
        // cameras' samples lie in _drawn.
        if (_drawn != _finished)
            MixSamples();
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, framebuffer);
        device.MarksTransparent = false;
        device.SetState(Blending.Opaque, depthTest: false, doubleSided: true);
        var program = _copying.ProgramOn(device);
        program.Use();
        program.Apply(device, _copying);
        _quad.BuffersOn(device).Draw(_quad.Parts[0]);
    }

    public void Dispose()
    {
        foreach (var part in _parts)
            part.Dispose();
        // Bind also disposes between two sizes, so the list must be empty before Create fills it
        // again.
        _parts.Clear();
        _copying.Texture?.Dispose();
    }

    private void MixSamples()
    {
        var (width, height) = _size;
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _drawn!.Name);
        _gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, _finished!.Name);
        // Blitting from several samples to one mixes them, and OpenGL demands rectangles of equal
        // size for that.
        _gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
    }

    private void Create()
    {
        _copying.Texture = new Texture(_size.Width, _size.Height);
        _copying.SetSwitch("Softens", _samples == 0);
        _copying.SetSwitch("Marked", opaque);
        _finished = CreateFramebuffer();
        // Attaches to the framebuffer that CreateFramebuffer has just left bound, as AttachBuffer
        // does below.
        _gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0,
            TextureTarget.Texture2D, _copying.Texture.NameOn(device), 0);
        _drawn = _finished;
        if (_samples > 0)
        {
            _drawn = CreateFramebuffer();
            AttachBuffer(FramebufferAttachment.ColorAttachment0, InternalFormat.Rgba8);
        }
        // The depth goes to the framebuffer made last, which is _drawn in both cases. Its sample
        // count equals that of the colour there, as a complete framebuffer requires.
        AttachBuffer(FramebufferAttachment.DepthAttachment, InternalFormat.DepthComponent24);
    }

    private GpuObject CreateFramebuffer()
    {
        var created = new GpuObject(device, GpuKind.Framebuffer, _gl.GenFramebuffer());
        _parts.Add(created);
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, created.Name);
        return created;
    }

    private void AttachBuffer(FramebufferAttachment place, InternalFormat format)
    {
        var buffer = new GpuObject(device, GpuKind.Renderbuffer, _gl.GenRenderbuffer());
        _parts.Add(buffer);
        _gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer.Name);
        // With 0 samples this makes plain storage, so one call serves both cases.
        _gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, _samples, format, (uint)_size.Width, (uint)_size.Height);
        _gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer.Name);
    }
}
