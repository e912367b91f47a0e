/*
 * Fades in a dialog, waits for an answer and fades it out. Continue sets _isRead, so the timeline
 * runs to its end and the base class leaves by "exit"; Skip and Back go through the base class at
 * once, without the fade-out.
 */
using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI;
using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Widgets;

namespace Mirevo.StepGraph.Templates;

/// <summary>Shows a text until the learner goes on. Back and Skip are there where they lead somewhere.</summary>
public sealed class MessageSequence(string term, bool allowBack) : Sequence
{
    private const float Width = 400;

    private bool _isRead;

    protected override IEnumerator TimelineCR()
    {
        var panel = MakePanel().Object.Add<Group>();
        yield return Fade(panel, 0, 1, Motion.Appear);
        yield return Wait.Until(() => _isRead);
        yield return Fade(panel, 1, 0, Motion.Leave);
    }

    private Column MakePanel()
    {
        Object.Add<Background>().Fill().Surface = Surface.Scrim;
        var panel = this.AddPanel(Surface.Dialog).Pin(Anchor.Centre).Sized(Width);
        // With the term "intro" the keys are "intro/title" and "intro/text".
        panel.AddText(Localisation.GetText($"{term}/title"), TypeStyle.Title);
        panel.AddText(Localisation.GetText($"{term}/text"), colour: Palette.TextSoft);
        AddButtons(panel.AddRow(Space.Small, Align.End));
        return panel;
    }

    private void AddButtons(Row row)
    {
        row.Padding = new Edges(0, Space.Normal, 0, 0);
        // Without a skip link OnSkip falls back to "exit", where Continue leads already. Without
        // an owner the comparison is false too.
        if (NodeOwner?.Leads("skip") == true)
            row.AddButton(Localisation.GetText("steps/skip"), RequestSkip, ControlStyle.Quiet);
        if (allowBack && NodeOwner?.Leads("enter") == true)
            row.AddButton(Localisation.GetText("steps/back"), Back);
        row.AddButton(Localisation.GetText("steps/continue"), () => _isRead = true, ControlStyle.Primary);
    }

    /// <summary>
    /// Unscaled time keeps the fade running when game time is slowed or stopped.
    /// </summary>
    private Tween<float> Fade(Group panel, float from, float to, float seconds) =>
        Tween.Float(from, to, seconds, share => panel.Opacity = share).Unscaled().For(this);
}
