using Silk.NET.OpenGL;

namespace Mirevo.Engine.Drawing;

/// <summary>A mesh on the graphics card.</summary>
internal sealed unsafe class MeshBuffers : IDisposable
{
    private readonly GL _gl;
    private readonly GpuObject _array;
    private readonly List<GpuObject> _buffers = [];

    public MeshBuffers(GraphicsDevice device, Mesh mesh)
    {
        _gl = device.Gl;
        _array = new GpuObject(device, GpuKind.VertexArray, _gl.GenVertexArray());
        _gl.BindVertexArray(_array.Name);
        AddAttribute(device, 0, 3, mesh.Positions);
        AddAttribute(device, 1, 3, mesh.Normals);
        AddAttribute(device, 2, 2, mesh.TextureCoordinates);
        Fill(device, BufferTargetARB.ElementArrayBuffer, mesh.Indices);
    }

    public void Draw(MeshPart part)
    {
        _gl.BindVertexArray(_array.Name);
        _gl.DrawElements(PrimitiveType.Triangles, (uint)part.IndexCount, DrawElementsType.UnsignedInt,
            (void*)(part.FirstIndex * sizeof(int)));
    }

    public void Dispose()
    {
        _array.Dispose();
        foreach (var buffer in _buffers)
            buffer.Dispose();
    }

    private void AddAttribute<T>(GraphicsDevice device, uint location, int numbers, T[] values) where T : unmanaged
    {
        Fill(device, BufferTargetARB.ArrayBuffer, values);
        _gl.EnableVertexAttribArray(location);
        _gl.VertexAttribPointer(location, numbers, VertexAttribPointerType.Float, false, (uint)sizeof(T), null);
    }

    private void Fill<T>(GraphicsDevice device, BufferTargetARB target, T[] values) where T : unmanaged
    {
        var buffer = new GpuObject(device, GpuKind.Buffer, _gl.GenBuffer());
        _buffers.Add(buffer);
        _gl.BindBuffer(target, buffer.Name);
        _gl.BufferData<T>(target, values, BufferUsageARB.StaticDraw);
    }
}
