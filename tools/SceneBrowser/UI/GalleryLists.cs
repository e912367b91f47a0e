/*
 * Fills gallery sections with examples that have several lines or items: a table, a checklist,
 * scroll bars and status labels. GalleryExamples makes each section and passes it in with the
 * texts of the chosen language, and the method adds its example to that column. No state is kept
 * here between calls.
 */
using Mirevo.UI.Lists;

namespace Mirevo.SceneBrowser.UI;

/// <summary>The gallery's examples with several lines.</summary>
internal static class GalleryLists
{
    public static void AddTable(Column section, GalleryTexts texts)
    {
        section.Across = Align.Stretch;
        var table = section.AddChild<SimpleTableUI>();
        table.ColumnWidths = [170.5f, 70];
        table.SetHeader(texts["Part"], texts["Time"], texts["Result"]);
        AddRow("About yourself", "1:12").AddGrade(Grade.Excellent, texts["Excellent"]);
        var hovered = AddRow("Why this job?", "0:58");
        hovered.AddGrade(Grade.Good, texts["Good"]);
        // The button that hears the pointer sits on the row's own object, so the hover is posed
        // through it.
        hovered.Object.Get<Button>().OnPointerEnter(default);
        AddRow("Hard question", "1:24").AddGrade(Grade.NeedsPractice, texts["Needs practice"]);

        // Fills two of the three columns, part and time. The caller adds the grade to the returned
        // row as the third.
        Row AddRow(string part, string time) => table.AddRow(part, [texts[part], time], static _ => { });
    }

    public static void AddChecklist(Column section, GalleryTexts texts)
    {
        var list = section.AddChild<ChecklistUI>();
        // Set before ShowCR starts below, so that no gap between the items delays the finished
        // picture.
        list.StaggerGap = 0;
        list.AddItem(texts["You named an example"], ticked: true);
        list.AddItem(texts["You said what you did"], ticked: true);
        list.AddItem(texts["You left out the result"], ticked: false);
        list.StartRoutine(list.ShowCR());
    }

    public static void AddScrollBars(Column section, GalleryTexts texts)
    {
        var row = section.AddRow(Space.Wide);
        row.Across = Align.Start;
        // State 0 is at rest, 1 is hovered, 2 is hovered and pressed. The two tests add up, since
        // a pointer that drags the bar is also over it.
        for (int state = 0; state < 3; state++)
        {
            var list = row.AddChild<ScrollView>().Sized(14, 112);
            // Content of 290 in a view of 112 leaves 178 to scroll, so the offset of 40 lies well
            // within the range.
            list.Content.Box.Height = 290;
            list.Offset = 40;
            // Relies on the view's first child holding exactly one scroll bar; Single throws if
            // there is none or more than one.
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
        // Put together by hand, as a ring stands between the icon and the text. The share 0.42 and
        // the text "42%" are separate literals and have to be changed together.
        var loading = row.AddRow(Space.Tiny);
        loading.AddIcon("download", 18, Palette.TextSoft);
        loading.AddChild<ProgressRing>().Sized(18, 18).Share = 0.42f;
        loading.AddText("42%", TypeStyle.LabelSmall);
        row.AddLabel("sync", texts["Update needed"], Palette.Warning);
        row.AddText(texts["Still empty"], TypeStyle.LabelSmall, Palette.TextSoft);
    }
}
