/*
 * Closes a unit in a fixed order: TimelineCR reports the session, shows the summary and darkens
 * the screen, then PostTimelineCR leaves the session. IsExercise guards the report, the fade and
 * the leaving, so an exercise shows its summary at most and the session around it stays open.
 * MakeSummary builds the dialog from the unit's own terms.
 */
using System.Collections;
using Mirevo.Sessions.Reporting;
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.Voice.Sounds;
using SkiaSharp;

namespace Mirevo.Sessions.Steps;

/// <summary>
/// The end of a unit: what to do and what to avoid, and then the dark. An exercise within a unit only ends with its summary.
/// </summary>
public sealed class CompleteScenarioSequence : Sequence
{
    private const float Width = 608;

    private static bool IsExercise => ScenarioManager.Instance is { IsInExercise: true };

    public override bool AllowUserSkip() => false;

    protected override IEnumerator TimelineCR()
    {
        // Reported only if the learner's data may be collected and a scenario is loaded. The
        // summary waits until this call has finished.
        if (!IsExercise && AppSettings.LearnerDataCollectionAllowed && ScenarioManager.Instance?.CurrentScenario is { } scenario)
        {
            MVLogger.Log("End Session");
            yield return ReportingTasks.CompleteSession(scenario.ID);
        }
        // The header decides for the whole summary: without it neither the sound nor the lists
        // come, and the sequence goes straight on to the fade.
        if (Localisation.GetText("summaryHeader").Length > 0)
        {
            AudioController.Instance?.PlayUI(UISounds.CompleteModule);
            yield return MakeSummary().RunCR();
        }
        else
        {
            MVLogger.Warning("Steps", "Couldn't find any text for the summary - Skipping");
        }
        if (!IsExercise && ScreenFade.Active is { } fade)
            yield return fade.FadeOutCR(1);
    }

    protected override IEnumerator PostTimelineCR()
    {
        // Runs as soon as the method is called, since it has no yield of its own and only hands on
        // the base's enumerator.
        if (!IsExercise)
            ScenarioManager.Instance?.LeaveCurrentSession(sessionCompleted: true);
        return base.PostTimelineCR();
    }

    private DialogUI MakeSummary()
    {
        var dialog = this.AddDialog<DialogUI>("Summary", Width);
        dialog.AddTexts();
        var lists = dialog.AddRow(Space.Large);
        (lists.Across, lists.Padding) = (Align.Start, new Edges(0, Space.Small, 0, 0));
        AddList(lists, "check_circle", Palette.Positive, "summaryDoList");
        AddList(lists, "cancel", Palette.Warning, "summaryDontList");
        dialog.AddAnswers();
        dialog.PopulateWithLocalisationIDs("summaryHeader", "summaryMessage", "steps/continue");
        return dialog;
    }

    /// <summary>Each line of the text is one piece of advice.</summary>
    private static void AddList(Row lists, string icon, SKColor colour, string term)
    {
        // One term serves twice: "summaryDoList" takes its heading from "steps/summaryDoList" and
        // its advice from the unit's "summaryDoList". A text "A\nB" gives two rows, each with the
        // icon.
        var list = lists.AddColumn(Space.Small).Grow();
        list.AddText(Localisation.GetText($"steps/{term}"), TypeStyle.Heading);
        foreach (string advice in Localisation.GetText(term).Split('\n'))
        {
            var line = list.AddRow(Space.Tiny);
            line.Across = Align.Start;
            line.AddIcon(icon, colour: colour);
            line.AddText(advice).Grow();
        }
    }
}
