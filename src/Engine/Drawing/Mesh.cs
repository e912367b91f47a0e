namespace Mirevo.Engine.Drawing;

/// <summary>The triangles of one material: a range of the mesh's indices.</summary>
public readonly record struct MeshPart(int FirstIndex, int IndexCount);

/// <summary>Up to four bones that move a vertex, by their place in the skin, and how much each does.</summary>
public readonly record struct BoneWeights(byte Bone0, byte Bone1, byte Bone2, byte Bone3, Vector4 Weights);

/// <summary>A named change of shape: how far it moves the few vertices that it touches.</summary>
public sealed record BlendShape(string Name, int[] Vertices, Vector3[] Offsets);

/// <summary>
/// Triangles with one part for each material; seen from the front, their corners go anticlockwise. It can be made on any
/// thread and goes to the graphics card when it is first drawn.
/// </summary>
public sealed class Mesh : IDisposable
{
    private MeshBuffers? _buffers;

    public required string Name { get; init; }

    public required Vector3[] Positions { get; init; }

    public required Vector3[] Normals { get; init; }

    /// <summary>0, 0 is the upper left corner of the picture.</summary>
    public required Vector2[] TextureCoordinates { get; init; }

    public required int[] Indices { get; init; }

    public required IReadOnlyList<MeshPart> Parts { get; init; }

    /// <summary>For each vertex; null unless a skeleton moves this mesh.</summary>
    public BoneWeights[]? Bones { get; init; }

    public IReadOnlyList<BlendShape> Shapes { get; init; } = [];

    /// <summary>In rest, without bones and shapes.</summary>
    public Bounds Bounds { get => field == default ? field = Bounds.Of(Positions) : field; init; }

    public void Dispose()
    {
        _buffers?.Dispose();
        _buffers = null;
    }

    internal MeshBuffers BuffersOn(GraphicsDevice device) => _buffers ??= new MeshBuffers(device, this);
}
