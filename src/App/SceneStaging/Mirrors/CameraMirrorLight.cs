using Mirevo.Engine.Drawing;

namespace Mirevo.SceneStaging.Mirrors;

/// <summary>The small lamp of a camera, which is on while it films.</summary>
public sealed class CameraMirrorLight : Component
{
    public required Material OnMaterial { get; init; }

    public required Material OffMaterial { get; init; }

    /// <summary>Its second material is the lamp, or its only one.</summary>
    public required MeshRenderer LightRenderer { get; init; }

    public void TurnOn() => SetLamp(OnMaterial);

    public void TurnOff() => SetLamp(OffMaterial);

    protected override void OnCreate() => TurnOff();

    private void SetLamp(Material material) => LightRenderer.Materials = [.. LightRenderer.Materials.SkipLast(1), material];
}
