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
internal sealed class GpuObject : IDisposable
{
    private readonly GraphicsDevice _device;
    private readonly GpuKind _kind;
    private readonly long _bytes;

    /// <param name="bytes">What it takes. The collector sees only this small object, and would let much gather.</param>
    public GpuObject(GraphicsDevice device, GpuKind kind, uint name, long bytes = 0)
    {
        (_device, _kind, Name, _bytes) = (device, kind, name, bytes);
        if (bytes > 0)
            GC.AddMemoryPressure(bytes);
    }

    ~GpuObject() => Drop();

    public uint Name { get; }

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        Drop();
    }

    private void Drop()
    {
        _device.Drop(_kind, Name);
        if (_bytes > 0)
            GC.RemoveMemoryPressure(_bytes);
    }
}
