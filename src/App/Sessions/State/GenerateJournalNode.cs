namespace Mirevo.Sessions.State;

/// <summary>Writes articles for the learner's journal from texts that quote what happened in the session.</summary>
public sealed class GenerateJournalNode : SessionNode
{
    private static readonly string[] _texts = ["/header", "/text"];

    public List<SectionTriggerData> Sections { get; set; } = [];

    public override IEnumerable<string> Terms => Sections
        .SelectMany(static section => section.TriggersStructure)
        .SelectMany(static article => _texts, static (article, text) => article.Template + text);

    protected override void Work(Session session)
    {
        foreach (var section in Sections)
        {
            string id = $"generatedSection_{++session.GeneratedJournalsSectionsCount}";
            session.SetState($"{id}_section", Fill(session, session.GetState(section.SectionState)));
            foreach (var article in section.TriggersStructure)
                Write(session, article);
        }
    }

    private static void Write(Session session, TriggerStructureData article)
    {
        string id = $"generatedJournal_{++session.GeneratedJournalsCount}";
        foreach (string text in _texts)
            session.SetState(id + text, Fill(session, Localisation.GetText(article.Template + text, allowEmpty: false)));
    }

    private static string Fill(Session session, string? text) => Mustache.Replace(text ?? "", session.GetStates());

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
    }
}
