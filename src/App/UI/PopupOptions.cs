namespace Mirevo.UI;

/// <summary>What a popup says. A button without text is not there.</summary>
public sealed record PopupOptions(
    string Title, string Message, string Button1 = "", string Button2 = "", string Button3 = "")
{
    public const string DoNotShow = "";

    /// <summary>Stands for a cross in the corner, and is the answer of whoever presses it.</summary>
    public const int Cross = DialogUI.NoSelection;

    /// <summary>The number of the button that escape presses, from 0. Null for the only one there is, and for none of several.</summary>
    public int? WayOut { get; init; }

    /// <summary>Closes the popup without an answer: that of the step to which the question belongs.</summary>
    public CancellationToken Token { get; init; }
}
