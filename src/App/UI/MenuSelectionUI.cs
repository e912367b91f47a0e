namespace Mirevo.UI;

/// <summary>A dialog that lists buttons made by others; each answers with its place in the list.</summary>
public sealed class MenuSelectionUI : DialogUI
{
    private Column _buttonHolder = null!;
    private int _itemsAdded;

    public void Clear()
    {
        _itemsAdded = 0;
        Scenegraph.DestroyImmediateChildren(_buttonHolder.Object);
    }

    /// <summary>Takes terms.</summary>
    public void QuickPopulate(string title, string description)
    {
        SetLocalisedText("Text", title);
        SetLocalisedText(PopupUI.Body, description);
    }

    /// <summary>Takes in an item. The first one replaces those of an earlier menu.</summary>
    public void AddMenuItem(Button menuItem)
    {
        if (_itemsAdded == 0)
            Clear();
        int option = _itemsAdded++;
        menuItem.Object.SetParent(_buttonHolder.Object, keepWorld: false);
        menuItem.Clicked.Add(() => ButtonClicked(option));
    }

    protected override void Build()
    {
        base.Build();
        this.AddText("", TypeStyle.Title).Object.Name = "Text";
        this.AddText("", colour: Palette.TextSoft).Object.Name = PopupUI.Body;
        _buttonHolder = this.AddColumn(Space.Tiny, new Edges(0, Space.Small, 0, 0));
    }
}
