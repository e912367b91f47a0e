using Mirevo.SceneStaging.Slides;
using Mirevo.UI.Lists;

namespace Mirevo.Documents;

/// <summary>Documents to choose from, six to a page, with a tab for each kind of visibility if there are several.</summary>
public sealed class DocumentBrowserSelectionUI : BoxComponent
{
    private const int DocumentsPerPage = 6;
    private const float CardHeight = 52;
    private const float ArrowsBelow = 48;

    /// <summary>Stands free above the list where there is no tab bar.</summary>
    private const float Top = Metrics.TabBar + Space.Normal;

    private readonly List<(Document Document, Button Card, Icon Sign)> _cards = [];
    private TabUI _tabs = null!;

    public Signal<Document> OnSelection { get; } = new();

    /// <summary>All documents in one list.</summary>
    /// <param name="describe">What stands at the end of a card.</param>
    public void Populate(IReadOnlyList<Document> documents, Func<Document, string> describe)
    {
        _tabs.HideTabsIfOnlyOneTab = true;
        _tabs.Fill(new Edges(0, Top, 0, 0));
        Populate([("all", "", documents)], describe);
    }

    /// <param name="describe">What stands at the end of a card.</param>
    public void Populate(IEnumerable<(string ID, string Name, IReadOnlyList<Document> Documents)> tabs, Func<Document, string> describe)
    {
        _tabs.ClearTabs();
        _cards.Clear();
        bool hasTabs = false;
        foreach (var (id, name, documents) in tabs)
        {
            hasTabs = true;
            var pages = _tabs.CreateTab(new TabUI.TabData(id, name));
            foreach (var part in documents.Chunk(DocumentsPerPage))
            {
                var page = pages.AddColumn(Space.Small).Fill();
                foreach (var document in part)
                    AddCard(page, document, describe(document));
            }
        }
        if (hasTabs)
            _tabs.InitialiseTabs("");
        else
            _tabs.Pagination!.Setup();
    }

    /// <param name="document">Null takes the choice back.</param>
    public void SetSelected(Document? document)
    {
        foreach (var (own, card, sign) in _cards)
        {
            card.IsChosen = own == document;
            bool isHere = own.Location == DocumentLocation.DisplayAssets || Path.IsPathRooted(own.RetrieveID);
            (sign.Name, sign.Colour) = own == document ? ("check_circle", Palette.Accent) : ("download", Palette.TextSoft);
            sign.Object.ActiveSelf = own == document || !isHere;
        }
    }

    /// <summary>Beside the tabs: a way to bring further documents, and a look for those that have come.</summary>
    /// <param name="add">Null where nobody may.</param>
    public void AddRefresh(string addText, Action? add, Action refresh)
    {
        var row = this.AddRow(Space.Small).Pin(Anchor.TopRight);
        if (add is not null)
            row.AddButton(addText, add, icon: "upload");
        row.AddIconButton("refresh", "icons/refresh", refresh);
    }

    protected override void Build()
    {
        this.Fill();
        _tabs = this.AddChild<TabUI>().Fill();
        _tabs.Pagination = this.AddChild<Pagination>().Pin(Anchor.Bottom, y: -ArrowsBelow);
    }

    private void AddCard(Column page, Document document, string description)
    {
        var card = page.AddButton(ControlStyle.Card, () => OnSelection.Raise(document)).Sized(height: CardHeight);
        card.ChosenStyle = ControlStyle.CardChosen;
        var row = card.Object.Add<Row>();
        (row.Padding, row.Spacing) = (new Edges(Space.Wide, 0), Space.Large);
        var name = row.AddText(document.DisplayName, TypeStyle.Heading).Grow();
        (name.IsLiteral, name.MaxLines, name.Overflow) = (true, 1, Engine.UI.Typography.Overflow.Ellipsis);
        row.AddText(description, colour: Palette.TextSoft);
        var place = row.AddChild<Box>("Sign").Sized(Metrics.IconLarge, Metrics.IconLarge);
        _cards.Add((document, card, place.AddIcon("download", Metrics.IconLarge)));
        SetSelected(null);
    }
}
