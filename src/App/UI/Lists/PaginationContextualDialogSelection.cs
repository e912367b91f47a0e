namespace Mirevo.UI.Lists;

/// <summary>Beside the <see cref="Pagination"/> of a dialog: answers with the page that shows.</summary>
public sealed class PaginationContextualDialogSelection : Component
{
    public void OnSelection() => OnSelection(Object.Get<Pagination>().CurrentPage);

    /// <param name="selected">From 0.</param>
    public void OnSelection(int selected) => Object.FindInParents<DialogUI>()!.ButtonClicked(selected);
}
