/*
 * Checks the journal from the trigger that gives an article to the panel that shows it: what
 * counts as read, what outlasts a restart, and how reminders and the tutorial step behave. The
 * constructor has a small unit written and the catalogue loaded, and each test then plays that
 * unit. Give hands out articles by id, Open shows the panel and so reads the article it opens at,
 * and Unread lists what is left.
 */
using Mirevo.App.Tests.Sessions;
using Mirevo.Core.Commands;
using Mirevo.Dialogs;
using Mirevo.Journal;
using Mirevo.Menus.Hub;
using Mirevo.SceneStaging.Triggers;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;
using Mirevo.StepGraph.Nodes;
using Mirevo.UI.Lists;

namespace Mirevo.App.Tests.Journal;

public sealed class JournalTests : IDisposable
{
    /// <summary>
    /// The Notes section takes its title from the entry under courseMenu, pda and section. A
    /// category without such an entry has no title and is not listed.
    /// </summary>
    private const string Terms = """
        {
            "name": "<i>{{who}}</i>",
            "courseMenu": { "intro": "Beginning", "end": "The end", "pda": { "section": { "notes": "Notes" } } },
            "a": { "header": "First", "text": "For {{who}}" },
            "b": { "header": "Second", "text": "Two" },
            "reminder": { "header": "Breathe", "text": "Now" }
        }
        """;

    private readonly UnitApp _app = new("unit");

    /// <summary>
    /// The order counts: the unit is written with the backend's restart, and the catalogue is
    /// loaded after that so that it includes the unit.
    /// </summary>
    public JournalTests()
    {
        _app.Backend.Restart(WriteUnit);
        _app.Backend.Finish(UnitApp.Packs.LoadCatalogAsync());
    }

    private static PDAManager Manager => PDAManager.Instance!;

    /// <summary>
    /// Worked out anew at each use, in the order of the sections and their articles.
    /// </summary>
    private static IEnumerable<string> Unread =>
        Manager.JournalSections.SelectMany(static section => section.Articles).Where(static article => !article.Read).Select(static article => article.Id);

    public void Dispose() => _app.Dispose();

    [Fact]
    public void WhatWasReadIsStillReadAfterLeavingAndResuming()
    {
        _app.Play("unit");
        // The repeated a adds no second article, so once the panel has opened at a, only b is
        // unread.
        Give("a", "b", "a");
        Open();
        Assert.Equal(["b"], Unread);
        StepSequencer.Instance!.CurrentStep!.OnExit("exit"); // To the next checkpoint, which saves.
        Assert.Equal("second wait", UnitApp.CurrentStep);
        UnitApp.Units.LeaveModule();
        // Leaving empties the manager, so what is there after the restart comes from the saved
        // state.
        Assert.Empty(Manager.JournalSections);

        _app.Restart();
        _app.Play("unit", "end", _app.Saved("unit"));
        Assert.Equal(["b"], Unread);
        // Resuming must not add the guide twice, and giving a again must not make it unread.
        Assert.Single(Manager.JournalSections, static section => section.SectionLocalisationId == PDAManager.Guide);
        Give("a");
        Assert.Equal(["b"], Unread);
        Open(); // At the first that is unread.
        Assert.Empty(Unread);
    }

    [Fact]
    public void EachPageThatTurnsUpIsReadAndSectionsWithoutATitleAreNotListed()
    {
        _app.Play("unit");
        Give("untitled", "a", "b");
        Open();
        var browser = _app.App.World.Scenes.Find<JournalBrowserUI>()!;
        var items = browser.Object.FindAllInChildren<JournalSectionItemUI>();
        Assert.Equal(["Notes", "Guide"], items.Select(static item => item.Button.Label.Value));
        // The session's value for who holds a tag. An invisible word joiner after its first
        // bracket keeps it from working as markup, so the learner sees it as text.
        Assert.Equal("For <\u2060b>Ann", Manager.JournalSections.Find(static section => section.Articles[0].Id == "a")!.Articles[0].GetText());
        // Opening has read the untitled article, though its section is not among the items.
        // Turning the page then reads b.
        Assert.Equal(["a", "b"], Unread);

        browser.Object.FindInChildren<Pagination>()!.Next();
        _app.App.Run(1);
        Assert.Equal(["a"], Unread);
        items[1].Button.Clicked.Raise();
        Assert.True(items[1].Button.IsChosen);
        Assert.Contains(_app.Reporter.Told, static line => line.Contains("Read"));
    }

    [Fact]
    public void AnArticleThatCountsAsReadLeavesOthersUnread()
    {
        _app.Play("unit");
        // The article named read has removeFocus set and counts as read once given, even twice; a,
        // given in between, is not touched.
        Give("read", "a", "read");
        Assert.Equal(["a"], Unread);
    }

    /// <summary>Which stops time then, and hides the strip with the count.</summary>
    [Fact]
    public void TheCountOfUnreadArticlesIsStillThereAfterAPanelOverAnAnswer()
    {
        _app.Play("unit");
        Give("a", "b");
        _app.App.RunFrame();
        new SceneObject("Answer").Add(new PauseHold { Kind = PauseHold.Kinds.Turn });
        ApplicationUI.Instance!.OpenPanel(ApplicationUI.PanelType.LeaveModule);
        _app.App.Run(1);
        _app.App.Press("Stay");
        _app.App.Run(1);
        // The manager's own count has to be in the strip again once the panel is closed.
        Assert.Contains(_app.App.World.Scenes.Find<PDANonVR>()!.Object.FindAllInChildren<Text>(), static text => text.Value == $"{Manager.TotalUnread}");
    }

    [Fact]
    public void ARemindersSecondComingTakesItAwayAndSoDoesTheNextGraph()
    {
        _app.Play("unit");
        Give("reminder");
        Assert.Equal("Breathe", Manager.Reminder?.GetHeader());
        // Giving a reminder works as a switch: the second time takes it away, the third brings it
        // back, and the next graph on the stack clears it. It never counts as an unread article.
        Give("reminder");
        Assert.Null(Manager.Reminder);
        Give("reminder");
        StepSequencer.Instance!.PushStackAndPlay(StepGraph.Sample.Graph("inner", new StepGraph.WaitingStep()));
        Assert.Null(Manager.Reminder);
        Assert.Empty(Unread);
    }

    /// <param name="opensAfter">Seconds from the end of the request; never for a negative number.</param>
    /// <param name="lines">What is said to whoever does so.</param>
    [Theory]
    [InlineData(2, "request")]
    [InlineData(7, "request reminder")]
    [InlineData(-1, "request reminder reason")]
    public void WhoFindsTheJournalByThemselvesHearsNoMore(float opensAfter, string lines)
    {
        _app.Play("unit");
        var said = new List<string>();
        // Subscribed before the step starts, so the first line is caught too. Each section and its
        // part share one id, so the ids heard name the sections.
        AnimationManager.Instance!.OnSpeechPartChange += said.Add;
        var script = new Script { Sections = [.. new[] { "request", "reminder", "reason" }.Select(static id => new ScriptSection { ID = id, Parts = [new() { Id = id }] })] };
        StepSequencer.Instance!.PopToTopOfStackAndPlay(StepGraph.Sample.Graph(
            "scene",
            new GenericStepNode
            {
                Prefab = new OpenJournalTutorialTemplate
                {
                    Script = script,
                    Step1ScriptSection = "request",
                    Step1ReminderScriptSection = "reminder",
                    Step2ScriptSection = "reason",
                },
            },
            new StepGraph.WaitingStep()));
        _app.App.RunUntil(() => said.Count == 1);
        // After 2 the reminder has not come yet; after 7 it has, and opening the journal spares
        // the learner the reason. With -1 nobody opens it, and the step ends after all three
        // lines.
        if (opensAfter > 0)
        {
            _app.App.Run(opensAfter);
            Open();
            // The step is still current while the panel is open, and goes on only after it is
            // closed.
            Assert.IsType<GenericStepNode>(StepSequencer.Instance.CurrentStep);
            ApplicationUI.Instance!.CloseCurrentlyOpenPanel();
        }
        _app.App.RunUntil(static () => StepSequencer.Instance!.CurrentStep is StepGraph.WaitingStep);
        Assert.Equal(lines, string.Join(' ', said));
    }

    /// <summary>
    /// The ids have to be among the journalTriggers of WriteUnit.
    /// </summary>
    private static void Give(params string[] articles)
    {
        foreach (string article in articles)
            TriggerManager.InitTrigger(new Trigger { TriggerType = TriggerType.JournalBank, JournalBankID = article });
    }

    /// <summary>
    /// Runs one more second after the journal reports that it is open, before its state is checked.
    /// The app is left soft-paused with the panel open, so a test that needs the scene to go on
    /// must close it.
    /// </summary>
    private void Open()
    {
        CommandsCentre.InvokeCommand(Command.OpenJournal);
        _app.App.RunUntil(static () => Manager.IsJournalOpen);
        _app.App.Run(1);
        Assert.True(AppSettings.SoftPaused);
        Assert.True(ApplicationUI.Instance!.IsOpen(ApplicationUI.PanelType.Journal));
    }

    private void WriteUnit()
    {
        _app.Write("unit/terms/en.json", Terms);
        // The articles read and b share their text but not their id, so only removeFocus makes
        // them behave differently.
        _app.Write("unit/scenario.json", """
            {
                "graph": "graph",
                "localisation": "terms",
                "journalAvailable": true,
                "initSessionState": [{ "key": "who", "value": "<b>Ann" }],
                "journalBank": {
                    "journalTriggers": [
                        { "id": "a", "localisationID": "a", "categoryID": "notes", "notify": true },
                        { "id": "b", "localisationID": "b", "categoryID": "notes" },
                        { "id": "read", "localisationID": "b", "categoryID": "notes", "removeFocus": true },
                        { "id": "untitled", "localisationID": "a", "categoryID": "/nowhere" },
                        { "id": "reminder", "localisationID": "reminder", "categoryID": "notes" }
                    ]
                }
            }
            """);
    }
}
