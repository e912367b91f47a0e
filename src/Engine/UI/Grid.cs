/*
 * Deals children out in order over equal columns that fill the width of the box. Measuring and
 * placing take cell width and line heights from the same two helpers, so they agree at equal
 * width.
 */
namespace Mirevo.Engine.UI;

/// <summary>Children in columns of equal width, line by line; a line is as high as its highest.</summary>
public sealed class Grid : LayoutGroup
{
    private int _columns = 1;

    /// <summary>
    /// At least 1, because the cell width is divided by it and the loops over lines step by it: at
    /// 0 they would not end.
    /// </summary>
    public int Columns { get => _columns; set => Set(ref _columns, Math.Max(1, value)); }

    public override float ContentWidth
    {
        get
        {
            float widest = 0;
            foreach (var child in CollectChildren())
                widest = Math.Max(widest, child.WantedWidth());
            // With 3 columns, a widest child of 40 and spacing 10 this is 140 plus padding.
            return widest * Columns + Spacing * (Columns - 1) + Padding.Width;
        }
    }

    public override float ContentHeight(float width)
    {
        var children = CollectChildren();
        float height = Padding.Height;
        for (int first = 0; first < children.Count; first += Columns)
            height += LineHeight(children, first, CellWidth(width)) + (first > 0 ? Spacing : 0);
        return height;
    }

    internal override void Arrange(Vector2 size)
    {
        var children = CollectChildren();
        float width = CellWidth(size.X);
        float top = Padding.Top;
        for (int first = 0; first < children.Count; first += Columns)
        {
            float height = LineHeight(children, first, width);
            for (int i = first; i < Math.Min(first + Columns, children.Count); i++)
                children[i].Place(Padding.Left + (i - first) * (width + Spacing), top, width, height);
            top += height + Spacing;
        }
    }

    /// <summary>
    /// The reverse of ContentWidth: 140 inside the padding gives (140 - 20) / 3 = 40 for each of 3
    /// columns.
    /// </summary>
    private float CellWidth(float width) => (width - Padding.Width - Spacing * (Columns - 1)) / Columns;

    private float LineHeight(List<Box> children, int first, float width)
    {
        float highest = 0;
        // The last line may have fewer children than columns.
        for (int i = first; i < Math.Min(first + Columns, children.Count); i++)
            highest = Math.Max(highest, children[i].WantedHeight(width));
        return highest;
    }
}
