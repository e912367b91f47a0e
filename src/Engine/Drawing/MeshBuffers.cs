using Silk.NET.OpenGL;

namespace Mirevo.Engine.Drawing;

/// <summary>A mesh on the graphics card.</summary>
internal sealed unsafe class MeshBuffers : IDisposable
{
    private readonly GL _gl;
    private readonly GpuObject _array;
    private readonly GpuObject _indices;
    private readonly List<(uint Location, int Numbers, int Stride, GpuObject Buffer)> _attributes = [];

    public MeshBuffers(GraphicsDevice device, Mesh mesh)
    {
        _gl = device.Gl;
        _indices = Fill(device, BufferTargetARB.ElementArrayBuffer, [.. mesh.Indices, .. mesh.ShadowIndices ?? []]);
        Add(device, 0, 3, mesh.Positions);
        Add(device, 1, 3, mesh.Normals);
        Add(device, 2, 2, mesh.TextureCoordinates);
        _array = new GpuObject(device, GpuKind.VertexArray, _gl.GenVertexArray());
        ShareWith(_array);
    }

    public static void Draw(GL gl, GpuObject array, MeshPart part)
    {
        gl.BindVertexArray(array.Name);
        gl.DrawElements(PrimitiveType.Triangles, (uint)part.IndexCount, DrawElementsType.UnsignedInt,
            (void*)(part.FirstIndex * sizeof(int)));
    }

    public void Draw(MeshPart part) => Draw(_gl, _array, part);

    /// <summary>Lets a vertex array read these buffers, and leaves it bound.</summary>
    public void ShareWith(GpuObject array)
    {
        _gl.BindVertexArray(array.Name);
        foreach (var (location, numbers, stride, buffer) in _attributes)
        {
            _gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer.Name);
            _gl.EnableVertexAttribArray(location);
            _gl.VertexAttribPointer(location, numbers, VertexAttribPointerType.Float, false, (uint)stride, null);
        }
        _gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indices.Name);
    }

    public void Dispose()
    {
        _array.Dispose();
        _indices.Dispose();
        foreach (var attribute in _attributes)
            attribute.Buffer.Dispose();
    }

    private void Add<T>(GraphicsDevice device, uint location, int numbers, T[] values) where T : unmanaged =>
        _attributes.Add((location, numbers, sizeof(T), Fill(device, BufferTargetARB.ArrayBuffer, values)));

    private GpuObject Fill<T>(GraphicsDevice device, BufferTargetARB target, T[] values) where T : unmanaged
    {
        var buffer = new GpuObject(device, GpuKind.Buffer, _gl.GenBuffer());
        _gl.BindVertexArray(0); // An index buffer would change the array that is bound.
        _gl.BindBuffer(target, buffer.Name);
        _gl.BufferData<T>(target, values, BufferUsageARB.StaticDraw);
        return buffer;
    }
}
