using Mirevo.Engine.Packs.Assets;

namespace Mirevo.Sessions.Units;

/// <summary>Articles that a unit hands out.</summary>
public sealed record JournalBank : DataRecord
{
    public List<JournalTrigger> JournalTriggers { get; init; } = [];

    public JournalTrigger? GetJournalTriggerByID(string id) => JournalTriggers.Find(trigger => trigger.ID == id);
}

public sealed record JournalTrigger
{
    public string ID { get; init; } = "";

    /// <summary>The term of the article.</summary>
    public string LocalisationID { get; init; } = "";

    public string CategoryID { get; init; } = "";

    /// <summary>Tells the learner about it.</summary>
    public bool Notify { get; init; }

    /// <summary>The article counts as read.</summary>
    public bool RemoveFocus { get; init; }
}

/// <summary>A step or a script hands an article to the learner; null if the unit has none with the id that was asked for.</summary>
public sealed record JournalArticleEvent(JournalTrigger? Trigger) : EventBase;
