using Mirevo.Core.Errors;

namespace Mirevo.UI.Lists;

/// <summary>
/// A tab bar with a page for each tab. Its owner clears it, creates the tabs, fills their pages and then initialises it.
/// </summary>
public sealed class TabUI : BoxComponent
{
    private readonly List<Tab> _tabs = [];
    private Row _top = null!;
    private TabBar _bar = null!;
    private Box _pages = null!;

    /// <summary>With the id of the tab, also if it was open already.</summary>
    public Signal<string> OnTabPressed { get; } = new();

    /// <summary>Leads through what is on the open page.</summary>
    public Pagination? Pagination { get; set; }

    public bool HideTabsIfOnlyOneTab { get; set; }

    public string CurrentTabID { get; private set; } = "";

    /// <returns>The page. What the caller puts there first holds the content: while that is empty, the tab is not shown.</returns>
    public Box CreateTab(TabData tabData)
    {
        var page = _pages.AddChild<Page>().Fill();
        page.Set(isShown: false);
        var button = _bar.AddTab(tabData.TabDisplayName.Length > 0 ? tabData.TabDisplayName : tabData.TabID);
        button.Clicked.Add(() => PressTab(tabData.TabID));
        _tabs.Add(new Tab(tabData.TabID, page, button));
        return page.Box;
    }

    /// <summary>Shows a tab, or the first one if the name is empty. Tabs without content leave the bar.</summary>
    public void InitialiseTabs(string defaultTabName)
    {
        if (_tabs.Count == 0)
        {
            ErrorHandlingManager.Instance?.HandleError(
                ErrorConsts.TABUI_FAILED, "No tab pages found. Tabs must be created before finalising.");
            return;
        }
        foreach (var tab in _tabs)
            tab.Button.Object.ActiveSelf = tab.Page.Object.Children is [{ Children.Count: > 0 }, ..];
        _top.Object.ActiveSelf = _tabs.Count > 1 || !HideTabsIfOnlyOneTab;
        ShowTabPage(defaultTabName.Length > 0 ? defaultTabName : _tabs[0].ID);
    }

    public void ClearTabs()
    {
        Scenegraph.DestroyChildren(_pages.Object);
        _bar.Clear();
        _tabs.Clear();
        CurrentTabID = "";
    }

    /// <summary>The page of a tab.</summary>
    public Box? GetTab(string tabName) => Find(tabName)?.Page.Box;

    protected override void Build()
    {
        Object.Add<Column>().Spacing = Space.Normal;
        _top = this.AddRow();
        _bar = _top.AddChild<TabBar>();
        _pages = this.AddChild<Box>("Pages").Grow();
    }

    private Tab? Find(string id) => _tabs.Find(tab => tab.ID == id);

    private void PressTab(string id)
    {
        ShowTabPage(id);
        OnTabPressed.Raise(id);
    }

    private void ShowTabPage(string id)
    {
        if (id == CurrentTabID)
            return;
        Find(CurrentTabID)?.Page.Go();
        CurrentTabID = id;
        _bar.Open = _tabs.FindIndex(tab => tab.ID == id);
        if (Find(id)?.Page is not { } page)
            return;
        page.Come();
        if (Pagination is null)
            return;
        Pagination.PageHolder = page.Object;
        Pagination.Setup();
    }

    /// <param name="TabDisplayName">Where it is empty, the id shows.</param>
    public sealed record TabData(string TabID, string TabDisplayName = "");

    private sealed record Tab(string ID, Page Page, Button Button);
}
