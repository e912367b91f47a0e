using System.Collections;

namespace Mirevo.Popups;

/// <summary>Shows a popup and leaves through the port of the button that the learner pressed.</summary>
public sealed class GenericPopupSequence : PopupSequence
{
    /// <summary>What was pressed on earlier visits. The list lasts as long as the unit.</summary>
    public List<string> ButtonPressedIDs { get; set; } = [];

    /// <summary>Seconds after which the countdown or the wait for a phrase closes the popup; null if the node sets no limit.</summary>
    public float? TimeoutDuration { get; set; }

    /// <summary>A click anywhere closes the popup.</summary>
    public bool ClickToContinue { get; set; }

    protected override IEnumerator TimelineCR()
    {
        DialogUI.ClickToContinue = ClickToContinue;
        yield return DialogUI.RunCR();
        if (DialogUI.SelectionMade)
            LeaveByButton(DialogUI.SelectedOption);
    }
}
