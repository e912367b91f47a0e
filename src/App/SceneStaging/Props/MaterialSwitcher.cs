using Mirevo.Engine.Drawing;

namespace Mirevo.SceneStaging.Props;

/// <summary>Gives another look to a thing and all that stands beside it, where it looks as the room's file says.</summary>
public sealed class MaterialSwitcher : Component
{
    private readonly List<(MeshRenderer Mesh, Material[] Before)> _changed = [];

    /// <summary>Part of the name of the materials that go.</summary>
    public required string SourceMaterial { get; init; }

    public required Material ReplacementMaterial { get; init; }

    /// <summary>For <see cref="SwitchSpecificMaterial"/>: an object beside its own.</summary>
    public string RenderObjectName { get; init; } = "";

    private SceneObject Around => Object.Parent ?? Object;

    public void SwitchMaterial()
    {
        foreach (var mesh in Around.FindAllInChildren<MeshRenderer>())
            Switch(mesh, static _ => true);
    }

    public void SwitchSpecificMaterial(int materialIndex)
    {
        if (Scenegraph.GetComponentInChild<MeshRenderer>(Around, RenderObjectName) is { } mesh)
            Switch(mesh, slot => slot == materialIndex);
    }

    /// <summary>Rooms outlive units.</summary>
    protected override void OnDestroy()
    {
        foreach (var (mesh, before) in Enumerable.Reverse(_changed))
            mesh.Materials = before;
    }

    private void Switch(MeshRenderer mesh, Func<int, bool> counts)
    {
        Material[] after = [.. mesh.Materials.Select((material, slot) => counts(slot) && material.Name.Contains(SourceMaterial, StringComparison.Ordinal) ? ReplacementMaterial : material)];
        if (after.SequenceEqual(mesh.Materials))
            return;
        _changed.Add((mesh, mesh.Materials));
        mesh.Materials = after;
    }
}
