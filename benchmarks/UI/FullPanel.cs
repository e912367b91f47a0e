/*
 * Fills a panel of fixed size with twelve rows of mixed widgets, as a load that several interface
 * benchmarks share.
 */
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Widgets;

namespace Mirevo.Benchmarks.UI;

/// <summary>A panel with more on it than any of ours.</summary>
internal static class FullPanel
{
    public static Column On(Canvas canvas)
    {
        var panel = canvas.AddPanel(Surface.Panel, spacing: 0).Sized(720, 500);
        for (int i = 0; i < 12; i++)
        {
            var row = panel.AddRow(Space.Tiny);
            row.AddIcon("info");
            row.AddText($"Row {i} says what it is about").Grow();
            row.AddButton("Change", static () => { });
            row.AddChild<Slider>();
            row.AddChild<Switch>();
        }
        // Returned so that a caller can put more on it, as Typing does with its field.
        return panel;
    }
}
