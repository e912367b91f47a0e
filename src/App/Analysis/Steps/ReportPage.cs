/*
 * Shows a report as pages of cards on the left and one panel on the right, which holds either
 * general advice or the details of the chosen card. Build makes the empty frame, and Fill must
 * follow to put in texts, tabs and cards. Pressing a card marks it and calls OpenAnalysisPanel,
 * which fades the advice out; closing the details or pressing a tab fades it back in. Whether
 * _mainPanel is active tells which of the two states the page is in, and _cards spans the cards of
 * all tabs.
 */
using Mirevo.Accessibility;
using Mirevo.Analysis.Panels;
using Mirevo.Analysis.Reports;
using Mirevo.Engine.Timing;
using Mirevo.UI;
using Mirevo.UI.Lists;
using Metrics = Mirevo.Engine.UI.Theme.Metrics;

namespace Mirevo.Analysis.Steps;

/// <summary>
/// The report: a card for each side of an answer, with a tab for each answer if there are several. The panel of the card
/// that was pressed opens beside them.
/// </summary>
public sealed class ReportPage : DialogUI
{
    private const int CardsPerPage = 6;
    private const int CardsPerRow = 2;
    private const float CardHeight = 112;
    private const float HeaderTop = 26;
    private const float ContentTop = 84;
    private const float ContentBottom = 64;
    private const float CardsWidth = 416;
    private const float FadeSeconds = 0.1f;

    private readonly List<DynamicAnalysisButton> _cards = [];
    private Text _title = null!;
    private Text _description = null!;
    private Text _hint = null!;
    private TabUI _tabs = null!;
    private Group _mainPanel = null!;
    private Group _analysisPanel = null!;

    /// <inheritdoc/>
    public override Button? Cross => _analysisPanel.Object.FindInChildren<DynamicAnalysisPanel>()?.WayBack;

    /// <returns>False if there is nothing to show.</returns>
    public bool Fill(Report? report, IReadOnlyList<Section> sections)
    {
        // Sections without assessments get no tab. AddTab relies on this, as it reads Assessments
        // without a check. Tabs are numbered after the filter: of three sections with an empty
        // second one, the others are 0 and 1.
        Section[] filled = [.. sections.Where(static section => section.Assessments is { Length: > 0 })];
        // Leaves before anything is changed, so the caller can throw the page away and show
        // something else.
        if (report is null || filled.Length == 0)
            return false;
        _title.Value = report.Title ?? "";
        _description.Value = string.IsNullOrEmpty(report.Description)
            ? Localisation.GetText("dialog/analysis/description")
            : TextUtils.KeepMarks(report.Description, Localisation.Language);
        _tabs.ClearTabs();
        // Goes together with clearing the tabs, or else Choose and the search for the chosen card
        // would still go through cards of the last report.
        _cards.Clear();
        for (int i = 0; i < filled.Length; i++)
            AddTab(filled[i], i);
        // The hint to choose a card makes sense only if at least one card reports that it is open.
        _hint.Object.ActiveSelf = _cards.Exists(static card => card.IsOpen);
        _tabs.InitialiseTabs("");
        // A single tab hides its bar, so the panels start at the top of the content; with two or
        // more they move down by the bar and a gap.
        PlacePanels(below: filled.Length > 1 ? Metrics.TabBar + Space.Normal : 0);
        return true;
    }

    /// <summary>In place of the one that is open.</summary>
    public void OpenAnalysisPanel(Assessment assessment, Transcript? sectionTranscript)
    {
        // The old details go at once, not at the end of the frame, so that Cross finds the way
        // back of the new panel.
        Scenegraph.DestroyImmediateChildren(_analysisPanel.Object);
        var panel = _analysisPanel.AddPanel(Surface.Panel).Fill();
        panel.AddChild<DynamicAnalysisPanel>().Grow().SetupPanel(assessment, sectionTranscript, CloseAnalysisPanel);
        _analysisPanel.Object.ActiveSelf = true;
        ScreenReaderManager.Instance?.Announce(panel.Object);
        Fade(_analysisPanel, 0, 1);
        // If details were open already, the advice is hidden and only the new panel fades in.
        // Otherwise the advice stays active until its fade has ended.
        if (_mainPanel.Object.ActiveSelf)
            Fade(_mainPanel, 1, 0).Then(() => _mainPanel.Object.ActiveSelf = false);
    }

    public void CloseAnalysisPanel()
    {
        // Must come before ShowMainPanel, which takes the mark off every card, after which the
        // chosen one could not be found.
        if (_cards.Find(static card => card.IsChosen) is { } card)
            UserInterface.Of(World).Selection.Select(card.Object); // The keyboard goes on from there.
        ShowMainPanel();
    }

    private void ShowMainPanel()
    {
        // Tabs call this on each press, also when the advice is already there and nothing has to
        // fade.
        if (_mainPanel.Object.ActiveSelf)
            return;
        Choose(null);
        _mainPanel.Object.ActiveSelf = true;
        Fade(_mainPanel, 0, 1);
        Fade(_analysisPanel, 1, 0).Then(() => _analysisPanel.Object.ActiveSelf = false);
    }

    /// <summary>
    /// Assigns the fields that start as null, so neither Fill nor the panel methods may run before
    /// it.
    /// </summary>
    protected override void Build()
    {
        base.Build();
        // Reaches over the edges while the page rises.
        this.AddChild<Background>("Veil").Fill(-2 * Motion.AppearRise).Surface = Surface.Veil;
        var page = this.AddChild<Box>("Page").Pin(Anchor.Top).Sized(Metrics.ScreenWidth, Metrics.ScreenHeight);
        AddHeader(page);
        _tabs = page.AddChild<TabUI>().Fill(new Edges(Metrics.MarginX, ContentTop, Metrics.MarginX, ContentBottom));
        _tabs.HideTabsIfOnlyOneTab = true;
        // Open details belong to a card of the tab that was left, so the advice takes their place.
        _tabs.OnTabPressed.Add(_ => ShowMainPanel());
        _tabs.Pagination = page.AddChild<Pagination>().Pin(Anchor.BottomLeft, Metrics.MarginX, Space.Normal);
        _mainPanel = page.AddChild<Group>("Main");
        var advice = _mainPanel.AddPanel(Surface.Panel).Fill();
        advice.AddIcon("lightbulb", Metrics.IconFeature, Palette.Accent);
        _description = advice.AddText("", TypeStyle.Heading);
        _description.IsLiteral = true;
        Summary = _description;
        _hint = advice.AddText(Localisation.GetText("analytics/chooseCard"), colour: Palette.TextSoft);
        _analysisPanel = page.AddChild<Group>("Analysis");
        // Starts as the opposite of the main panel; from then on opening and closing swap the two.
        _analysisPanel.Object.ActiveSelf = false;
    }

    /// <summary>
    /// Changes opacity alone. Callers switch a group on before it fades in, and off only once it
    /// has faded out.
    /// </summary>
    private static Tween<float> Fade(Group group, float from, float to) =>
        Tween.Float(from, to, FadeSeconds, value => group.Opacity = value).Unscaled().For(group);

    private void AddHeader(Box page)
    {
        // The right edge keeps extra room for the unit strip, so the button at the end of the row
        // stays clear of it.
        var free = new Edges(Metrics.MarginX, 0, Metrics.MarginX + Metrics.UnitStrip + Space.Small, 0);
        var header = page.AddRow(Space.Normal).FillAlong(Anchor.Top, free).Sized(height: Metrics.Button);
        header.Box.Position = new Vector2(0, -HeaderTop);
        _title = header.AddText("", TypeStyle.Title).Grow();
        _title.IsLiteral = true;
        header.AddButton(Localisation.GetText("analytics/done"), () => ButtonClicked(0), ControlStyle.Primary);
    }

    private void PlacePanels(float below)
    {
        // One gutter to the right of the cards. Both groups get the same rectangle, since one
        // replaces the other.
        float left = Metrics.MarginX + CardsWidth + Metrics.Gutter;
        foreach (var panel in new[] { _mainPanel, _analysisPanel })
            panel.Fill(new Edges(left, ContentTop + below, Metrics.MarginX, Metrics.MarginY));
    }

    private void AddTab(Section section, int number)
    {
        // A section without an id or title gets its place among the tabs, counted from 0 for the
        // id and from 1 for the title: the first is "0" and reads "1".
        string id = string.IsNullOrEmpty(section.Id) ? $"{number}" : section.Id;
        string title = string.IsNullOrEmpty(section.SectionTitle) ? $"{number + 1}" : section.SectionTitle;
        var pages = _tabs.CreateTab(new TabUI.TabData(id, title));
        // Each chunk becomes a page of its own: 14 assessments make pages of 6, 6 and 2 cards,
        // with two cards to a row.
        foreach (var part in section.Assessments!.Chunk(CardsPerPage))
        {
            var page = pages.AddChild<Box>("Cards").Fill();
            var grid = page.AddGrid(CardsPerRow, Metrics.Gutter).Pin(Anchor.TopLeft).Sized(CardsWidth);
            foreach (var assessment in part)
                AddCard(grid, assessment, section);
        }
    }

    private void AddCard(Grid grid, Assessment assessment, Section section)
    {
        var card = grid.AddChild<DynamicAnalysisButton>().Sized(height: CardHeight);
        // Asks by the section's own index, which can differ from the number of its tab once empty
        // sections are left out.
        card.IsTyped = RoleplayConversationTracker.WasTyped(section.SectionIndex);
        card.SetupButton(assessment);
        card.Clicked.Add(() =>
        {
            // The mark is what CloseAnalysisPanel later looks for to give the selection back to
            // this card.
            Choose(card);
            OpenAnalysisPanel(assessment, section.Transcript);
        });
        _cards.Add(card);
    }

    /// <summary>
    /// At most one card is marked, across all tabs; null matches none and so clears them all.
    /// </summary>
    private void Choose(DynamicAnalysisButton? chosen)
    {
        foreach (var card in _cards)
            card.IsChosen = card == chosen;
    }
}
