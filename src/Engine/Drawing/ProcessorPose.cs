/*
 * Implements MeshPose by computing vertices on the processor. The constructor sets up a vertex
 * array that shares the mesh's buffers except for attributes 0 and 1, which read from a buffer
 * owned here. Pose refills that buffer from the bones and weights it is given and keeps no copy of
 * them; Draw then draws its latest contents.
 */
using Silk.NET.OpenGL;

namespace Mirevo.Engine.Drawing;

/// <summary>Poses a mesh on the processor, into a buffer of its own.</summary>
internal sealed unsafe class ProcessorPose : MeshPose
{
    private readonly GL _gl;
    private readonly Mesh _mesh;
    private readonly MeshPoser _poser;
    private readonly GpuObject _array;
    private readonly GpuObject _vertices;

    public ProcessorPose(GraphicsDevice device, Mesh mesh)
    {
        _gl = device.Gl;
        _mesh = mesh;
        _poser = new MeshPoser(mesh);
        _array = new GpuObject(device, GpuKind.VertexArray, _gl.GenVertexArray());
        _vertices = new GpuObject(device, GpuKind.Buffer, _gl.GenBuffer());
        // The sharing goes first, so that the two pointers set afterwards replace the mesh's own
        // in this vertex array.
        mesh.BuffersOn(device).ShareWith(_array);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertices.Name);
        _gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, (uint)sizeof(PosedVertex), null);
        _gl.VertexAttribPointer(1, 3, VertexAttribPointerType.Float, false, (uint)sizeof(PosedVertex), (void*)sizeof(Vector3));
    }

    public override string ShaderSwitches => "Posed";

    public override void Draw(MeshPart part) => MeshBuffers.Draw(_gl, _array, part);

    public override void Dispose()
    {
        _array.Dispose();
        _vertices.Dispose();
    }

    protected override void Pose(ReadOnlySpan<Matrix4x4> bones, ReadOnlySpan<float> weights)
    {
        int size = _mesh.Positions.Length * sizeof(PosedVertex);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertices.Name);
        // Gives up the old storage rather than overwriting it, since earlier draws may still read
        // from it.
        _gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)size, null, BufferUsageARB.StreamDraw);
        void* mapped = _gl.MapBufferRange(BufferTargetARB.ArrayBuffer, 0, (nuint)size,
            MapBufferAccessMask.WriteBit | MapBufferAccessMask.InvalidateBufferBit);
        _poser.Pose(bones, weights, new Span<PosedVertex>(mapped, _mesh.Positions.Length));
        // Has to happen before Draw: OpenGL does not draw from a buffer that is mapped in this
        // way.
        _gl.UnmapBuffer(BufferTargetARB.ArrayBuffer);
    }
}
