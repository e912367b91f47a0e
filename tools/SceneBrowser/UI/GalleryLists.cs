using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Widgets;

namespace Mirevo.SceneBrowser.UI;

/// <summary>The gallery's examples with several lines.</summary>
internal static class GalleryLists
{
    public static void AddTable(Column section, GalleryTexts texts)
    {
        section.Across = Align.Stretch;
        var table = section.AddColumn();
        AddCells(table, texts["Part"], texts["Time"], TypeStyle.Small, Palette.TextSoft).Sized(height: 28)
            .AddText(texts["Result"], TypeStyle.Small, Palette.TextSoft);
        table.AddDivider();
        AddCells(table, texts["About yourself"], "1:12").AddGrade(Grade.Excellent, texts["Excellent"]);
        table.AddDivider();
        var chosen = AddCells(table, texts["Why this job?"], "0:58");
        chosen.Object.Add<Background>().Surface = new Surface(Palette.Card, 0);
        chosen.AddGrade(Grade.Good, texts["Good"]);
        table.AddDivider();
        AddCells(table, texts["Hard question"], "1:24").AddGrade(Grade.NeedsPractice, texts["Needs practice"]);
    }

    public static void AddChecklist(Column section, GalleryTexts texts)
    {
        var list = section.AddColumn(spacing: 15, new Edges(0, 5));
        AddLine("check_circle", "You named an example", Palette.Positive);
        AddLine("check_circle", "You said what you did", Palette.Positive);
        AddLine("cancel", "You left out the result", Palette.Warning);

        void AddLine(string icon, string text, SkiaSharp.SKColor colour)
        {
            var line = list.AddRow(spacing: 10);
            line.AddIcon(icon, colour: colour);
            line.AddText(texts[text]);
        }
    }

    public static void AddScrollBars(Column section, GalleryTexts texts)
    {
        var row = section.AddRow(Space.Wide);
        row.Across = Align.Start;
        for (int state = 0; state < 3; state++)
        {
            var list = row.AddChild<ScrollView>().Sized(14, 112);
            list.Content.Box.Height = 290;
            list.Offset = 40;
            var bar = list.Object.Children[0].Components.OfType<ScrollBar>().Single();
            if (state > 0)
                bar.OnPointerEnter(default);
            if (state > 1)
                bar.OnPointerDown(default);
        }
        row.AddText(texts["At rest, hover, dragged"], TypeStyle.Small, Palette.TextSoft).Sized(60);
    }

    public static void AddStatuses(Column section, GalleryTexts texts)
    {
        var row = section.AddRow(spacing: 19);
        row.AddLabel("play_arrow", texts["Play"], Palette.Accent);
        row.AddLabel("check_circle", texts["Completed"], Palette.Positive);
        row.AddLabel("skip_next", texts["Skipped"], Palette.TextSoft);
        row.AddLabel("lock", texts["Locked"], Palette.TextSoft);
        row.AddLabel("calendar_month", texts["From 2027-01-12"], Palette.TextSoft);
        row.AddLabel("download", texts["Download"], Palette.Accent);
        var loading = row.AddRow(Space.Tiny);
        loading.AddIcon("download", 18, Palette.TextSoft);
        loading.AddChild<ProgressRing>().Sized(18, 18).Share = 0.42f;
        loading.AddText("42%", TypeStyle.LabelSmall);
        row.AddLabel("sync", texts["Update needed"], Palette.Warning);
        row.AddText(texts["Still empty"], TypeStyle.LabelSmall, Palette.TextSoft);
    }

    private static Row AddCells(
        Column table, string part, string time, TypeStyle? style = null, SkiaSharp.SKColor? colour = null)
    {
        var row = table.AddRow().Sized(height: Metrics.Row);
        row.Padding = new Edges(10, 0);
        row.AddText(part, style, colour).Sized(170.5f);
        row.AddText(time, style, colour).Sized(70);
        return row;
    }
}
