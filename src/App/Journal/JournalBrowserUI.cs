/*
 * Shows the journal's sections in a list, with the articles of the chosen one as pages beside it.
 * Make builds the empty parts; Show fills them from PDAManager and then reports the journal open,
 * and OnDisable reports it closed. Opening a section replaces the pages, and a page that appears
 * sets Read on its article before the counters in the list and on the device are brought up to
 * date.
 */
using Mirevo.Controls;
using Mirevo.Sessions;
using Mirevo.Sessions.Reporting;
using Mirevo.UI;
using Mirevo.UI.Lists;

namespace Mirevo.Journal;

/// <summary>The journal to read in: its sections, and a page for each article of the chosen one. A page that shows counts as read.</summary>
public sealed class JournalBrowserUI : DialogUI
{
    private const float Width = 640;
    private const float Height = 528;
    private const float ListWidth = 232;
    /// <summary>
    /// How far the cross reaches into the page's right padding: its inset is Space.Huge less this.
    /// </summary>
    private const float CrossOverhang = 10;

    private readonly List<JournalSectionItemUI> _sections = [];
    private ScrollView _list = null!;
    private Box _pages = null!;
    private Pagination _pagination = null!;
    private JournalSectionItemUI? _current;

    private static PDAManager Journal => PDAManager.Instance!;

    public static JournalBrowserUI Make(DialogStage stage)
    {
        var browser = stage.AddDialog<JournalBrowserUI>("Journal", Width).Sized(Width, Height);
        (browser.Layer, browser.RoomView) = (Layers.Application, RoomView.Veiled);
        browser.AddParts();
        browser.OnSelection(_ => browser.Hide());
        return browser;
    }

    public override void Show(Action? onComplete = null)
    {
        Populate();
        Journal.SetOpen(true);
        base.Show(onComplete);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        // SetOpen ignores a value that it already has, so disabling a browser while the journal
        // counts as closed raises no event.
        PDAManager.Instance?.SetOpen(false);
    }

    private void AddParts()
    {
        Object.Get<Column>().Padding = default;
        var sides = this.AddRow().Grow();
        sides.Across = Align.Stretch;
        sides.Object.Add<Mask>().Radius = Radius.Panel;
        var list = sides.AddColumn(Space.Small, new Edges(Space.Small, Space.Large)).Sized(ListWidth);
        list.Object.Add<Background>().Surface = new Surface(Palette.Inset, 0);
        list.AddColumn(padding: new Edges(Space.Small, 0)).AddText(Localisation.GetText("journal/title"), TypeStyle.Title);
        _list = list.AddChild<ScrollView>().Grow();
        _list.Content.Spacing = Space.Hair;
        var page = sides.AddColumn(Space.Small, new Edges(Space.Huge, Space.Large, Space.Huge, Space.Normal)).Grow();
        _pages = page.AddChild<Box>("Pages").Grow();
        _pagination = page.AddRow(align: Align.Centre).AddChild<Pagination>();
        _pagination.PageHolder = _pages.Object;
        _pagination.OnPageAppear.Add(MarkAsRead);
        var cross = this.AddIconButton("close", "icons/close", () => ButtonClicked(0), ControlStyle.Bare);
        cross.Pin(Anchor.TopRight, Space.Huge - CrossOverhang, Space.Large - 7).Box.IsFree = true;
    }

    private void Populate()
    {
        var sections = Journal.JournalSections;
        // False sorts before true and the sort is stable: the guide comes last, the others stay in
        // the order received.
        foreach (var section in sections.OrderBy(static section => section.SectionLocalisationId == PDAManager.Guide))
        {
            if (section.GetHeaderText() is { Length: > 0 } header)
                AddSection(section, header);
        }
        // Returns before Open, so _current stays null and nothing is marked as read.
        if (_sections.Count == 0)
        {
            _pages.AddText(Localisation.GetText("journal/empty"), colour: Palette.TextSoft).FillAlong(Anchor.Top, new Edges(0, 0, Space.Page, 0));
            _pagination.Setup();
            return;
        }
        // The index counts in the order received, not in that of the list. With the guide at 0 and
        // another section at 1, index 1 is the first item shown, hence the search by section. One
        // without a header has no item, and the first item opens instead.
        var wanted = sections[Journal.FindSectionToRead()];
        Open(_sections.Find(item => item.Section == wanted) ?? _sections[0]);
    }

    private void AddSection(JournalSection section, string header)
    {
        var item = _list.Content.AddChild<JournalSectionItemUI>();
        item.Populate(section, header);
        item.Button.Clicked.Add(() => Choose(item));
        _sections.Add(item);
        // Counted after the item was added, so the first section answers to "1".
        item.Object.GetOrAdd<MVButton>().UpdateSpeechKey($"{_sections.Count}");
    }

    private void Choose(JournalSectionItemUI item)
    {
        // A second press keeps the current page and reports nothing. The section that Populate
        // opens is not reported either, as it goes straight to Open.
        if (item == _current)
            return;
        Open(item);
        ReportingManager.Post(Verbs.Read, item.Section.SectionLocalisationId, new ReadEvent("journal"));
    }

    /// <summary>Begins with the first article that is unread.</summary>
    private void Open(JournalSectionItemUI item)
    {
        _current?.Button.IsChosen = false;
        _current = item;
        item.Button.IsChosen = true;
        _list.Reveal(item.Box);
        Scenegraph.DestroyImmediateChildren(_pages.Object);
        foreach (var article in item.Section.Articles)
            _pages.AddChild<ScrollView>().Fill().Content.AddChild<JournalArticleUI>().Populate(article.GetHeader(), article.GetText());
        _pagination.Setup();
        _pagination.GotoItem(item.Section.GetOldestUnreadFeedIndex());
        // Covers the page shown first, even if going to it raises no OnPageAppear; marking twice
        // changes nothing.
        MarkAsRead();
    }

    private void MarkAsRead()
    {
        // Open adds one page per article in the same order, so the page number is also the
        // article's index.
        _current!.Section.Articles[_pagination.CurrentPage].Read = true;
        _current.UpdateUnreadCounter();
        Journal.CurrentPdaDevice?.UpdateTotalUnread();
    }
}
