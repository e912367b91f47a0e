namespace Mirevo.Selection.Panels;

/// <summary>Exercises one by one, and a way to find those for a skill.</summary>
public sealed class ExerciseSelectionUI : ModuleSelectionUI
{
    /// <param name="isFiltered">Only some exercises are shown.</param>
    public void AddFilterButton(bool isFiltered, Action open)
    {
        var button = Header.AddButton(Localisation.GetText("dialog/content/exercises/filter/open"), open, icon: "tune");
        button.ChosenStyle = ControlStyle.CardChosen;
        button.IsChosen = isFiltered;
    }
}
