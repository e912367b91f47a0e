/*
 * Sets children from left to right and starts a new line where the next would not fit. Measuring
 * and placing go through the same walk, so at equal width the height asked for matches the lines
 * placed.
 */
namespace Mirevo.Engine.UI;

/// <summary>Children beside each other, in as many lines as they need.</summary>
public sealed class Flow : LayoutGroup
{
    public override float ContentWidth => CollectChildren().Sum(child => child.WantedWidth() + Spacing) + Padding.Width;

    public override float ContentHeight(float width) => Walk(width, static (_, _, _, _, _) => { }) + Padding.Height;

    internal override void Arrange(Vector2 size) =>
        Walk(size.X, static (child, left, top, width, height) => child.Place(left, top, width, height));

    /// <returns>The height of all lines.</returns>
    private float Walk(float width, Action<Box, float, float, float, float> visit)
    {
        float room = width - Padding.Width;
        var (left, top, line) = (0f, 0f, 0f);
        foreach (var child in CollectChildren())
        {
            float wide = Math.Min(child.WantedWidth(), room);
            float high = child.WantedHeight(wide);
            // At left 0 nothing wraps, so no empty line comes before a child. With room 100,
            // spacing 10 and two children of 50, the second would end at 110 and starts a new
            // line.
            if (left > 0 && left + wide > room)
                (left, top, line) = (0, top + line + Spacing, 0);
            visit(child, Padding.Left + left, Padding.Top + top, wide, high);
            left += wide + Spacing;
            line = Math.Max(line, high);
        }
        return top + line;
    }
}
