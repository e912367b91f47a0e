/*
 * Fills a dialog from the answer judged last. Build lays out a home group with header, pages and
 * pagination, and beside it a box for the panels; it must have run before Fill, which writes into
 * those parts. Fill makes a panel for each entry that is shown and can be judged, and puts its
 * card on a page that has the entry's PageID. Pressing a card swaps the home group for the panel,
 * and closing the panel swaps back. Both ways run through Change, which keeps a single routine in
 * _change.
 */
using System.Collections;
using Mirevo.Accessibility;
using Mirevo.Analysis.Local;
using Mirevo.Controls;
using Mirevo.Engine.Timing;
using Mirevo.LanguageModel;
using Mirevo.Sessions;
using Mirevo.Sessions.Reporting;
using Mirevo.UI;
using Mirevo.UI.Lists;
using Metrics = Mirevo.Engine.UI.Theme.Metrics;

namespace Mirevo.Analysis.Panels;

/// <summary>
/// The results of an answer that was judged on this device: a card for each side of it, in groups. A card opens its panel in
/// the place of the page.
/// </summary>
public sealed class GenericAdvancedAnalysisUI : DialogUI
{
    /// <summary>
    /// Once a page's PanelCount reaches 6, FindPage opens another page under the same ID, so one
    /// PageID can stand for several pages.
    /// </summary>
    public const int MaxButtonsPerPage = 6;

    private const string NoPanelsHeader = "dialog/analysis/noPanels/header";
    private const string NoPanelsText = "dialog/analysis/noPanels/text";
    private const string NoWords = "dialog/analysis/noWords";
    private const float HeaderTop = 22;
    private const float PagesTop = 86;
    private const float PanelWidth = 560;

    /// <summary>The height of the page if there is nothing to show.</summary>
    private const float EmptyHeight = 200;

    /// <summary>Seconds in which the learner sees what they pressed.</summary>
    private const float PauseBeforePanel = 0.3f;
    private const float PauseBeforeHome = 0.5f;
    private const float FadeSeconds = 0.5f;

    private readonly List<AnalysisReviewPageUI> _pages = [];
    /// <summary>
    /// The panels behind the cards. HidePanels and Cross see only what is in this list.
    /// </summary>
    private readonly List<IAnalysisPanel> _panels = [];
    private Box _page = null!;
    private Group _home = null!;
    private Text _title = null!;
    private Text _description = null!;
    private Box _pagesHolder = null!;
    private Box _panelsHolder = null!;
    private Pagination _pagination = null!;
    /// <summary>
    /// The switch between home and panel that was started last; null until the first press.
    /// </summary>
    private Routine? _change;

    /// <inheritdoc/>
    public override Button? Cross => _panels.Find(static panel => panel.PanelObject.ActiveSelf)?.PanelObject.Find<AnalysisPanelUI>()?.Back;

    /// <summary>Shows the answer that was judged last, until the learner goes on.</summary>
    public override IEnumerator RunCR()
    {
        using var held = LookLock.Of(World).Hold();
        // Without data or config Fill is skipped, and the dialog still opens with the empty texts
        // from Build.
        if (PerformanceAnalysisManager.Instance is { AnalysisData: { } data, CurrentAnalysisUIConfig: { } config })
            Fill(data, config);
        yield return ShowCR();
        yield return WaitForUserSelectionCR();
        yield return Wait.RealSeconds(PauseBeforePanel);
        yield return HideCR();
    }

    /// <summary>
    /// Adds to _pages and _panels without clearing them, so it is meant to run once for each
    /// dialog.
    /// </summary>
    public void Fill(AnalysisData data, AnalysisUIConfig config)
    {
        _title.Value = Localisation.GetText($"{config.ID}/analysisMain/header");
        _description.Value = Localisation.GetText($"{config.ID}/analysisMain/text");
        string? reason = FindReasonAgainstWords(data);
        foreach (var entry in config.AnalysisPanels.Where(IsShown))
        {
            if (reason is not null && AnalysisPanelsHelper.JudgesWords(entry.Type))
            {
                // The entry gets the reason on its page, but neither a panel nor a card. AddCard
                // is not reached, so this entry does not set the page's HasResult.
                FindPage(entry, config).Explain(reason);
                continue;
            }
            // An entry for which no panel can be made leaves no trace: its page would only be
            // looked up in AddCard.
            if (AnalysisPanels.Make(_panelsHolder, entry, data, config) is not { } panel)
                continue;
            panel.PanelObject.Box().Pin(Anchor.Centre).Sized(PanelWidth);
            panel.PanelObject.Add<Background>().Surface = Surface.Panel;
            // The home group lies behind the panel, so its button leads back there and not out of
            // the dialog.
            panel.SetCloseAction(() => Change(ShowHomePanel()), actAsAHomePage: false);
            _panels.Add(panel);
            AddCard(entry, panel, data, config);
        }
        _pages.ForEach(static page => page.UpdateGridLayout());
        // Whoever typed begins with their words, not with what is only for voices.
        if (!data.IsSpoken)
            _pages.FindAll(static page => !page.HasResult).ForEach(page => page.Object.SiblingIndex = _pages.Count - 1);
        // Follows the reordering above, which moves each page without a result to the last place
        // in turn and so keeps their order: A, B, C with a result only on B become B, A, C.
        _pagination.Setup();
        if (!_pages.Exists(static page => page.HasResult))
            _description.Value = Localisation.GetText(NoPanelsText); // No card can be opened, or there is none.
        if (_pages.Count > 0)
            return;
        // Reached only without any page. The description has been replaced by then, because an
        // empty list has no page with a result either.
        _page.Sized(height: EmptyHeight);
        _title.Value = Localisation.GetText(NoPanelsHeader);
    }

    protected override void Build()
    {
        base.Build();
        // Reaches over the edges while the page rises.
        this.AddChild<Background>("Veil").Fill(-2 * Motion.AppearRise).Surface = Surface.Veil;
        _page = this.AddChild<Box>("Page").Pin(Anchor.Top).Sized(Metrics.ScreenWidth, Metrics.ScreenHeight);
        _home = _page.AddChild<Group>("HomePanel").Fill();
        var free = new Edges(Metrics.MarginX, 0, Metrics.MarginX + Metrics.UnitStrip + Space.Small, 0);
        var header = _home.AddRow(Space.Normal).FillAlong(Anchor.Top, free);
        // Pinned to the top, the row needs a negative offset to come down from the edge.
        header.Box.Position = new Vector2(0, -HeaderTop);
        var words = header.AddColumn().Grow();
        _title = words.AddText("", TypeStyle.Title);
        _description = words.AddText("", TypeStyle.Small, Palette.TextSoft);
        header.AddButton(Localisation.GetText("steps/continue"), () => ButtonClicked(0), ControlStyle.Primary);
        _pagesHolder = _home.AddChild<Box>("Pages").Fill(new Edges(Metrics.MarginX, PagesTop, Metrics.MarginX, Metrics.MarginY));
        _pagination = _home.AddChild<Pagination>().Pin(Anchor.Bottom, y: Space.Small);
        _pagination.PageHolder = _pagesHolder.Object;
        // A sibling of the home group and not its child: ChangeVisiblePanel switches the home
        // group off, and panels inside it would vanish too.
        _panelsHolder = _page.AddChild<Box>("Panels").Fill();
    }

    /// <summary>
    /// An entry that needs a language model is shown only if the current scenario offers one and
    /// requests are allowed. Without a scenario manager or a scenario the pattern fails, and the
    /// entry is left out.
    /// </summary>
    private static bool IsShown(AnalysisPanel entry) => AnalysisPanelsHelper.IsPanelEnabled(entry.Type)
        && (!AnalysisPanelsHelper.NeedsLanguageModel(entry.Type)
            || (ScenarioManager.Instance?.CurrentScenario is { LlmAvailable: true } && LLMRequestsData.CanUseLLM));

    /// <summary>Why nothing can be said about the words of the answer; null if it can.</summary>
    private static string? FindReasonAgainstWords(AnalysisData data)
    {
        if (data is { IsUnderstood: true, IsShort: false })
            return null;
        // Spoken answers get the "unclear" text even if they were understood but short; typed ones
        // get "short" in either case.
        return Localisation.GetText(data.IsSpoken ? $"{NoWords}/unclear" : $"{NoWords}/short");
    }

    /// <summary>
    /// Takes the first page with this ID that still has room, or else adds one at the end. Pages
    /// therefore stand in the order in which the entries first need them.
    /// </summary>
    private AnalysisReviewPageUI FindPage(AnalysisPanel entry, AnalysisUIConfig config)
    {
        if (_pages.Find(one => one.ID == entry.PageID && one.PanelCount < MaxButtonsPerPage) is { } known)
            return known;
        var page = _pagesHolder.AddChild<AnalysisReviewPageUI>().Fill();
        page.SetupPage(entry.PageID, $"{config.ID}/analysisMain/page/{entry.PageID}");
        _pages.Add(page);
        return page;
    }

    private void AddCard(AnalysisPanel entry, IAnalysisPanel panel, AnalysisData data, AnalysisUIConfig config)
    {
        var page = FindPage(entry, config);
        // Failed stands in for "nothing to wait for" here, so a panel that needs no service counts
        // by Ready alone. Null, while no criterion has ended, differs from Failed and lets the
        // page count as having a result.
        var answer = panel.UsesWebResponse ? FindAnswer(entry, config) : ScoreCriteria.Status.Failed;
        page.HasResult |= panel.Ready || answer != ScoreCriteria.Status.Failed;
        var card = page.Cards.AddChild<AnalysisButton>();
        card.Setup(panel, entry, data);
        card.Clicked.Add(() =>
        {
            ReportingManager.Post(Verbs.Clicked, "analysis_viewed", new ClickedEvent(entry.GetId()));
            Change(ChangeVisiblePanel(panel));
        });
        if (panel.UsesWebResponse)
            ShowProgress(card, panel, answer);
    }

    /// <summary>The first criterion that has ended says whether there is something to wait for; null while none has.</summary>
    private static ScoreCriteria.Status? FindAnswer(AnalysisPanel entry, AnalysisUIConfig config) =>
        entry.UsingScoreCriterias.Select(config.GetScoreCriteriaByID).OfType<ScoreCriteria>()
            .FirstOrDefault(static one => one.CompletionStatus != ScoreCriteria.Status.Waiting)?.CompletionStatus;

    /// <summary>
    /// Puts the card into its first state. A failed status marks it and never shows the spinner.
    /// </summary>
    private static void ShowProgress(AnalysisButton card, IAnalysisPanel panel, ScoreCriteria.Status? status)
    {
        if (status == ScoreCriteria.Status.Failed)
            card.OnScoreCriteriaFailed();
        else if (status == ScoreCriteria.Status.Completed)
            card.OnScoreCriteriaComplete();
        // Null and Completed both pass, so the spinner also turns when a criterion has completed
        // but the panel is not ready yet.
        if (status != ScoreCriteria.Status.Failed && !panel.Ready)
            card.DisplaySpinner(true);
    }

    /// <summary>Whatever was pressed last counts.</summary>
    private void Change(IEnumerator change)
    {
        // Pressing card A and then card B within 0.3 seconds stops A's routine in its pause, so
        // only B opens.
        _change?.Stop();
        _change = StartRoutine(change);
    }

    private IEnumerator ChangeVisiblePanel(IAnalysisPanel panel)
    {
        yield return Wait.RealSeconds(PauseBeforePanel);
        // Hides every panel and not just the last one, so this routine need not know which was
        // open.
        HidePanels();
        _home.Object.ActiveSelf = false;
        panel.PanelObject.ActiveSelf = true;
        ScreenReaderManager.Instance?.Announce(panel.PanelObject);
        // The group is added at the first opening and found again at later ones.
        yield return FadeIn(panel.PanelObject.GetOrAdd<Group>());
    }

    private IEnumerator ShowHomePanel()
    {
        yield return Wait.RealSeconds(PauseBeforeHome);
        HidePanels();
        _home.Object.ActiveSelf = true;
        yield return FadeIn(_home);
    }

    /// <summary>
    /// Panels are only switched off, so they keep their content for the next opening.
    /// </summary>
    private void HidePanels() => _panels.ForEach(static panel => panel.PanelObject.ActiveSelf = false);

    private static IEnumerator FadeIn(Group group)
    {
        // Set at once, so that the group does not flash at full opacity before the tween begins.
        // The wait lasts as long as the tween, which ends the routine together with the fade.
        group.Opacity = 0;
        Tween.Float(0, 1, FadeSeconds, value => group.Opacity = value).Unscaled().For(group);
        yield return Wait.RealSeconds(FadeSeconds);
    }
}
