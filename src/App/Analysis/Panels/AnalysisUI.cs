/*
 * Shows a dialog with a checklist of scored criteria and the tip for the chosen line. Populate
 * fills the checklist and the tips side by side, so the index of a line is also the index of its
 * tip, and ChangeTip relies on that. RunCR plays the dialog from opening to closing; Populate has
 * to come first, because the first tip is chosen from the lines present.
 */
using System.Collections;
using Mirevo.Analysis.Local;
using Mirevo.Controls;
using Mirevo.Engine.Timing;
using Mirevo.UI;
using Mirevo.UI.Lists;

namespace Mirevo.Analysis.Panels;

/// <summary>What an answer had and what it lacked, with advice on the line that is chosen.</summary>
public sealed class AnalysisUI : DialogUI
{
    /// <summary>Seconds between two lines.</summary>
    private const float Pause = 0.3f;

    private readonly List<string> _tips = [];
    private ChecklistUI _checklist = null!;
    private Text _tipText = null!;

    /// <summary>-1 for none.</summary>
    public int CurrentTip { get; private set; } = -1;

    /// <param name="interventionID">The term above those of all lines.</param>
    public void Populate(string interventionID, IReadOnlyList<ScoreCriteria> scoreCriteria)
    {
        _checklist.Clear();
        _tips.Clear();
        foreach (var criteria in scoreCriteria)
        {
            string term = $"{interventionID}/{criteria.ID}";
            // A local of its own for each turn of the loop, so the click handler keeps this line's
            // index and not a later count.
            int number = _tips.Count;
            var line = _checklist.AddItem(Localisation.GetText(term), criteria.Passed, () => ChangeTip(number));
            line.Get<Button>().ChosenStyle = ControlStyle.CardChosen;
            line.Get<Button>().IsInteractable = criteria.Completed;
            // AddItem is told only passed or not passed, so both marks are removed for a criterion
            // that was not completed.
            if (!criteria.Completed)
                line.GetChild("Tick").ActiveSelf = line.GetChild("Cross").ActiveSelf = false;
            _tips.Add(Localisation.GetText($"{term}/{(criteria.Passed ? "pass" : criteria.Completed ? "fail" : "unavailable")}"));
        }
    }

    public void ChangeTip(int index)
    {
        CurrentTip = index;
        // With -1 the text is emptied, and since no line has that index, the loop below unmarks
        // them all.
        _tipText.Value = index < 0 ? "" : _tips[index];
        for (int i = 0; i < _checklist.NumItems; i++)
            _checklist.GetItem(i)!.Get<Button>().IsChosen = i == index;
    }

    public override IEnumerator RunCR()
    {
        // Presses are locked while the dialog builds up, and again below while it closes.
        using (UIInput.LockPresses())
        {
            yield return ShowCR();
            ChangeTip(FindFirst());
            yield return Wait.RealSeconds(Pause);
            yield return _checklist.ShowCR();
        }
        yield return WaitForUserSelectionCR();
        using (UIInput.LockPresses())
        {
            ChangeTip(-1);
            yield return Wait.RealSeconds(Pause);
            yield return HideCR();
        }
    }

    protected override void Build()
    {
        base.Build();
        this.AddTexts();
        _checklist = this.AddChild<ChecklistUI>("Criteria");
        _tipText = this.AddText("", colour: Palette.TextSoft);
        this.AddAnswers();
    }

    /// <summary>
    /// Skips lines whose criterion was not completed; -1, which ChangeTip takes as no tip, if none
    /// is left.
    /// </summary>
    private int FindFirst()
    {
        for (int i = 0; i < _checklist.NumItems; i++)
        {
            if (_checklist.GetItem(i)!.Get<Button>().IsInteractable)
                return i;
        }
        return -1;
    }
}
