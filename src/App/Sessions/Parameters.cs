using System.Globalization;
using Mirevo.Sessions.Customisations;

namespace Mirevo.Sessions;

/// <summary>Looks up values that authors name by where they come from, such as "config.languageCode".</summary>
public static class Parameters
{
    private const string ConfigPath = "config.";
    private const string StatePath = "state.";
    private const string CustomisationPath = "customisation.";
    private const string SessionPath = "session.";

    /// <param name="id">Without a prefix: a key of the session's state.</param>
    public static string? Get(string id, string? defaultValue = null)
    {
        if (TryCut(id, ConfigPath, out string key))
            return ConfigManager.Get(key, defaultValue);
        if (TryCut(id, CustomisationPath, out key))
            return CustomisationsStorage.Current.GetCurrentCustomisationValue<string>(key);
        if (TryCut(id, SessionPath, out key))
            return SessionStateQuery.Get(key);
        TryCut(id, StatePath, out key);
        return ScenarioManager.Instance?.CurrentSession?.GetState(key) is { Length: > 0 } state ? state : defaultValue;
    }

    /// <summary>Something can have this name, with or without a value now. Settings and customisations may bring any.</summary>
    public static bool Exists(string id) => !TryCut(id, SessionPath, out string key) || SessionStateQuery.Exists(key);

    /// <summary>0 for a text that is no number.</summary>
    public static int GetInt(string id, int defaultValue = 0) =>
        Get(id) is not { Length: > 0 } text ? defaultValue
            : int.TryParse(text, CultureInfo.InvariantCulture, out int number) ? number
            : 0;

    private static bool TryCut(string id, string prefix, out string key)
    {
        bool found = id.StartsWith(prefix, StringComparison.Ordinal);
        key = found ? id[prefix.Length..] : id;
        return found;
    }
}
