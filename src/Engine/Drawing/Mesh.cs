using System.Runtime.InteropServices;

namespace Mirevo.Engine.Drawing;

/// <summary>The triangles of one material: a range of the mesh's indices.</summary>
public readonly record struct MeshPart(int FirstIndex, int IndexCount);

/// <summary>Up to four bones that move a vertex, by their place in the skin, and how much each does.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 4)]
public readonly record struct BoneWeights(byte Bone0, byte Bone1, byte Bone2, byte Bone3, Vector4 Weights);

/// <summary>A named change of shape: how far it moves the few vertices that it touches.</summary>
public sealed record BlendShape(string Name, int[] Vertices, Vector3[] Offsets);

/// <summary>
/// Triangles with one part for each material; seen from the front, their corners go clockwise. It can be made on any
/// thread and goes to the graphics card when it is first drawn.
/// </summary>
public sealed class Mesh : IDisposable
{
    private MeshBuffers? _buffers;
    private GpuObject? _shapeOffsets;
    private Bounds?[]? _boneBounds;

    public required string Name { get; init; }

    public required Vector3[] Positions { get; init; }

    public required Vector3[] Normals { get; init; }

    /// <summary>0, 0 is the upper left corner of the picture.</summary>
    public required Vector2[] TextureCoordinates { get; init; }

    public required int[] Indices { get; init; }

    public required IReadOnlyList<MeshPart> Parts { get; init; }

    /// <summary>Fewer triangles that cast nearly the same shadow, for meshes that are drawn anew in each frame.</summary>
    public int[]? ShadowIndices { get; init; }

    /// <summary>For each vertex; null unless a skeleton moves this mesh.</summary>
    public BoneWeights[]? Bones { get; init; }

    public IReadOnlyList<BlendShape> Shapes { get; init; } = [];

    /// <summary>In rest, without bones and shapes.</summary>
    public Bounds Bounds { get => field == default ? field = Bounds.Of(Positions) : field; init; }

    public void Dispose()
    {
        _buffers?.Dispose();
        _shapeOffsets?.Dispose();
        (_buffers, _shapeOffsets) = (null, null);
    }

    /// <summary>The same around another middle, for a mesh that nothing bends.</summary>
    internal Mesh Moved(Vector3 by) => new()
    {
        Name = Name,
        Positions = [.. Positions.Select(position => position + by)],
        Normals = Normals,
        TextureCoordinates = TextureCoordinates,
        Indices = Indices,
        Parts = Parts,
    };

    /// <summary>The box around the mesh with its bones at these places.</summary>
    internal Bounds PosedBounds(ReadOnlySpan<Matrix4x4> bones)
    {
        _boneBounds ??= BoundsOfBones();
        Bounds? all = null;
        for (int i = 0; i < Math.Min(bones.Length, _boneBounds.Length); i++)
        {
            if (_boneBounds[i] is { } bounds)
                all = all?.With(bounds.Moved(bones[i])) ?? bounds.Moved(bones[i]);
        }
        return all ?? Bounds;
    }

    /// <summary>Behind the others in the buffer of indices.</summary>
    internal MeshPart? ShadowPart => ShadowIndices is null ? null : new MeshPart(Indices.Length, ShadowIndices.Length);

    internal MeshBuffers BuffersOn(GraphicsDevice device) => _buffers ??= new MeshBuffers(device, this);

    internal GpuObject ShapeOffsetsOn(GraphicsDevice device) => _shapeOffsets ??= ShapeTexture.Create(device, this);

    /// <summary>For each bone the box around what it moves most.</summary>
    private Bounds?[] BoundsOfBones()
    {
        var bounds = new Bounds?[256];
        for (int i = 0; i < (Bones?.Length ?? 0); i++)
        {
            var at = new Bounds(Positions[i], Positions[i]);
            ref var bone = ref bounds[Bones![i].Bone0];
            bone = bone?.With(at) ?? at;
        }
        return bounds;
    }
}
