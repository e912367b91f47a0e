namespace Mirevo.UI.Placement;

/// <summary>Puts panels between people in the room.</summary>
public static class PositionHelper
{
    /// <summary>Metres from whoever reads.</summary>
    private const float UIDistance = 0.5f;

    private static readonly Vector3 _belowOffset = new(0, -0.3f, 0);

    /// <summary>Turns the readable side of a panel to somebody.</summary>
    public static void UIBillboard(Transform source, Transform target) => UIBillboard(source, target.Position);

    // The readable side is the back.
    public static void UIBillboard(Transform source, Vector3 target) => source.LookAt(2 * source.Position - target);

    /// <summary>Half a metre away from one towards the other, at the height of the first.</summary>
    /// <param name="billboard">Turns it to the first.</param>
    public static void Between(Transform t, Transform from, Transform to, bool billboard)
    {
        var way = (to.Position - from.Position) with { Y = 0 };
        float length = way.Length();
        t.Position = from.Position + (length > 1e-5f ? way / length * UIDistance : Vector3.Zero);
        if (billboard)
            UIBillboard(t, from);
    }

    /// <summary>The same for a panel whose lower edge is in use: lower by as much as somebody who stands looks down on a face.</summary>
    public static void BelowFace(Transform t, Transform eyes, Transform face)
    {
        var way = face.Position - eyes.Position;
        float length = (way with { Y = 0 }).Length();
        Between(t, eyes, face, billboard: false);
        if (length > 1e-5f)
            t.Position += Vector3.UnitY * Math.Min(0, way.Y / length * UIDistance);
        UIBillboard(t, eyes);
    }

    /// <summary>The same, but lower, so that they still see each other.</summary>
    public static void BetweenAndBelow(Transform t, Transform from, Transform to, bool billboard)
    {
        Between(t, from, to, billboard);
        t.Position += _belowOffset;
    }
}
