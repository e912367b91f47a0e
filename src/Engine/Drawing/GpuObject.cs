namespace Mirevo.Engine.Drawing;

internal enum GpuKind
{
    Texture,
    Buffer,
    VertexArray,
    Framebuffer,
    Renderbuffer,
}

/// <summary>Owns one OpenGL object. What nobody disposes of goes when the garbage collector finds it.</summary>
internal sealed class GpuObject(GraphicsDevice device, GpuKind kind, uint name) : IDisposable
{
    ~GpuObject() => device.Drop(kind, name);

    public uint Name => name;

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        device.Drop(kind, name);
    }
}
