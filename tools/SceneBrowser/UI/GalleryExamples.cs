/*
 * Adds rows of titled sections to the gallery page, each with a finished example made of several
 * controls, such as an open menu or a chosen card. Add fixes the order: BeginRow puts a new row
 * into _row, Section adds a titled column to that row, and a method here or in GalleryLists fills
 * the column. Titles and most words go through the texts lookup. Hovered looks are posed by
 * calling the pointer handlers by hand.
 */
using Mirevo.UI.Lists;

namespace Mirevo.SceneBrowser.UI;

/// <summary>What is made of the controls, below the table of their states.</summary>
internal sealed class GalleryExamples(Column page, GalleryTexts texts)
{
    /// <summary>
    /// The row that Section adds to. It is null until BeginRow has run, so Add has to start with
    /// that.
    /// </summary>
    private Row _row = null!;

    public void Add()
    {
        BeginRow(top: 24);
        AddTabBar(Section("Tab bar"));
        AddMenu(Section("Dropdown, open"));
        AddWrongField(Section("Text field, wrong"));
        BeginRow();
        AddGrades(Section("Grades"));
        AddChips(Section("Chips"));
        AddProgress(Section("Progress"));
        BeginRow();
        GalleryLists.AddTable(Section("Table", width: 456), texts);
        GalleryLists.AddChecklist(Section("Checklist"), texts);
        GalleryLists.AddScrollBars(Section("Scroll bar"), texts);
        BeginRow();
        AddTooltip(Section("Tooltip"));
        AddPages(Section("Pages"));
        AddCaption(Section("Captions"));
        AddChosenCard(Section("Card, selected"));
        BeginRow();
        GalleryLists.AddStatuses(Section("Status of a unit or course"), texts);
    }

    /// <summary>
    /// Makes a new row the target of the Section calls that follow. Sections made earlier stay in
    /// their own row.
    /// </summary>
    private void BeginRow(float top = 28)
    {
        _row = page.AddRow(Space.Huge);
        (_row.Across, _row.Padding) = (Align.Start, new Edges(0, top, 0, 0));
    }

    /// <summary>
    /// A section with a width keeps it and does not grow; one without starts at 0 and grows by 1.
    /// In the third row the table is thus Sized(456).Grow(0), while the checklist and the scroll
    /// bars are Sized(0).Grow(1) and share the rest evenly.
    /// </summary>
    private Column Section(string title, float? width = null)
    {
        var section = _row.AddColumn(spacing: 10).Sized(width ?? 0).Grow(width is null ? 1 : 0);
        section.Across = Align.Start;
        section.AddText(texts[title], TypeStyle.Small, Palette.TextSoft);
        return section;
    }

    private void AddTabBar(Column section)
    {
        var bar = section.AddChild<TabBar>();
        // The cast gives the collection expression a type, which foreach cannot find out by
        // itself.
        foreach (string tab in (string[])["Voice", "Captions", "Language"])
            bar.AddTab(texts[tab]);
    }

    /// <summary>
    /// Needs no texts, as each language is listed by its own name whatever the gallery's language
    /// is.
    /// </summary>
    private static void AddMenu(Column section)
    {
        var menu = section.AddPanel(Surface.Menu, Metrics.StripPadding, spacing: 0).Sized(198);
        foreach (string language in (string[])["English", "Deutsch", "العربية"])
        {
            var row = menu.AddButton(ControlStyle.MenuRow, static () => { }).Sized(height: Metrics.Row);
            row.Object.Add<Row>().Padding = new Edges(10, 0);
            row.AddText(language).Grow();
            // The tick and the hover go to different rows, English and Deutsch, so that both looks
            // can be seen at once.
            if (language == "English")
                row.AddIcon("check", colour: Palette.Accent);
            if (language == "Deutsch")
                row.OnPointerEnter(default);
        }
    }

    private void AddWrongField(Column section)
    {
        // Section lines its children up at the start; this overrides that so the field takes the
        // full width.
        section.Across = Align.Stretch;
        var field = section.AddChild<TextField>();
        (field.Value, field.Error) = ("4719-20X1", texts["We do not know this code."]);
    }

    private void AddGrades(Column section)
    {
        var grades = section.AddColumn(Space.Tiny);
        var better = grades.AddRow(Space.Wide);
        better.AddGrade(Grade.Excellent, texts["Excellent"]);
        better.AddGrade(Grade.Good, texts["Good"]);
        var worse = grades.AddRow(Space.Wide);
        worse.AddGrade(Grade.NeedsPractice, texts["Needs practice"]);
        worse.AddGrade(Grade.NotScored, texts["Not scored"]);
    }

    private void AddChips(Column section)
    {
        var row = section.AddRow(Space.Tiny);
        row.AddChip(texts["25 min"], "schedule");
        row.AddChip(texts["Captions"], "closed_caption");
        row.AddChip(texts["New"], isNew: true);
    }

    private void AddProgress(Column section)
    {
        var lines = section.AddColumn(Space.Normal);
        var bars = lines.AddRow(Space.Normal);
        var rings = lines.AddRow(Space.Normal);
        // One share for each case named beside the rings: 0 is not started, 0.45 is under way, 1
        // is done. Each goes into a bar and a ring, so the two rows match.
        foreach (float share in (float[])[0, 0.45f, 1])
        {
            bars.AddChild<ProgressBar>().Sized(87).Share = share;
            rings.AddChild<ProgressRing>().Share = share;
        }
        rings.AddText(texts["Not started, under way, done"], TypeStyle.Small, Palette.TextSoft).Sized(120);
    }

    private void AddTooltip(Column section)
    {
        var row = section.AddRow(Space.Small);
        var button = row.AddIconButton("hearing", texts["Hear it again"], static () => { });
        // The button only looks hovered. The tooltip next to it is a plain panel with the same
        // words, so it stays visible without a pointer.
        button.OnPointerEnter(default);
        row.AddPanel(Surface.Tooltip, new Edges(Space.Small, 6)).AddText(texts["Hear it again"], TypeStyle.BodySmall);
    }

    private static void AddPages(Column section)
    {
        var pages = section.AddChild<Box>("Pages");
        for (int i = 0; i < 3; i++)
            pages.AddColumn();
        var pagination = section.AddChild<Pagination>();
        pagination.PageHolder = pages.Object;
        // Called last, when the three pages exist and the holder is set; keep this order when
        // pages are added.
        pagination.Setup();
    }

    private void AddCaption(Column section)
    {
        var caption = section.AddPanel(Surface.Speech, new Edges(Space.Normal, 7), spacing: 0);
        caption.AddText(texts["Samuel"], TypeStyle.Tag, Palette.TextSoft);
        caption.AddText(texts["What drew you to this job?"]);
    }

    private void AddChosenCard(Column section)
    {
        var card = section.AddButton(ControlStyle.Card, static () => { }).Sized(212, 52);
        (card.ChosenStyle, card.IsChosen) = (ControlStyle.CardChosen, true);
        // The row sits on the button's own object, so the name and the icon stand side by side,
        // and the growing name pushes the icon to the far end.
        card.Object.Add<Row>().Padding = new Edges(Space.Normal, 0);
        card.AddText(texts["Anna"], TypeStyle.Heading).Grow();
        card.AddIcon("check_circle", Metrics.IconLarge, Palette.Accent);
    }
}
