namespace Mirevo.Engine.Drawing;

/// <summary>One draw call: a part of a mesh in its material.</summary>
internal readonly record struct DrawItem(MeshRenderer Renderer, Material Material, MeshPart Part, float Distance, int Number)
{
    /// <summary>
    /// What is on top comes last, then the materials' own order; solid things go from near to far, so that they hide
    /// others cheaply, and those that let light through from far to near.
    /// </summary>
    public static int Compare(DrawItem one, DrawItem other)
    {
        int difference = one.Material.AlwaysOnTop.CompareTo(other.Material.AlwaysOnTop);
        if (difference == 0)
            difference = one.Material.Order.CompareTo(other.Material.Order);
        bool solid = one.Material.Blending == Blending.Opaque;
        if (difference == 0)
            difference = (other.Material.Blending == Blending.Opaque).CompareTo(solid);
        if (difference == 0)
            difference = solid ? one.Distance.CompareTo(other.Distance) : other.Distance.CompareTo(one.Distance);
        return difference != 0 ? difference : one.Number.CompareTo(other.Number);
    }
}
