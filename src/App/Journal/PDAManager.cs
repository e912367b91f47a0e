using Mirevo.Core.Commands;
using Mirevo.Engine;
using Mirevo.Sessions;
using Mirevo.Sessions.Units;
using Mirevo.StepGraph;

namespace Mirevo.Journal;

/// <summary>Keeps the journal of the unit that plays: it takes in what steps hand out, and tells the learner's device.</summary>
public sealed class PDAManager : Singleton<PDAManager>
{
    /// <summary>The section about the application itself, which every unit has.</summary>
    public const string Guide = $"{SectionTerms}{GuideCategory}";

    private const string SectionTerms = "courseMenu/pda/section/";
    private const string GuideCategory = "sticky";

    private int _latestSection;
    private int _latestArticle;

    public event Action? OnJournalOpen;

    public event Action? OnJournalClosed;

    /// <summary>Null until a device is there, which brings itself along.</summary>
    public IPDA? CurrentPdaDevice { get; set; }

    /// <summary>That of the session, which is saved with it.</summary>
    public List<JournalSection> JournalSections => ScenarioManager.Instance?.CurrentSession?.ReceivedJournalSections ?? [];

    /// <summary>Lasts until the next graph begins or ends, and is never saved.</summary>
    public JournalArticle? Reminder { get; private set; }

    /// <summary>The learner reads.</summary>
    public bool IsJournalOpen { get; private set; }

    public int TotalUnread => JournalSections.Sum(static section => section.GetUnreadFeedCount());

    /// <summary>The one that was handed out last; null in an empty journal.</summary>
    public JournalArticle? LatestArticle => JournalSections.ElementAtOrDefault(_latestSection)?.Articles.ElementAtOrDefault(_latestArticle);

    public bool IsJournalAvailable() =>
        CurrentPdaDevice is not null && ScenarioManager.Instance?.CurrentScenario is { JournalAvailable: true };

    public void AddJournalArticle(JournalTrigger? trigger)
    {
        if (!IsJournalAvailable())
        {
            Log.Warning("Journal", "Adding an article but the journal is not available");
            return;
        }
        if (trigger is null)
        {
            Log.Error("Journal", "Tried to add an empty journal trigger - ignoring");
            return;
        }
        string id = trigger.ID.Contains(JournalArticle.GENERATED_JOURNAL_ID, StringComparison.Ordinal)
            ? trigger.LocalisationID
            : ResolveTerm(trigger.LocalisationID);
        if (id.Contains("reminder", StringComparison.Ordinal))
        {
            AddReminder(id);
            return;
        }
        Add(trigger, id);
        if (trigger.Notify)
            CurrentPdaDevice!.NewJournalArticleNotification();
        CurrentPdaDevice!.UpdateTotalUnread();
    }

    public void RemoveReminder()
    {
        Reminder = null;
        CurrentPdaDevice?.HideReminder();
    }

    /// <summary>The menus show it, and the flow waits meanwhile.</summary>
    public static void OpenJournalBrowser() => CommandsCentre.InvokeCommand(Command.OpenJournal);

    /// <summary>Where the learner begins to read: with what has just arrived, or else with the first that is unread.</summary>
    public int FindSectionToRead() => LatestArticle is { Read: false }
        ? _latestSection
        : Math.Max(0, JournalSections.FindIndex(static section => section.GetUnreadFeedCount() > 0));

    internal void SetOpen(bool isOpen)
    {
        if (IsJournalOpen == isOpen)
            return;
        IsJournalOpen = isOpen;
        (isOpen ? OnJournalOpen : OnJournalClosed)?.Invoke();
    }

    protected override void OnEnable()
    {
        EventsManager.Subscribe<UnitStartsEvent>(Prepare);
        EventsManager.Subscribe<JournalArticleEvent>(Take);
    }

    protected override void OnDisable()
    {
        EventsManager.Unsubscribe<UnitStartsEvent>(Prepare);
        EventsManager.Unsubscribe<JournalArticleEvent>(Take);
    }

    protected override void OnStart() => StepSequencer.Instance?.OnGraphCountChange += RemoveReminder;

    protected override void OnDestroy()
    {
        StepSequencer.Instance?.OnGraphCountChange -= RemoveReminder;
        base.OnDestroy();
    }

    /// <param name="path">Goes before terms that do not begin with a slash.</param>
    private static string ResolveTerm(string raw, string path = "")
    {
        string term = StateManagement.GetStateString(raw);
        return term.StartsWith('/') ? term[1..] : path + term;
    }

    private void Take(JournalArticleEvent arrived) => AddJournalArticle(arrived.Trigger);

    private void Prepare(UnitStartsEvent start)
    {
        (_latestSection, _latestArticle) = (0, 0);
        if (IsJournalAvailable() && ScenarioManager.Instance!.CurrentUnitInfo is { IsOnboardingUnit: false })
            AddGuide();
        CurrentPdaDevice?.UpdateTotalUnread();
    }

    private void AddGuide()
    {
        string terms = $"journal/{(AppSettings.Features.VR ? "pdaVR" : "pdaNonVR")}/article_";
        for (int i = 1; Localisation.GetText($"{terms}{i}/header").Length > 0; i++)
            AddJournalArticle(new JournalTrigger { ID = "userguide", LocalisationID = terms + i, CategoryID = GuideCategory, RemoveFocus = true });
    }

    private void Add(JournalTrigger trigger, string id)
    {
        string sectionID = trigger.CategoryID.Contains(JournalSection.GENERATED_SECTION_ID, StringComparison.Ordinal)
            ? trigger.CategoryID
            : ResolveTerm(trigger.CategoryID, SectionTerms);
        var sections = JournalSections;
        int section = FindOrAdd(sections, item => item.SectionLocalisationId == sectionID, () => new() { SectionLocalisationId = sectionID });
        var articles = sections[section].Articles;
        int article = FindOrAdd(articles, item => item.Id == id, () => new() { Id = id });
        if (trigger.RemoveFocus)
            articles[article].Read = true;
        else
            (_latestSection, _latestArticle) = (section, article);
    }

    private static int FindOrAdd<T>(List<T> items, Predicate<T> isWanted, Func<T> make)
    {
        int index = items.FindIndex(isWanted);
        if (index >= 0)
            return index;
        items.Add(make());
        return items.Count - 1;
    }

    /// <summary>The same reminder for a second time takes it away.</summary>
    private void AddReminder(string id)
    {
        if (Reminder?.Id == id)
        {
            RemoveReminder();
            return;
        }
        Reminder = new JournalArticle { Id = id };
        CurrentPdaDevice!.ShowReminder();
        CurrentPdaDevice.NewJournalArticleNotification();
    }
}
