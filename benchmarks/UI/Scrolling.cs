/*
 * Builds a long list in a panel of fixed size and moves it on in every timed frame, so that
 * scrolling is what costs.
 */
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Widgets;

namespace Mirevo.Benchmarks.UI;

/// <summary>A list of 1,000 rows on its way.</summary>
public sealed class Scrolling : InterfaceBenchmark
{
    private ScrollView? _list;

    public override string Name => "ui-scroll";

    protected override void Build(Canvas canvas)
    {
        _list = canvas.AddPanel(Surface.Panel).Sized(720, 500).AddChild<ScrollView>().Grow();
        for (int i = 0; i < 1000; i++)
        {
            var row = _list.Content.AddButton(ControlStyle.MenuRow, static () => { }).Sized(height: Metrics.Row);
            row.Object.Add<Row>().Spacing = Space.Tiny;
            row.AddIcon("person");
            row.AddText($"Learner number {i}").Grow();
            row.AddText("1:24", TypeStyle.Small, Palette.TextSoft);
        }
    }

    protected override void Change()
    {
        // 400 calls, those to warm up included, ask for 5,200 units of way in all. Where the
        // normalised position reaches 0, the list starts again from offset 0.
        _list!.Offset += 13;
        if (_list.NormalisedPosition == 0)
            _list.Offset = 0;
    }
}
