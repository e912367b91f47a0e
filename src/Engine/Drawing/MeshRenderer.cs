using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Drawing;

/// <summary>Shows a mesh at the place of its object.</summary>
public class MeshRenderer : Component
{
    private readonly HashSet<Material> _own = [];
    private int _placed = -1;
    private Mesh? _placedMesh;
    private long _lastMoved = long.MinValue / 2;

    public Mesh? Mesh { get; set; }

    /// <summary>One for each part of the mesh; the last one serves for the parts beyond. Others may share them.</summary>
    public Material[] Materials { get; set; } = [];

    /// <summary>A camera drew it in the last frame.</summary>
    public bool IsVisible => LastDrawn >= World.Clock.Frame - 1;

    public bool CastsShadow { get; set; } = true;

    /// <summary>The box around it in the world.</summary>
    public virtual Bounds Bounds
    {
        get
        {
            Place();
            return field;
        }
        private set;
    }

    internal long LastDrawn { get; set; } = -2;

    /// <summary>It has not moved for a while, and probably stays.</summary>
    internal virtual bool IsStill
    {
        get
        {
            Place();
            return World.Clock.Frame - _lastMoved > 30;
        }
    }

    internal Matrix4x4 NormalToWorld
    {
        get
        {
            Place();
            return field;
        }
        private set;
    }

    /// <summary>The material of this renderer alone: a copy from the first call on.</summary>
    public Material OwnMaterial(int slot = 0)
    {
        var material = Materials[slot];
        if (!_own.Contains(material))
        {
            Materials = [.. Materials];
            Materials[slot] = material = material.Copy();
            _own.Add(material);
        }
        return material;
    }

    /// <summary>What shaders must know of the mesh.</summary>
    internal virtual string ShaderSwitches => "";

    internal Material? MaterialOf(int part) =>
        Materials.Length == 0 ? null : Materials[Math.Min(part, Materials.Length - 1)];

    /// <summary>Brings what it draws up to date; called each time before it is drawn.</summary>
    internal virtual void Prepare(GraphicsDevice device)
    {
    }

    internal virtual void Draw(GraphicsDevice device, MeshPart part) => Mesh!.BuffersOn(device).Draw(part);

    protected override void OnEnable() => DrawingSet.Of(World).Renderers.Add(this);

    protected override void OnDisable() => DrawingSet.Of(World).Renderers.Remove(this);

    /// <summary>Works out what follows from the place, if it changed.</summary>
    private void Place()
    {
        // The matrix first: reading it is what makes later moves count.
        var toWorld = Transform.ToWorld;
        if (_placed == Transform.Version && _placedMesh == Mesh)
            return;
        if (_placed >= 0)
            _lastMoved = World.Clock.Frame;
        (_placed, _placedMesh) = (Transform.Version, Mesh);
        Bounds = (Mesh?.Bounds ?? default).Moved(toWorld);
        toWorld.Translation = Vector3.Zero;
        NormalToWorld = Matrix4x4.Invert(toWorld, out var inverse) ? Matrix4x4.Transpose(inverse) : toWorld;
    }
}
