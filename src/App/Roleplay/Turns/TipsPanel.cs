/*
 * Builds a dialog with one page per tip and a foot row that holds the pagination and the buttons
 * to report a tip and to go back to the talk. Open adds the dialog, fills it through Add and then
 * sets up the pagination. _tips and the pages grow in step, so the number of the current page also
 * finds the tip that Report passes on.
 */
using Mirevo.LanguageModel;
using Mirevo.UI;
using Mirevo.UI.Lists;
using Mirevo.UI.Typing;
using ReportManager = Mirevo.Analysis.Reports.ReportManager;

namespace Mirevo.Roleplay.Turns;

/// <summary>Tips below the faces, one to a page.</summary>
public sealed class TipsPanel : DialogUI
{
    private const string Terms = "dialog/llmConversationUI";
    private const float Width = 720;

    private readonly List<HelpTip> _tips = [];
    private Box _pages = null!;
    private float _height;
    private Pagination _pagination = null!;

    public static TipsPanel Open(LLMConversationSequence talk, IEnumerable<HelpTip> tips)
    {
        var panel = talk.AddDialog<TipsPanel>("Tips", Width);
        panel.StandBelowFaces();
        foreach (var tip in tips)
            panel.Add(tip);
        // Comes after the loop, when _pages holds a page for each tip.
        panel._pagination.Setup();
        return panel;
    }

    protected override void Build()
    {
        base.Build();
        _pages = this.AddChild<Box>("Pages");
        var foot = this.AddRow(Space.Normal);
        foot.Padding = new Edges(0, Space.Small, 0, 0);
        foot.AddRow().Grow().AddButton(Localisation.GetText($"{Terms}/reportTip"), Report, ControlStyle.Bare, "flag");
        _pagination = foot.AddChild<Pagination>();
        _pagination.PageHolder = _pages.Object;
        Cross = foot.AddRow(align: Align.End).Grow().AddButton(Localisation.GetText($"{Terms}/backToTalk"), () => ButtonClicked(0), ControlStyle.Primary);
    }

    private void Add(HelpTip tip)
    {
        _tips.Add(tip);
        var page = _pages.AddColumn(Space.Tiny).FillAlong(Anchor.Top);
        page.AddText(tip.Title, TypeStyle.Title).IsLiteral = true;
        page.AddText(tip.Text).IsLiteral = true;
        // As high as the longest needs it.
        _height = Math.Max(_height, page.ContentHeight(Width - 2 * Metrics.PanelPadding));
        // Tips that need 120, 200 and 150 leave the box at 120, then 200, then 200, so one height
        // fits them all.
        _pages.Sized(height: _height);
    }

    /// <summary>The tip on show.</summary>
    private void Report() => LLMReportManager.Ask(_tips[_pagination.CurrentPage].Text, ReportManager.Instance?.CurrentReport?.Id);
}
