namespace Mirevo.Engine.Drawing;

/// <summary>Where a skin's bones are now.</summary>
public interface IBoneSource
{
    /// <summary>From the mesh at rest into the space of the renderer's object, for each bone number of its vertices.</summary>
    ReadOnlySpan<Matrix4x4> Matrices { get; }
}

/// <summary>Shows a mesh that bones and blend shapes change.</summary>
public sealed class SkinnedMeshRenderer : MeshRenderer
{
    /// <summary>Asked only while the mesh is drawn; null leaves it in rest.</summary>
    public IBoneSource? Bones { get; set; }

    /// <summary>How much each of the mesh's shapes counts, 1 for whole; those beyond its end are 0.</summary>
    public float[] ShapeWeights { get; set; } = [];
}
