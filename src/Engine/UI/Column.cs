/*
 * Stacks a box's children from top to bottom. ContentWidth and ContentHeight ask the children what
 * they need, for a box sized by its content; Arrange then splits the height it was given and
 * places each child. Measuring and placing both take widths from WidthOf, so text wraps the same
 * in each.
 */
namespace Mirevo.Engine.UI;

/// <summary>Children below each other.</summary>
public sealed class Column : LayoutGroup
{
    private Align _align;
    private Align _across = Align.Stretch;

    /// <summary>Where the children stand in a column that is higher than they need.</summary>
    public Align Align { get => _align; set => Set(ref _align, value); }

    /// <summary>How they stand in the column's width.</summary>
    public Align Across { get => _across; set => Set(ref _across, value); }

    public override float ContentWidth
    {
        get
        {
            float widest = 0;
            foreach (var child in CollectChildren())
                widest = Math.Max(widest, child.WantedWidth());
            return widest + Padding.Width;
        }
    }

    public override float ContentHeight(float width)
    {
        var children = CollectChildren();
        // Without the Max, an empty column would lose one spacing from its padding.
        float height = Padding.Height + Spacing * Math.Max(0, children.Count - 1);
        foreach (var child in children)
            height += child.WantedHeight(WidthOf(child, width));
        return height;
    }

    internal override void Arrange(Vector2 size)
    {
        var children = CollectChildren();
        float free = size.Y - ContentHeight(size.X);
        float growing = 0;
        foreach (var child in children)
            growing += child.Grow;
        // Growing children take up the free height, so Align counts only when none grows.
        float top = Padding.Top + (growing > 0 ? 0 : Align.Offset(Math.Max(0, free)));
        foreach (var child in children)
        {
            float width = WidthOf(child, size.X);
            // With 30 free, children with Grow 1 and 2 get 10 and 20. In too low a column free is
            // negative, and growing children shrink instead, at most to 0.
            float share = growing > 0 ? free * child.Grow / growing : 0;
            float height = Math.Max(0, child.WantedHeight(width) + share);
            child.Place(Padding.Left + Across.Offset(size.X - Padding.Width - width), top, width, height);
            top += height + Spacing;
        }
    }

    private float WidthOf(Box child, float width)
    {
        float inner = Math.Max(0, width - Padding.Width);
        // A fixed width holds even beyond the column's inner width.
        if (child.Width is { } own)
            return own;
        return Across == Align.Stretch ? Math.Min(inner, child.MaxWidth) : Math.Min(inner, child.WantedWidth());
    }
}
