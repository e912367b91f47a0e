using System.Collections;
using Mirevo.UI.Lists;

namespace Mirevo.Popups;

/// <summary>Leaves through the port of the option that the learner chose and then confirmed.</summary>
public sealed class SelectAndConfirmPopupSequence : PopupSequence
{
    /// <summary>Also names the label of its button.</summary>
    public const string NoSelectionPort = "noSelection";

    /// <summary>Names the label of the button.</summary>
    public const string ConfirmID = "confirm";

    private const int NoneAnswer = 0;
    private const int ConfirmAnswer = 1;

    private readonly List<int> _numbers = [];

    public required SelectionUI Options { get; init; }

    public required Button NoSelectionButton { get; init; }

    public required Button ConfirmButton { get; init; }

    public bool HasNoSelectionButton { get; set; }

    protected override void PreTimeline()
    {
        // Options without a label do not show; the others keep their numbers.
        _numbers.AddRange(Enumerable.Range(0, ButtonIDs.Count).Where(i => GetLabel(ButtonIDs[i]).Length > 0));
        if (_numbers.Count > 0)
            Options.ConfirmButton = ConfirmButton;
        Options.Populate([.. _numbers.Select(i => GetLabel(ButtonIDs[i]))]);
        SetButton(ConfirmButton, ConfirmID, ConfirmAnswer);
        SetButton(NoSelectionButton, NoSelectionPort, NoneAnswer);
        NoSelectionButton.Object.ActiveSelf = HasNoSelectionButton;
    }

    protected override IEnumerator TimelineCR()
    {
        yield return DialogUI.RunCR();
        if (DialogUI.SelectedOption == NoneAnswer)
            NodeOwner?.OnExit(NoSelectionPort);
        else if (Options.GetSelected() is >= 0 and var chosen)
            LeaveByButton(_numbers[chosen]);
    }

    private void SetButton(Button button, string id, int answer)
    {
        button.Label.Value = GetLabel(id);
        button.Clicked.Add(() => DialogUI.ButtonClicked(answer));
    }
}
