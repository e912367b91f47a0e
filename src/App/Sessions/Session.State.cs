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

    /// <summary>All of them as they are now and will be.</summary>
    public IReadOnlyDictionary<string, string?> GetStates() => State;

    public string GetStateDebugOutput() => string.Concat(State.Select(static entry => $"{entry.Key}={entry.Value}\n"));
}
