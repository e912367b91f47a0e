using System.Collections;
using Mirevo.Backend.Reporting;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Widgets;
using Mirevo.StepGraph;
using Mirevo.Voice.Sounds;

namespace Mirevo.Sessions.Steps;

/// <summary>The end of a unit: what to do and what to avoid, and then the dark.</summary>
public sealed class CompleteScenarioSequence : Sequence
{
    private bool _isRead;

    public override bool AllowUserSkip() => false;

    protected override IEnumerator TimelineCR()
    {
        if (AppSettings.LearnerDataCollectionAllowed && ScenarioManager.Instance?.CurrentScenario is { } scenario)
        {
            MVLogger.Log("End Session");
            yield return ReportingTasks.CompleteSession(scenario.ID);
        }
        if (Localisation.GetText("summaryHeader").Length > 0)
            yield return ShowSummary();
        else
            Log.Warning("Steps", "Couldn't find any text for the summary - Skipping");
        if (ScreenFade.Active is { } fade)
            yield return fade.FadeOutCR(1);
    }

    protected override IEnumerator PostTimelineCR()
    {
        ScenarioManager.Instance?.LeaveCurrentSession(sessionCompleted: true);
        return base.PostTimelineCR();
    }

    private IEnumerator ShowSummary()
    {
        AudioController.Instance?.PlayUI(UISounds.CompleteModule);
        var panel = MakePanel().Object.Add<Group>();
        yield return Fade(panel, 0, 1, Motion.Appear);
        yield return Wait.Until(() => _isRead);
        yield return Fade(panel, 1, 0, Motion.Leave);
    }

    private Column MakePanel()
    {
        Object.Add<Background>().Fill().Surface = Surface.Scrim;
        var panel = this.AddPanel(Surface.Dialog, spacing: Space.Normal).Pin(Anchor.Centre).Sized(608);
        panel.AddText(Localisation.GetText("summaryHeader"), TypeStyle.Title);
        panel.AddText(Localisation.GetText("summaryMessage"), colour: Palette.TextSoft);
        var lists = panel.AddRow(Space.Large);
        lists.Across = Align.Start;
        AddList(lists, "check_circle", Palette.Positive, "summaryDoList");
        AddList(lists, "cancel", Palette.Warning, "summaryDontList");
        panel.AddRow(align: Align.End).AddButton(
            Localisation.GetText("steps/continue"), () => _isRead = true, ControlStyle.Primary);
        return panel;
    }

    /// <summary>Each line of the text is one piece of advice.</summary>
    private static void AddList(Row lists, string icon, SkiaSharp.SKColor colour, string term)
    {
        var list = lists.AddColumn(Space.Small).Grow();
        foreach (string advice in Localisation.GetText(term).Split('\n'))
        {
            var line = list.AddRow(Space.Tiny);
            line.Across = Align.Start;
            line.AddIcon(icon, colour: colour);
            line.AddText(advice).Grow();
        }
    }

    private Tween<float> Fade(Group panel, float from, float to, float seconds) =>
        Tween.Float(from, to, seconds, share => panel.Opacity = share).Unscaled().For(this);
}
