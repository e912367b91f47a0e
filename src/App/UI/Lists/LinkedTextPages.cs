/*
 * Spreads a text over pages in one place, with a Pagination below them that hides when one page is
 * enough. Build has to run before SetText.
 */
using Mirevo.Engine.UI.Typography;
using SkiaSharp;

namespace Mirevo.UI.Lists;

/// <summary>A text that goes on over as many pages as it needs.</summary>
public sealed class LinkedTextPages : BoxComponent
{
    private Box _holder = null!;
    private Pagination _pagination = null!;

    /// <summary>Reference pixels. A shorter text takes only the room that it needs.</summary>
    public float MaxHeight { get; set; } = 12 * TypeStyle.Body.Line;

    public SKColor Colour { get; set; } = Palette.TextSoft;

    public void SetText(string text)
    {
        Scenegraph.DestroyImmediateChildren(_holder.Object);
        List<Text> pages = [AddPage(TextUtils.FormatLinks(text))];
        _holder.Height = MathF.Min(pages[0].ContentHeight(_holder.Size.X), MaxHeight);
        do
        {
            // Pages are added until the last stays empty, and that one goes before Setup counts
            // them. A text of two and a half pages gets a fourth page and keeps three; an empty
            // text keeps one.
            pages.Add(AddPage(""));
            Text.Flow(pages);
        }
        while (pages[^1].ShownLength > 0);
        pages[^1].Object.DestroyNow();
        _pagination.Setup();
    }

    protected override void Build()
    {
        Object.Add<Column>().Spacing = Space.Tiny;
        _holder = this.AddChild<Box>("Pages");
        _pagination = this.AddChild<Pagination>();
        _pagination.PageHolder = _holder.Object;
    }

    private Text AddPage(string text)
    {
        var page = _holder.AddText(text, colour: Colour).Fill().OpenLinks();
        page.Overflow = Overflow.Cut;
        return page;
    }
}
