/*
 * Holds one renderer's posed copy of a mesh. The vertex array takes over the mesh's shared
 * buffers, but positions and normals come from a buffer that Pose rewrites. Update compares bones
 * and weights with the kept copies to decide whether Pose runs, and Draw uses whatever was posed
 * last.
 */
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Mirevo.Engine.Drawing;

/// <summary>A mesh that the processor poses anew for each change, in buffers of one renderer's own.</summary>
internal sealed unsafe class PosedBuffers : IDisposable
{
    private readonly GL _gl;
    private readonly Mesh _mesh;
    private readonly MeshPoser _poser;
    private readonly GpuObject _array;
    private readonly GpuObject _vertices;
    private Matrix4x4[] _bones = [];
    private float[] _weights = [];
    private bool _posed;

    public PosedBuffers(GraphicsDevice device, Mesh mesh)
    {
        _gl = device.Gl;
        _mesh = mesh;
        _poser = new MeshPoser(mesh);
        _array = new GpuObject(device, GpuKind.VertexArray, _gl.GenVertexArray());
        _vertices = new GpuObject(device, GpuKind.Buffer, _gl.GenBuffer());
        // Comes before the pointers below, which are recorded in the bound vertex array and must
        // have the last word on attributes 0 and 1.
        mesh.BuffersOn(device).ShareWith(_array);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertices.Name);
        _gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, (uint)sizeof(PosedVertex), null);
        // Starts one Vector3 into each PosedVertex, so the layout of that struct must match.
        _gl.VertexAttribPointer(1, 3, VertexAttribPointerType.Float, false, (uint)sizeof(PosedVertex), (void*)sizeof(Vector3));
    }

    public void Update(ReadOnlySpan<Matrix4x4> bones, ReadOnlySpan<float> weights)
    {
        // The single | runs both comparisons: with ||, changed bones would keep the new weights
        // from being copied.
        if (!_posed || Changed(bones, ref _bones) | Changed(weights, ref _weights))
            Pose();
    }

    public void Draw(MeshPart part) => MeshBuffers.Draw(_gl, _array, part);

    /// <summary>
    /// Frees only what was created here; the mesh's shared buffers stay.
    /// </summary>
    public void Dispose()
    {
        _array.Dispose();
        _vertices.Dispose();
    }

    /// <summary>Keeps the new values, so that a person who rests or is drawn by two cameras is posed once.</summary>
    private static bool Changed<T>(ReadOnlySpan<T> now, ref T[] kept) where T : unmanaged
    {
        // Compares bytes, so a different length counts as a change, and a NaN equals itself.
        if (MemoryMarshal.AsBytes(now).SequenceEqual(MemoryMarshal.AsBytes<T>(kept)))
            return false;
        if (kept.Length != now.Length)
            kept = new T[now.Length];
        now.CopyTo(kept);
        return true;
    }

    private void Pose()
    {
        _posed = true;
        int size = _mesh.Positions.Length * sizeof(PosedVertex);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertices.Name);
        // Fresh storage without data lets the driver keep the old one for draws still under way,
        // instead of waiting for them.
        _gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)size, null, BufferUsageARB.StreamDraw);
        void* mapped = _gl.MapBufferRange(BufferTargetARB.ArrayBuffer, 0, (nuint)size,
            MapBufferAccessMask.WriteBit | MapBufferAccessMask.InvalidateBufferBit);
        // The mapped memory is for writing only and its old contents are void, so each vertex has
        // to be written.
        _poser.Pose(_bones, _weights, new Span<PosedVertex>(mapped, _mesh.Positions.Length));
        _gl.UnmapBuffer(BufferTargetARB.ArrayBuffer);
    }
}
