namespace Mirevo.Menus.Hub;

/// <summary>The menu button on every page of the main menu, whose ways open in a column below it.</summary>
public sealed class PageMenu : CollapsibleMenu
{
    /// <summary>From the upper edge of the page, as the title beside it.</summary>
    public const float Top = 26;

    private const float LeastWidth = 224;

    private Box _fold = null!;
    private Column _list = null!;

    /// <summary>What a title row has to leave free at its end.</summary>
    public static float Width => Metrics.Button + Space.Tiny;

    protected override SceneObject Fold => _fold.Object;

    protected override void Build()
    {
        this.Pin(Anchor.Top).Sized(Metrics.ScreenWidth, Metrics.ScreenHeight);
        _fold = this.AddChild<Box>("Fold").Fill();
        _fold.Object.Add<PressArea>().Clicked.Add(CloseMenu);
        _list = _fold.AddPanel(Surface.Menu, Space.Tiny, spacing: 0)
            .Pin(Anchor.TopRight, Metrics.MarginX, Top + Metrics.Button + Space.Tiny);
        _fold.Object.ActiveSelf = false;
        AddMenuButton(this, ControlStyle.Card);
        MenuButton.Pin(Anchor.TopRight, Metrics.MarginX, Top);
    }

    protected override Button AddWay(MenuWay way, Action go)
    {
        if (way.StandsApart)
            _list.AddDivider(Space.Hair);
        var button = AddEntry(_list, way, go);
        var row = button.Object.Get<Row>();
        (row.Padding, row.Spacing, row.Align) = (new Edges(Space.Normal, 0), Space.Small, Align.Start);
        _list.Box.Width = null;
        _list.Box.Width = Math.Max(LeastWidth, _list.Box.Size.X);
        return button;
    }

    protected override void Clear() => Scenegraph.DestroyImmediateChildren(_list.Object);

    protected override void Update()
    {
        base.Update();
        bool isShown = ApplicationUI.Instance is { AllowUIMenus: true };
        if (MenuButton.Object.ActiveSelf != isShown)
            MenuButton.Object.ActiveSelf = isShown;
    }
}
