using System.Globalization;
using Newtonsoft.Json;

namespace Mirevo.Core.Settings;

/// <summary>Small named texts that are kept in one file for this user.</summary>
public sealed class PreferenceStore
{
    private readonly string _path;
    private readonly Dictionary<string, string> _entries;

    public PreferenceStore(string folder)
    {
        _path = Path.Combine(folder, "preferences.json");
        _entries = SafeFile.TryRead(_path, Parse, out bool isLost) ?? [];
        IsStartedAnew = isLost;
    }

    /// <summary>There were preferences, but they could not be read.</summary>
    public bool IsStartedAnew { get; }

    /// <summary>False if the disk did not take the last save.</summary>
    public bool IsSaved { get; private set; } = true;

    public string GetString(string key, string defaultValue = "") => _entries.GetValueOrDefault(key, defaultValue);

    public int GetInt(string key, int defaultValue = 0) =>
        int.TryParse(GetString(key), CultureInfo.InvariantCulture, out int number) ? number : defaultValue;

    public void SetString(string key, string value) => _entries[key] = value;

    public void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public bool HasKey(string key) => _entries.ContainsKey(key);

    public void DeleteKey(string key) => _entries.Remove(key);

    public void DeleteAll() => _entries.Clear();

    public void DeleteAllBut(IReadOnlyCollection<string> kept)
    {
        foreach (string key in _entries.Keys.Except(kept).ToList())
            _entries.Remove(key);
    }

    /// <summary>Changes last beyond this run only once they are saved.</summary>
    public void Save() => IsSaved = SafeFile.TryWriteText(_path, JsonConvert.SerializeObject(_entries, Formatting.Indented));

    /// <summary>An entry without a text is none.</summary>
    private static Dictionary<string, string>? Parse(string text) =>
        JsonConvert.DeserializeObject<Dictionary<string, string?>>(text)?
            .Where(static entry => entry.Value is not null)
            .ToDictionary(static entry => entry.Key, static entry => entry.Value!);
}
