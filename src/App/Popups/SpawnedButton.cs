namespace Mirevo.Popups;

/// <param name="Number">Place of the id among all of the popup, also of those without a label.</param>
public sealed record SpawnedButton(int Number, string ID, Button Button)
{
    /// <summary>Shows that this is the answer, whether the learner pressed it, said it or left it to chance.</summary>
    public void Mark()
    {
        Button.Object.ActiveSelf = true;
        (Button.ChosenStyle, Button.IsChosen) = (ControlStyle.CardChosen, true);
    }
}
