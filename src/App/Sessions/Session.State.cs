namespace Mirevo.Sessions;

/// <content>The texts that all steps of the unit share, by key.</content>
public sealed partial class Session
{
    public void SetState(string key, string? value) => State[key] = value;

    /// <summary>Null if nothing was set.</summary>
    public string? GetState(string key) => State.GetValueOrDefault(key);

    public void DeleteState(string key) => State.Remove(key);

    public void ClearAllState() => State = [];

    /// <summary>Of two pairs with one key the later one stays.</summary>
    public void SetStateFromKeyValuePairs(IEnumerable<SerializableKeyValuePair> pairs)
    {
        foreach (var (key, value) in pairs)
            SetState(key, value);
    }

    /// <summary>The learner plays from a checkpoint on again: what came behind it the last time no longer counts.</summary>
    public void GoBackTo(string checkpointID)
    {
        if (StateBefore?.GetValueOrDefault(checkpointID) is { } before)
            ReplaceState(before);
    }

    /// <summary>The same from the beginning of the unit.</summary>
    public void BeginAgain(IEnumerable<SerializableKeyValuePair> state)
    {
        ReplaceState([]);
        SetStateFromKeyValuePairs(state);
    }

    /// <summary>All of them as they are now and will be.</summary>
    public IReadOnlyDictionary<string, string?> GetStates() => State;

    public string GetStateDebugOutput() => string.Concat(State.Select(static entry => $"{entry.Key}={entry.Value}\n"));

    /// <summary>The journal keeps its texts.</summary>
    private void ReplaceState(Dictionary<string, string?> state)
    {
        var journal = State.Where(static entry => entry.Key.StartsWith(JournalSection.GENERATED_SECTION_ID, StringComparison.Ordinal)
            || entry.Key.StartsWith(JournalArticle.GENERATED_JOURNAL_ID, StringComparison.Ordinal));
        State = new(state.Concat(journal).DistinctBy(static entry => entry.Key));
    }
}
