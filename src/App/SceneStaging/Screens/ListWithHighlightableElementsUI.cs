namespace Mirevo.SceneStaging.Screens;

/// <summary>A list on a screen in the room, of which single elements can be made to stand out.</summary>
public sealed class ListWithHighlightableElementsUI : BoxComponent, ISmartTextReceiver
{
    public string GetName() => Object.Name;

    /// <summary>On a slide, its elements are the terms below its own.</summary>
    public void Set(string localeID)
    {
        Scenegraph.DestroyImmediateChildren(Object);
        foreach (string term in Localisation.GetPartialKeyMatches($"{localeID}/"))
            AddItem(term[(localeID.Length + 1)..], Localisation.GetText(term));
    }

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
