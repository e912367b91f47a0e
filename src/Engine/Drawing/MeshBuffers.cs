/*
 * Copies a mesh into OpenGL buffers and draws index ranges of it. The constructor fills one buffer
 * with indices and one with each kind of vertex data, and records for the latter an action that
 * points vertex attributes at it. ShareWith replays those actions on a vertex array: on this
 * class's own in the constructor, and on arrays of callers, which Dispose leaves to them.
 */
using Silk.NET.OpenGL;

namespace Mirevo.Engine.Drawing;

/// <summary>A mesh on the graphics card.</summary>
internal sealed unsafe class MeshBuffers : IDisposable
{
    private readonly GL _gl;
    private readonly GpuObject _array;
    private readonly GpuObject _indices;
    private readonly List<GpuObject> _vertices = [];
    private readonly List<Action> _attributes = [];

    public MeshBuffers(GraphicsDevice device, Mesh mesh)
    {
        _gl = device.Gl;
        // Shadow indices follow the ordinary ones in the same buffer: behind 36 ordinary indices
        // the first shadow index is number 36, so a part that draws them has to count from there.
        _indices = Fill<int>(device, BufferTargetARB.ElementArrayBuffer, [.. mesh.Indices, .. mesh.ShadowIndices ?? []]);
        AddFloats(device, 0, 3, mesh.Positions);
        AddFloats(device, 1, 3, mesh.Normals);
        AddFloats(device, 2, 2, mesh.TextureCoordinates);
        if (mesh.Bones is not null && device.PosesMeshes)
            AddBones(device, mesh.Bones);
        // Made last, because ShareWith needs the index buffer and the complete list of attributes.
        _array = new GpuObject(device, GpuKind.VertexArray, _gl.GenVertexArray());
        ShareWith(_array);
    }

    public static void Draw(GL gl, GpuObject array, MeshPart part)
    {
        gl.BindVertexArray(array.Name);
        // The pointer is an offset in bytes into the bound index buffer: a part that starts at
        // index 6 starts at byte 24.
        gl.DrawElements(PrimitiveType.Triangles, (uint)part.IndexCount, DrawElementsType.UnsignedInt,
            (void*)(part.FirstIndex * sizeof(int)));
    }

    public void Draw(MeshPart part) => Draw(_gl, _array, part);

    /// <summary>Lets a vertex array read these buffers, and leaves it bound.</summary>
    public void ShareWith(GpuObject array)
    {
        _gl.BindVertexArray(array.Name);
        foreach (var attribute in _attributes)
            attribute();
        // The vertex array remembers its index buffer, so this has to come while the array is
        // bound.
        _gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _indices.Name);
    }

    public void Dispose()
    {
        _array.Dispose();
        _indices.Dispose();
        foreach (var buffer in _vertices)
            buffer.Dispose();
    }

    private void AddFloats<T>(GraphicsDevice device, uint location, int numbers, T[] values) where T : unmanaged =>
        Add(device, values, () => Point(location, numbers, VertexAttribPointerType.Float, sizeof(T), 0));

    private void AddBones(GraphicsDevice device, BoneWeights[] bones) => Add(device, bones, () =>
    {
        // BoneWeights must keep this layout: four bytes first, then four floats from byte 4 on.
        // Without normalising, bone 7 reaches the shader as 7.
        Point(3, 4, VertexAttribPointerType.UnsignedByte, sizeof(BoneWeights), 0);
        Point(4, 4, VertexAttribPointerType.Float, sizeof(BoneWeights), 4);
    });

    private void Add<T>(GraphicsDevice device, T[] values, Action point) where T : unmanaged
    {
        var buffer = Fill(device, BufferTargetARB.ArrayBuffer, values);
        _vertices.Add(buffer);
        // Deferred, since no vertex array exists yet. VertexAttribPointer takes whichever
        // ArrayBuffer is bound, hence the binding before each call.
        _attributes.Add(() =>
        {
            _gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer.Name);
            point();
        });
    }

    private void Point(uint location, int numbers, VertexAttribPointerType type, int stride, int offset)
    {
        _gl.EnableVertexAttribArray(location);
        _gl.VertexAttribPointer(location, numbers, type, false, (uint)stride, (void*)offset);
    }

    private GpuObject Fill<T>(GraphicsDevice device, BufferTargetARB target, T[] values) where T : unmanaged
    {
        var buffer = new GpuObject(device, GpuKind.Buffer, _gl.GenBuffer());
        _gl.BindVertexArray(0); // An index buffer would change the array that is bound.
        _gl.BindBuffer(target, buffer.Name);
        _gl.BufferData<T>(target, values, BufferUsageARB.StaticDraw);
        return buffer;
    }
}
