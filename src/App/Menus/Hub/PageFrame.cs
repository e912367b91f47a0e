using Mirevo.UI;

namespace Mirevo.Menus.Hub;

/// <summary>The frame of the larger panels: a title, a cross, and room for what they show.</summary>
public static class PageFrame
{
    private const float Width = 720;
    private const float Height = 496;

    /// <summary>The cross stands in line with what is below it, not its button.</summary>
    private const float CrossOverhang = 10;

    private static readonly Edges _padding = new(32, 20, 32, 24);

    /// <summary>An empty page, hidden until it is shown. The cross counts as the first button.</summary>
    /// <param name="term">The title's.</param>
    public static T AddPage<T>(this DialogStage stage, string term) where T : DialogUI, new()
    {
        var page = stage.AddDialog<T>(typeof(T).Name, Width).Sized(Width, Height);
        page.Layer = PopupUI.Layers.Application;
        var column = page.Object.Get<Column>();
        (column.Padding, column.Spacing) = (_padding, 0);
        var title = page.AddRow();
        title.Padding = new Edges(0, 0, -CrossOverhang, Space.Small);
        title.AddText(Localisation.GetText(term), TypeStyle.Title).Grow();
        title.AddIconButton("close", "icons/close", () => page.ButtonClicked(0), ControlStyle.Bare);
        return page;
    }
}
