namespace Mirevo.SceneStaging.Screens;

/// <summary>A list on a screen in the room, of which single elements can be made to stand out.</summary>
public sealed class ListWithHighlightableElementsUI : BoxComponent
{
    public void AddItem(string key, string text)
    {
        var item = this.AddChild<Text>(key);
        (item.Value, item.Style) = (text, TypeStyle.Caption);
        SetHighlight(key, state: false);
    }

    public void SetHighlight(string key, bool state)
    {
        if (Scenegraph.GetComponentInChild<Text>(Object, key) is { } item)
            item.Colour = state ? Palette.Accent : Palette.TextSoft;
    }

    protected override void Build() => Object.Add<Column>().Spacing = Space.Tiny;
}
