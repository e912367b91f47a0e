/*
 * Turns each configured section into entries of the session's state under fresh ids: a title, then
 * a header and a text for each article. Once an article's texts are in the state, an event
 * announces it by the id they stand under. The ids come from counters in the session, which the
 * base class saves after the work.
 */
using Mirevo.Sessions.Units;

namespace Mirevo.Sessions.State;

/// <summary>Writes articles for the learner's journal from texts that quote what happened in the session.</summary>
public sealed class GenerateJournalNode : SessionNode
{
    /// <summary>
    /// Endings of the authors' terms and of the state's keys alike, so a change here moves both.
    /// </summary>
    private static readonly string[] _texts = ["/header", "/text"];

    public List<SectionTriggerData> Sections { get; set; } = [];

    public override IEnumerable<string> Terms => Sections
        .SelectMany(static section => section.TriggersStructure)
        .SelectMany(static article => _texts, static (article, text) => article.Template + text);

    protected override void Work(Session session)
    {
        foreach (var section in Sections)
        {
            // Counting goes on when the step runs again, so earlier sections stay: after a count
            // of 2 the id ends in _3.
            string id = $"{JournalSection.GENERATED_SECTION_ID}_{++session.GeneratedJournalsSectionsCount}";
            session.SetState($"{id}_section", StateManagement.FillText(session.GetState(section.SectionState) ?? "", session));
            foreach (var article in section.TriggersStructure)
                Write(session, id, article);
        }
    }

    private static void Write(Session session, string section, TriggerStructureData article)
    {
        // Not restarted for each section: in a new session, two sections of two articles end in _1
        // to _4.
        string id = $"{JournalArticle.GENERATED_JOURNAL_ID}_{++session.GeneratedJournalsCount}";
        foreach (string text in _texts)
            session.SetState(id + text, StateManagement.FillText(Localisation.GetText(article.Template + text, allowEmpty: false), session));
        // Comes after both texts, since LocalisationID is what their keys begin with.
        EventsManager.Broadcast(new JournalArticleEvent(new JournalTrigger
        {
            ID = id,
            LocalisationID = id,
            CategoryID = section,
            Notify = article.TriggerData.Notify,
            RemoveFocus = article.TriggerData.RemoveFocus,
        }));
    }

    public sealed record SectionTriggerData
    {
        /// <summary>The key whose text is the title of the section.</summary>
        public required string SectionState { get; init; }

        /// <summary>The section's articles.</summary>
        public List<TriggerStructureData> TriggersStructure { get; init; } = [];
    }

    public sealed record TriggerStructureData
    {
        /// <summary>The term above "header" and "text".</summary>
        public required string Template { get; init; }

        public JournalTriggerData TriggerData { get; init; } = new();
    }

    public sealed record JournalTriggerData
    {
        /// <summary>Tells the learner about it.</summary>
        public bool Notify { get; init; }

        /// <summary>The article counts as read.</summary>
        public bool RemoveFocus { get; init; }
    }
}
