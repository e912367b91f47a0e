using Mirevo.Engine.Drawing;

namespace Mirevo.SceneStaging.Props;

/// <summary>Hands a number on to how something looks, such as "Gloss", so that whatever can set a field can change it.</summary>
public sealed class AnimatableMaterialProperities : Component
{
    private Material? _material;

    /// <summary>Without one, the mesh on its own object.</summary>
    public MeshRenderer? Renderer { get; init; }

    /// <summary>Which of its materials.</summary>
    public int Slot { get; init; }

    public required string PropertyID { get; init; }

    public float Value { get; set; }

    protected override void OnStart() => _material = (Renderer ?? Object.Get<MeshRenderer>()).OwnMaterial(Slot);

    protected override void Update() => _material?.SetFloat(PropertyID, Value);
}
