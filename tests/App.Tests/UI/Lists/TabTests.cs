/*
 * Each test builds a TabUI on a screen of its own, fills it through CreateTab and then calls
 * InitialiseTabs, which opens a tab and settles what the bar shows. What follows is checked from
 * two sides: the pages through GetTab and the active state of their objects, and the bar through
 * the buttons found under it. Clicks go through PopupApp, so they take the way of a real pointer.
 */
using Mirevo.Core.Errors;
using Mirevo.UI.Lists;

namespace Mirevo.App.Tests.UI.Lists;

public sealed class TabTests : IDisposable
{
    private readonly PopupApp _app = new();
    private readonly TabUI _tabs;

    public TabTests() => _tabs = _app.Screen.AddChild<TabUI>().Fill();

    /// <summary>
    /// Searched anew at each use, so it shows the bar as it is now. Without a TabBar it is empty
    /// rather than null, so Assert.Empty holds there too.
    /// </summary>
    private List<Button> Buttons => _tabs.Object.FindInChildren<TabBar>()?.Object.FindAllInChildren<Button>() ?? [];

    public void Dispose() => _app.Dispose();

    [Fact]
    public void APressShowsThePageAndTellsTheOwnerEachTime()
    {
        var pressed = new List<string>();
        _tabs.OnTabPressed.Add(pressed.Add);
        AddTabs("first", "second");
        _tabs.InitialiseTabs("");
        Assert.Equal("first", _tabs.CurrentTabID);

        _app.Click(Buttons[1]);
        // The tab is already open by now, yet its owner hears of this press too, hence "second"
        // twice.
        _app.Click(Buttons[1]);
        _app.App.Run(1);
        Assert.Equal(["second", "second"], pressed);
        Assert.Equal((false, true), (_tabs.GetTab("first")!.Object.ActiveSelf, _tabs.GetTab("second")!.Object.ActiveSelf));
        Assert.Equal([false, true], Buttons.Select(static button => button.IsChosen));
    }

    [Fact]
    public void EmptyTabsLeaveTheBar()
    {
        AddTabs("full");
        // Unlike those from AddTabs, this tab has no column and no text, so just one of the two
        // gets a button.
        _tabs.CreateTab(new TabUI.TabData("empty"));
        _tabs.InitialiseTabs("");
        Assert.Equal("full", Assert.Single(Buttons).Label.Value);
    }

    [Fact]
    public void ASingleTabNeedsNoBar()
    {
        _tabs.HideTabsIfOnlyOneTab = true;
        AddTabs("only");
        _tabs.InitialiseTabs("");
        Assert.Empty(Buttons);
        Assert.Equal(_tabs.Box.Size, _tabs.GetTab("only")!.Size);
    }

    [Fact]
    public void ClearedTabsOpenAnewAtTheSameId()
    {
        AddTabs("first", "second");
        _tabs.InitialiseTabs("second");
        _tabs.ClearTabs();
        Assert.Null(_tabs.GetTab("second"));
        AddTabs("first", "second");
        _tabs.InitialiseTabs("second");
        Assert.True(_tabs.GetTab("second")!.Object.ActiveSelf);
    }

    [Fact]
    public void ThePagerFollowsTheOpenTab()
    {
        _tabs.Pagination = _app.Screen.AddChild<Pagination>();
        AddTabs("long", "short");
        // With the column from AddTabs this makes two for "long", while "short" keeps one and
        // needs no pager.
        _tabs.GetTab("long")!.AddColumn();
        _tabs.InitialiseTabs("");
        Assert.True(_tabs.Pagination.Object.ActiveSelf);
        _app.Click(Buttons[1]);
        Assert.False(_tabs.Pagination.Object.ActiveSelf);
    }

    [Fact]
    public void WithoutTabsTheLearnerIsToldThatSomethingFailed()
    {
        // The manager has to exist before InitialiseTabs runs into the missing tabs, as the error
        // is expected from that call.
        new SceneObject("Errors").Add<ErrorHandlingManager>();
        _tabs.InitialiseTabs("");
        Assert.Contains("E012", Assert.Single(_app.App.Errors).Message);
    }

    private void AddTabs(params string[] ids)
    {
        foreach (string id in ids)
            _tabs.CreateTab(new TabUI.TabData(id)).AddColumn().AddText("Content");
    }
}
