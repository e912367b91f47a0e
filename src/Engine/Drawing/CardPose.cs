using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Mirevo.Engine.Drawing;

/// <summary>Gives bones and blend shapes to the shaders, which pose the mesh on the graphics card.</summary>
internal sealed class CardPose : MeshPose
{
    /// <summary>The place of the block "Pose" in Shaders/Common.glsl.</summary>
    public const uint Binding = 1;
    public const int ShapeUnit = 10;

    private const int MostBones = 64;
    private const int MostShapes = 48;
    private const int MostVertices = 16384; // The width that every card allows for the texture of the shapes.

    private readonly GL _gl;
    private readonly MeshBuffers _buffers;
    private readonly GpuObject _block;
    private readonly GpuObject _shapes;

    /// <summary>Four for each bone, one for each shape that counts (x is its number, y its weight), then their number.</summary>
    private readonly Vector4[] _values = new Vector4[4 * MostBones + MostShapes + 1];

    public CardPose(GraphicsDevice device, Mesh mesh)
    {
        _gl = device.Gl;
        _buffers = mesh.BuffersOn(device);
        _block = new GpuObject(device, GpuKind.Buffer, _gl.GenBuffer());
        _shapes = mesh.ShapeOffsetsOn(device);
    }

    public static bool Fits(Mesh mesh) =>
        mesh.Bones is { } bones && mesh.Positions.Length <= MostVertices && mesh.Shapes.Count <= MostShapes
        && Array.TrueForAll(bones, static one => Math.Max(Math.Max(one.Bone0, one.Bone1), Math.Max(one.Bone2, one.Bone3)) < MostBones);

    public override string ShaderSwitches => "Posed PosedByShader";

    public override void Draw(MeshPart part)
    {
        _gl.BindBufferBase(BufferTargetARB.UniformBuffer, Binding, _block.Name);
        _gl.ActiveTexture(TextureUnit.Texture0 + ShapeUnit);
        _gl.BindTexture(TextureTarget.Texture2D, _shapes.Name);
        _buffers.Draw(part);
    }

    public override void Dispose() => _block.Dispose();

    protected override void Pose(ReadOnlySpan<Matrix4x4> bones, ReadOnlySpan<float> weights)
    {
        var places = MemoryMarshal.Cast<Vector4, Matrix4x4>(_values.AsSpan(0, 4 * MostBones));
        if (bones.IsEmpty)
            places.Fill(Matrix4x4.Identity);
        bones[..Math.Min(bones.Length, MostBones)].CopyTo(places); // No vertex hangs on the others.
        int count = 0;
        for (int i = 0; i < weights.Length; i++)
        {
            if (weights[i] != 0)
                _values[4 * MostBones + count++] = new Vector4(i, weights[i], 0, 0);
        }
        _values[^1].X = count;
        _gl.BindBuffer(BufferTargetARB.UniformBuffer, _block.Name);
        _gl.BufferData<Vector4>(BufferTargetARB.UniformBuffer, _values, BufferUsageARB.StreamDraw);
    }
}
