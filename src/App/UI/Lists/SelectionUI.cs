namespace Mirevo.UI.Lists;

/// <summary>One of several texts can be chosen.</summary>
public sealed class SelectionUI : OptionsUI
{
    /// <summary>A second click on the chosen text leaves none.</summary>
    public bool CanBeTakenBack { get; set; } = true;

    /// <summary>The number of the chosen text from 0, or -1.</summary>
    public int GetSelected() => Options.ToList().FindIndex(static option => option.IsChosen);

    protected override void Choose(Button pressed)
    {
        foreach (var option in Options)
            option.IsChosen = option == pressed && !(option.IsChosen && CanBeTakenBack);
    }
}
