/*
 * Shows a text in one of two ways. With PassesAfter above 0 it posts a notification and ends
 * without waiting; otherwise it opens a dialog, waits for an answer, hides the dialog and runs the
 * action that belongs to the answer.
 */
using System.Collections;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Sessions.Steps;

/// <summary>Shows a text until the learner goes on. Back and Skip are there where they lead somewhere.</summary>
public sealed class MessageSequence(string term, bool allowBack, float width) : Sequence
{
    public float PassesAfter { get; init; }

    protected override IEnumerator TimelineCR()
    {
        if (PassesAfter > 0)
        {
            SystemUIManager.ShowNotification(Read("text"), PassesAfter);
            yield break;
        }
        // The position in this list is the number of the answer. With both extras it reads skip 0,
        // back 1, continue 2; with none, continue is 0 and LabelOf gives null for 1 and 2.
        List<(string Term, Action Go)> ways = [("steps/continue", static () => { })];
        if (allowBack && NodeOwner?.Leads("enter") == true)
            ways.Insert(0, ("steps/back", Back));
        if (NodeOwner?.Leads("skip") == true)
            ways.Insert(0, ("steps/skip", RequestSkip));

        var dialog = this.AddDialog<DialogUI>("Message", width);
        dialog.AddTexts();
        dialog.AddAnswers();
        dialog.Populate(
            Read("title"), Read("text"), LabelOf(0), LabelOf(1), LabelOf(2));
        dialog.Show();
        yield return dialog.WaitForUserSelectionCR();
        yield return dialog.HideCR();
        if (dialog.SelectionMade)
            ways[dialog.SelectedOption].Go();

        string? LabelOf(int way) => way < ways.Count ? Localisation.GetText(ways[way].Term) : null;
    }

    private string Read(string part) => StateManagement.GetText($"{term}/{part}");
}
