using Mirevo.Engine.Drawing;

namespace Mirevo.Avatars.Clothes;

/// <summary>What of somebody's own head and hair makes room for clothes.</summary>
public sealed class AvatarHeadwearTargets_v05 : Component
{
    public IReadOnlyList<SkinnedMeshRenderer> BlendshapeTargets { get; init; } = [];

    public IReadOnlyList<MaterialTarget> MaterialTargets { get; init; } = [];

    /// <param name="blendshapeName">Of a shape, or the end of its name.</param>
    /// <param name="weight">0 to 100.</param>
    /// <returns>False if none of the targets has it.</returns>
    public bool ApplyBlendshape(string blendshapeName, float weight)
    {
        bool isThere = false;
        foreach (var target in BlendshapeTargets)
        {
            if (!target.Shapes.TryFind(blendshapeName, out int shape))
                continue;
            (target.Shapes[shape], isThere) = (weight, true);
        }
        return isThere;
    }

    /// <summary>Shows the materials for a way in which clothes fit, and for an unknown one the usual ones.</summary>
    public void ApplyOverride(string clothingFitProfileID) => Show(target => target.GetReplacementMaterial(clothingFitProfileID));

    public void RestoreOriginalMaterials() => Show(static target => target.DefaultMaterial);

    private void Show(Func<MaterialTarget, Material> choose)
    {
        foreach (var target in MaterialTargets.Where(static one => one.MaterialSlot < one.Target.Materials.Length))
        {
            Material[] materials = [.. target.Target.Materials]; // Shared with all who look like this.
            materials[target.MaterialSlot] = choose(target);
            target.Target.Materials = materials;
        }
    }

    /// <param name="Overrides">By the ids of clothing fit profiles.</param>
    public sealed record MaterialTarget(
        SkinnedMeshRenderer Target, int MaterialSlot, Material DefaultMaterial, IReadOnlyDictionary<string, Material> Overrides)
    {
        /// <summary>In ids, case and blanks around them don't count.</summary>
        public Material GetReplacementMaterial(string clothingFitProfileID) => Overrides
            .FirstOrDefault(one => one.Key.Trim().Equals(clothingFitProfileID.Trim(), StringComparison.OrdinalIgnoreCase)).Value ?? DefaultMaterial;
    }
}
