/*
 * Clears the room of everybody but the coach, then lets the learner go back and forth between two
 * dialogs until they continue or skip. What they pick lives in local variables of ChooseCR and
 * reaches the settings only with "Continue". Afterwards the selected coach's name is put into the
 * session's state, and WasSkipped tells AICoachSelectionNode which way to leave.
 */
using System.Collections;
using Mirevo.Avatars;
using Mirevo.LanguageModel.Coaching;
using Mirevo.Sessions;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.Roleplay.Coaching;

/// <summary>Sends everybody else out of the room, and asks the learner who their coach is to be. Only "Continue" keeps the choice.</summary>
public sealed class AICoachSelectionSequence : Sequence
{
    private const string CURRENT_AI_COACH = "currentAiCoach";

    public AICoachCategory Category { get; set; }

    /// <summary>The learner goes on without a coach.</summary>
    public bool WasSkipped { get; private set; }

    protected override IEnumerator TimelineCR()
    {
        AppSettings.HardPauseAllowed = false;
        yield return EmptyRoomCR();
        yield return ChooseCR();
        // Reads the settings anew, so after "Continue" this is the new coach, and after a skip the
        // one selected before. A coach must be selected by then.
        ScenarioManager.Instance?.CurrentSession?.SetState(CURRENT_AI_COACH, AICoachSettingsHelper.GetSelectedCoach()!.DisplayName);
    }

    private static IEnumerator EmptyRoomCR()
    {
        string? coach = AICoachSettingsHelper.GetAICoachCharacterInfo()?.AvatarName;
        var people = AvatarManager.Instance!;
        // With no coach character the name is null, and everybody loaded except the user counts as
        // another.
        var others = people.GetLoadedAvatars(includeUser: false).Where(one => one.Object.Name != coach).ToList();
        var audience = people.CurrentLODAvatarSetup;
        bool hasAudience = audience?.GetAllLoadedAvatars().Count > 0;
        // Nobody to send away, so the screen need not go dark.
        if (others.Count == 0 && !hasAudience)
            yield break;
        yield return ScreenFade.Active?.FadeOutCR();
        // Between the fades, so that nobody is seen to vanish. The others are only hidden, whereas
        // the audience is unloaded.
        foreach (var other in others)
            other.SetHidden(true);
        if (hasAudience)
            audience!.UnloadAllAvatars();
        yield return ScreenFade.Active?.FadeInCR();
    }

    private IEnumerator ChooseCR()
    {
        // Kept across the rounds: whoever confirms another coach and then skips leaves the
        // settings untouched.
        var (coach, style) = (AICoachSettingsHelper.GetSelectedCoach(), AICoachSettingsHelper.GetSelectedStyle());
        bool isSkippable = AICoachSettingsHelper.IsCategorySkippable(Category);
        while (true)
        {
            var panel = this.AddDialog<AICoachMainPanel>("Coach", AICoachMainPanel.Width);
            panel.Populate(coach, style, isSkippable, Category);
            yield return panel.RunCR();
            var answer = panel.Chosen;
            panel.Object.Destroy();
            WasSkipped = answer == AICoachMainPanel.Answer.Skip;
            if (answer == AICoachMainPanel.Answer.Continue)
                AICoachSettingsHelper.Select(coach?.ID ?? "", style?.ID ?? "");
            if (answer != AICoachMainPanel.Answer.EditCoach)
                yield break;

            var choices = this.AddDialog<AICoachSelectionPanel>("Coaches", AICoachSelectionPanel.Width);
            choices.Populate(coach?.ID, style?.ID);
            yield return choices.RunCR();
            // After going back, the main panel opens again with the same coach and style as
            // before.
            if (choices.IsConfirmed)
                (coach, style) = (choices.Coach, choices.Style);
            choices.Object.Destroy();
        }
    }
}
