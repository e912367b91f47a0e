/*
 * Opens a panel with the tips in place of the talk's canvas and waits until it has run, or skips
 * this when there are none; either way the learner's turn is requested next.
 */
using System.Collections;

namespace Mirevo.Roleplay.Turns;

/// <summary>Shows the tips that came, then it is the learner's turn again.</summary>
public sealed class LLMConversationHelpScreenHandler : TalkHandler<LLMConversationHelpScreenConfig>
{
    protected override IEnumerator WorkCR()
    {
        UI.UpdateButtonStates(action: false, exit: true, report: false);
        if (Data.Tips.Count > 0)
        {
            UI.HideCanvas();
            var panel = TipsPanel.Open(Talk, Data.Tips);
            yield return panel.RunCR();
            panel.Object.Destroy();
            UI.ShowCanvas();
        }
        Talk.RequestRecord(retry: false);
    }

    protected override void GiveUp() => Talk.HelpGenerationError();
}
