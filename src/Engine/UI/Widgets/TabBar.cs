using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI.Theme;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>Names of pages side by side, one of which is open.</summary>
public sealed class TabBar : BoxComponent
{
    private const float IconSize = 18;

    private readonly List<Button> _tabs = [];
    private int _open;

    /// <summary>With the number of the tab that was opened, from 0.</summary>
    public Signal<int> Changed { get; } = new();

    /// <summary>-1 for none.</summary>
    public int Open
    {
        get => _open;
        set
        {
            if (_open == value)
                return;
            _open = value;
            Show();
            Changed.Raise(value);
        }
    }

    /// <summary>All tabs are equally wide, in a bar that others give its width.</summary>
    public bool IsEven { get; set; }

    public Button AddTab(string text, string? icon = null)
    {
        int number = _tabs.Count;
        var tab = this.AddButton(text, () => Open = number, ControlStyle.Tab, icon);
        tab.Sized(IsEven ? 0 : null, Metrics.Tab).Grow();
        tab.ChosenStyle = ControlStyle.TabChosen;
        tab.Object.Get<Row>().Padding = new Edges(Space.Normal, 0);
        tab.Label.Style = TypeStyle.LabelSmall;
        tab.Object.FindInChildren<Icon>(inactive: true)?.Sized(IconSize, IconSize);
        _tabs.Add(tab);
        Show();
        return tab;
    }

    public void Clear()
    {
        foreach (var tab in _tabs)
            tab.Object.Destroy();
        _tabs.Clear();
    }

    protected override void Build()
    {
        Object.Add<Background>().Surface = Surface.Inset;
        var row = Object.Add<Row>();
        (row.Padding, row.Spacing) = (Metrics.StripPadding, Space.Hair);
    }

    private void Show()
    {
        for (int i = 0; i < _tabs.Count; i++)
            _tabs[i].IsChosen = i == _open;
    }
}
