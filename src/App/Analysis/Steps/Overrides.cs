using Mirevo.Sessions;

namespace Mirevo.Analysis.Steps;

internal static class Overrides
{
    /// <returns>What the session's state has of the keys; null if that is nothing.</returns>
    public static Dictionary<string, string?>? Collect(IEnumerable<string> keys)
    {
        var found = new Dictionary<string, string?>();
        foreach (string key in keys)
        {
            if (ScenarioManager.Instance?.CurrentSession?.GetState(key) is { } value)
                found[key] = value;
        }
        return found.Count > 0 ? found : null;
    }
}
