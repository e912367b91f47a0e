using System.Globalization;
using Mirevo.Engine;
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
        _entries = Read();
    }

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

    /// <summary>Changes last beyond this run only once they are saved.</summary>
    public void Save() => IsSaved = SafeFile.TryWriteText(_path, JsonConvert.SerializeObject(_entries, Formatting.Indented));

    private Dictionary<string, string> Read()
    {
        if (!File.Exists(_path))
            return [];
        try
        {
            return JsonConvert.DeserializeObject<Dictionary<string, string>>(File.ReadAllText(_path)) ?? [];
        }
        catch (JsonException error)
        {
            Log.Warning("Preferences", $"{_path} is damaged and starts anew: {error.Message}");
            SafeFile.KeepDamaged(_path);
            return [];
        }
    }
}
