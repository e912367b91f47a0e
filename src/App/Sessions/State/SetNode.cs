namespace Mirevo.Sessions.State;

/// <summary>Writes texts into the session's state.</summary>
public sealed class SetNode : SessionNode
{
    /// <summary>Values may hold placeholders, also for what the ones before have set.</summary>
    public List<SerializableKeyValuePair> Properties { get; set; } = [];

    protected override void Work(Session session)
    {
        foreach (var (key, value) in Properties)
            session.SetState(key, StateManagement.GetStateString(value));
    }
}

/// <summary>Writes texts of the learner's language into the session's state.</summary>
public sealed class SetNodeFromIloc : SessionNode
{
    /// <summary>Each value is a term.</summary>
    public List<SerializableKeyValuePair> Properties { get; set; } = [];

    public override IEnumerable<string> Terms => Properties.Select(static property => property.Value);

    protected override void Work(Session session)
    {
        foreach (var (key, term) in Properties)
            session.SetState(key, Localisation.GetText(term));
    }
}
