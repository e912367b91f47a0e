using Mirevo.UI.Lists;

namespace Mirevo.Selection.Panels;

/// <summary>Cards in tabs by who may see them, such as a course of the learner's organisation. A single tab needs no bar.</summary>
/// <typeparam name="T">What the learner chooses.</typeparam>
public abstract class TabbedPanel<T> : SelectionPanel<T>
{
    private Text _empty = null!;

    protected TabUI Tabs { get; private set; } = null!;

    /// <summary>Replaces what is shown. The first tab is that of the first item.</summary>
    /// <param name="items">In the order in which the groups came; each group is sorted already.</param>
    protected void Fill<TItem>(
        IReadOnlyList<TItem> items, Func<TItem, string> groupOf, int perPage, int perRow, Action<Grid, TItem> addCard)
    {
        Tabs.ClearTabs();
        _empty.Object.ActiveSelf = items.Count == 0;
        Tabs.Object.ActiveSelf = items.Count > 0;
        if (items.Count == 0)
        {
            Pagination.PageHolder = null;
            Pagination.Setup();
            return;
        }
        foreach (var group in items.GroupBy(groupOf))
        {
            var pages = Tabs.CreateTab(new TabUI.TabData(group.Key, Localisation.GetText($"dialog/tabButton/{group.Key}", allowEmpty: true)));
            foreach (var part in group.Chunk(perPage))
            {
                var page = pages.AddGrid(perRow, Metrics.Gutter).Fill();
                foreach (var item in part)
                    addCard(page, item);
            }
        }
        Tabs.InitialiseTabs("");
    }

    /// <summary>Stands in place of the cards where there are none.</summary>
    protected void SetEmptyText(string text) => _empty.Value = text;

    protected override void Build()
    {
        base.Build();
        Tabs = this.AddChild<TabUI>().Fill(new Edges(Metrics.MarginX, ContentTop, Metrics.MarginX, ContentBottom));
        (Tabs.Pagination, Tabs.HideTabsIfOnlyOneTab) = (Pagination, true);
        _empty = this.AddText("", colour: Palette.TextSoft).Pin(Anchor.Centre);
        _empty.Object.ActiveSelf = false;
    }
}
