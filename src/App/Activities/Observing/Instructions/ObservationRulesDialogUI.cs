/*
 * Lays out the rules of an exercise from its panel data, with one or two rule boxes above the
 * hints and a button. Pressing the button ends the whole instruction sequence, not just this
 * panel.
 */
namespace Mirevo.Activities.Observing.Instructions;

/// <summary>What to watch out for, what to press, and how often.</summary>
public sealed class ObservationRulesDialogUI : ObservationInstructionsDialog<ObservationRulesPanelData>
{
    protected override void Fill(ObservationRulesPanelData data)
    {
        this.AddText(data.Title, TypeStyle.Title);
        this.AddText(data.ListenToText);
        var rules = this.AddRow(Space.Normal);
        if (data.IsCategorised)
        {
            AddRule(rules, data.LeftRuleText);
            AddRule(rules, data.RightRuleText);
        }
        else
        {
            // A single rule travels in the right text, as the left one is empty in that case.
            AddRule(rules, data.RightRuleText);
        }
        var end = this.AddRow(Space.Wide);
        var hints = end.AddColumn().Grow();
        hints.AddText(data.ChoicesText);
        hints.AddText(data.PromptText, colour: Palette.TextSoft);
        end.AddButton(Localisation.GetText("CONTINUE"), Continue, ControlStyle.Primary);
    }

    private static void AddRule(Row rules, string text)
    {
        var rule = rules.AddPanel(Surface.Inset, Space.Small).Grow();
        rule.AddText(text, TypeStyle.Label);
    }

    private void Continue()
    {
        // Tells the sequence to leave its loop at the next check, without waiting for the machine
        // to stop; hiding the panel lets its handler finish.
        Sequence.ExitSequence();
        Hide();
    }
}
