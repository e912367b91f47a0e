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
    private MeshPose? _pose;
    private Mesh? _posed;

    /// <summary>Null leaves the mesh in rest.</summary>
    public IBoneSource? Bones { get; set; }

    /// <summary>How far the mesh's shapes show; another mesh starts with all at 0.</summary>
    public ShapeWeights Shapes
    {
        get
        {
            if (field is null || field.Mesh != Mesh)
                field = new ShapeWeights(Mesh ?? throw new InvalidOperationException($"{this} has no mesh."));
            return field;
        }
    }

    public override Bounds Bounds
    {
        get
        {
            if (Mesh is null || Bones is null)
                return base.Bounds;
            return Mesh.PosedBounds(Bones.Matrices).Moved(Transform.ToWorld);
        }
    }

    internal override bool IsStill => false;

    internal override string ShaderSwitches => _pose!.ShaderSwitches;

    internal override void Draw(GraphicsDevice device, MeshPart part) => _pose!.Draw(part);

    internal override void Prepare(GraphicsDevice device)
    {
        if (Mesh is null)
            return;
        if (_posed != Mesh)
        {
            _pose?.Dispose();
            (_pose, _posed) = (MeshPose.For(device, Mesh), Mesh);
        }
        _pose!.Update(Bones is null ? [] : Bones.Matrices, Shapes.Shares);
    }

    protected override void OnDestroy() => _pose?.Dispose();
}
