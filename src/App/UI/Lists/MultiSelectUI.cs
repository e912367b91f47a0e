namespace Mirevo.UI.Lists;

/// <summary>Any of several texts can be chosen.</summary>
public sealed class MultiSelectUI : OptionsUI
{
    public string[] GetSelectedStrings() =>
        [.. Options.Where(static option => option.IsChosen).Select(static option => option.Label.Value)];

    protected override void Choose(Button pressed) => pressed.IsChosen = !pressed.IsChosen;
}
