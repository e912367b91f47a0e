/*
 * Keeps configuration texts in layers and answers a lookup from the highest layer that has the
 * key. Unit, Learner and Volatile lie above Persistent, and Static is the lowest. Reading,
 * unsetting or resetting Volatile covers the upper three together, whereas Set and FromJson write
 * to exactly the layer they are given. Only Persistent goes to the preferences, as one JSON text,
 * when SavePersistent is called; LoadPersistent brings it back.
 */
using System.Globalization;
using Mirevo.Engine;
using Newtonsoft.Json;

namespace Mirevo.Core.Settings;

/// <summary>The layers of configuration values. What is volatile may end early: then the value before is back.</summary>
public sealed class ConfigStore(SecureStore preferences)
{
    private const string EntryName = "persistentConfig";

    private static readonly Layer[] _volatile = [Layer.Unit, Layer.Learner, Layer.Volatile];

    /// <summary>
    /// The order is the precedence: TryGet stops at the first layer that has the key.
    /// </summary>
    private static readonly Layer[] _fromAbove = [.. _volatile, Layer.Persistent, Layer.Static];

    /// <summary>
    /// Indexed by the layer's number. A slot is null until Items fills it, so readers must allow
    /// for null.
    /// </summary>
    private readonly OrderedDictionary<string, ConfigItem>?[] _layers =
        new OrderedDictionary<string, ConfigItem>?[Enum.GetValues<Layer>().Length];

    public event Action? Changed;

    public static string ToText(float number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Null means either that the key is missing or that its stored value is null. Such a stored
    /// null still hides the layers below.
    /// </summary>
    public string? Find(string key, Layer layer = Layer.Combined) => TryGet(key, PartsOf(layer), out var item) ? item.Value : null;

    /// <summary>
    /// Throws only for a missing key; a stored null is returned as it is.
    /// </summary>
    public string? Get(string key, Layer layer) => TryGet(key, PartsOf(layer), out var item)
        ? item.Value
        : throw new KeyNotFoundException($"The {layer} configuration has no \"{key}\".");

    /// <summary>
    /// The default counts only if Find gives null. Other texts, "1" or "TRUE" for example, are
    /// false.
    /// </summary>
    public bool GetBool(string key, bool defaultValue) => Find(key) is { } text ? text is "true" or "True" : defaultValue;

    /// <summary>
    /// Missing or unreadable texts give the default, and so do "NaN" and infinities, which would
    /// otherwise spread through calculations.
    /// </summary>
    public float GetNumber(string key, float defaultValue) =>
        float.TryParse(Find(key), NumberStyles.Float, CultureInfo.InvariantCulture, out float number)
            && float.IsFinite(number)
            ? number
            : defaultValue;

    public void Set(string key, string? value, Layer layer, bool mutable)
    {
        if (layer == Layer.Combined)
        {
            Log.Error("Config", "Invalid operation: layer is set to Combined");
            return;
        }
        if (IsMutable(key))
        {
            // For Volatile, at index 2, this clears Unit and Learner, which would hide the new
            // value. For Unit the index is 0 and for Persistent -1, so nothing is removed, and a
            // value set for a unit lets the one beneath return when it goes.
            for (int i = 0; i < Array.IndexOf(_volatile, layer); i++)
                _layers[(int)_volatile[i]]?.Remove(key); // Whoever wants it for longer wants it now, too.
            Items(layer)[key] = new ConfigItem(value, mutable);
        }
        else
        {
            Log.Warning("Config", $"Tried to Set a immutable key in the config {key}");
        }
        // Raised after a refused Set as well, so listeners must compare values themselves if they
        // need a real change.
        Changed?.Invoke();
    }

    public void Unset(string key, Layer layer)
    {
        if (layer == Layer.Combined)
        {
            // The second call reaches Unit and Learner too, through PartsOf; Static keeps its
            // value.
            Unset(key, Layer.Persistent);
            Unset(key, Layer.Volatile);
            return;
        }
        foreach (var part in PartsOf(layer))
            _layers[(int)part]?.Remove(key);
    }

    /// <summary>
    /// A key that no layer has is free to set. Otherwise the highest item decides.
    /// </summary>
    public bool IsMutable(string key) => !TryGet(key, _fromAbove, out var item) || item.Mutable;

    public void Reset(Layer layer)
    {
        if (layer == Layer.Combined)
        {
            Log.Error("Config", "Value not allowed in Config Manager");
            return;
        }
        foreach (var part in PartsOf(layer))
            _layers[(int)part] = [];
    }

    public void HardReset() => Array.Clear(_layers);

    /// <summary>
    /// Null values are written as empty texts, so they come back from a load as empty, not null.
    /// </summary>
    public string ToJson(Layer layer) => _layers[(int)layer] is { } items
        ? FlatJson.Write(items.Select(static item => new KeyValuePair<string, string>(item.Key, item.Value.Value ?? "")))
        : "";

    public bool FromJson(Layer layer, string json, bool mutable)
    {
        try
        {
            // Parsed completely before the layer is touched, so damaged text leaves it as it was.
            // Keys that the text lacks keep their values.
            var values = FlatJson.Read(json);
            var items = Items(layer);
            foreach (var (key, value) in values)
                items[key] = new ConfigItem(value, mutable);
        }
        catch (JsonException error)
        {
            Log.Error("Config", $"The {layer} configuration could not be read: {error.Message}");
            return false;
        }
        Changed?.Invoke();
        return true;
    }

    public void SavePersistent()
    {
        preferences.SetString(EntryName, ToJson(Layer.Persistent));
        preferences.Save();
    }

    public void LoadPersistent()
    {
        string stored = preferences.GetString(EntryName);
        // Hands the unreadable text to the preferences' KeepDamaged, since a later SavePersistent
        // writes to the same entry.
        if (!FromJson(Layer.Persistent, stored, mutable: true))
            preferences.KeepDamaged(EntryName, stored);
    }

    /// <summary>
    /// A key held by several layers is listed once, at the place of its highest layer.
    /// </summary>
    public IReadOnlyList<string> AllKeys() =>
        [.. _fromAbove.SelectMany(layer => _layers[(int)layer]?.Keys.AsEnumerable() ?? []).Distinct()];

    public string Describe() => string.Concat(AllKeys().Select(key => $"{key}={Shown(key)}{Environment.NewLine}"));

    /// <summary>The value as it may be shown and logged.</summary>
    public string Shown(string key)
    {
        string value = Find(key) ?? "";
        // An empty secret stays visibly empty, which shows that it is not set.
        return value.Length > 0 && IsSecret(key) ? "***" : value;
    }

    private static bool IsSecret(string key) =>
        key.EndsWith("/apikey", StringComparison.OrdinalIgnoreCase) || key.EndsWith("/token", StringComparison.OrdinalIgnoreCase);

    private OrderedDictionary<string, ConfigItem> Items(Layer layer) => _layers[(int)layer] ??= [];

    private static Layer[] PartsOf(Layer layer) => layer switch
    {
        Layer.Combined => _fromAbove,
        Layer.Volatile => _volatile,
        _ => [layer],
    };

    private bool TryGet(string key, Layer[] layers, out ConfigItem found)
    {
        foreach (var layer in layers)
        {
            if (_layers[(int)layer] is { } items && items.TryGetValue(key, out found))
                return true;
        }
        found = default;
        return false;
    }
}

public readonly record struct ConfigItem(string? Value, bool Mutable);
