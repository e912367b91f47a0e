using Mirevo.Engine;

namespace Mirevo.Core.Settings;

/// <summary>The configuration of the running application: texts by keys such as "privacy/usageMode".</summary>
public static class ConfigManager
{
    /// <summary>Something may have changed.</summary>
    public static event Action OnChange
    {
        add => Store.Changed += value;
        remove => Store.Changed -= value;
    }

    private static Layer[] OwnLayers => AppSettings.OwnChoicesEnd ? [Layer.Learner] : [Layer.Volatile, Layer.Persistent];

    private static ConfigStore Store => World.Current.Services.Get<ConfigStore>();

    /// <summary>The value in the highest layer that has it; a single layer must have it.</summary>
    public static string? Get(string key, string? defaultValue = null, Layer layer = Layer.Combined) =>
        layer == Layer.Combined ? Store.Find(key) ?? defaultValue : Store.Get(key, layer);

    /// <summary>Null if that layer does not have it.</summary>
    public static string? FindIn(Layer layer, string key) => Store.Find(key, layer);

    /// <summary>A unit or a learner's account has brought its value, which ends with them.</summary>
    public static bool IsForNow(string key) => (FindIn(Layer.Unit, key) ?? FindIn(Layer.Learner, key)) is not null;

    public static bool GetBool(string key, bool defaultValue = false) => Store.GetBool(key, defaultValue);

    public static float GetNumber(string key, float defaultValue = 0) => Store.GetNumber(key, defaultValue);

    /// <param name="mutable">False keeps every layer from setting this key again.</param>
    public static void Set(string key, string? value, Layer layer = Layer.Volatile, bool mutable = true)
    {
        if (layer == Layer.Own)
            Stay.OfLearner.Get<OwnChoices>()[key] = value;
        foreach (var one in layer == Layer.Own ? OwnLayers : [layer])
            Store.Set(key, value, one, mutable);
    }

    /// <summary>The computer belongs to the learner now: what they had chosen stays. What their account has set ends with them.</summary>
    public static void KeepOwn()
    {
        foreach (var (key, chosen) in Stay.OfLearner.Get<OwnChoices>().ToList())
        {
            if (chosen is null || FindIn(Layer.Learner, key) != chosen)
                continue; // They have taken it back, or chose it for all.
            string? ofUnit = FindIn(Layer.Unit, key);
            Set(key, chosen, Layer.Own);
            if (ofUnit is not null)
                Set(key, ofUnit, Layer.Unit); // A talk goes on in its language.
        }
    }

    public static void SetBool(string key, bool newValue, Layer layer, bool mutable = true) =>
        Set(key, newValue ? "True" : "False", layer, mutable);

    public static void SetNumber(string key, float newValue, Layer layer, bool mutable = true) =>
        Set(key, ConfigStore.ToText(newValue), layer, mutable);

    /// <summary>Combined removes the key from all layers but the static one.</summary>
    public static void Unset(string key, Layer layer) => Store.Unset(key, layer);

    public static bool IsMutable(string key) => Store.IsMutable(key);

    public static void Reset(Layer layer = Layer.Volatile) => Store.Reset(layer);

    /// <summary>Drops everything, in all layers.</summary>
    public static void HardReset() => Store.HardReset();

    public static string ToJson(Layer layer) => Store.ToJson(layer);

    /// <summary>Adds the values of a JSON text; nested names are joined by "/".</summary>
    /// <returns>False if the text is damaged; nothing changed then.</returns>
    public static bool FromJson(Layer layer, string json, bool mutable = true) => Store.FromJson(layer, json, mutable);

    public static void SavePersistent() => Store.SavePersistent();

    public static void LoadPersistent() => Store.LoadPersistent();

    public static IReadOnlyList<string> GetAllKeys() => Store.AllKeys();

    /// <summary>All keys with their values, one a line; secrets are masked.</summary>
    public static string GetDebugOutput() => Store.Describe();

    private sealed class OwnChoices : Dictionary<string, string?>;
}
