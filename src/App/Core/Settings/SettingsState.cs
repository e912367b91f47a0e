/*
 * Keeps the settings of a running application: saved data in one JSON entry of the preferences,
 * and flags and hold counts that live only in memory. The saved data is read at first use and then
 * shared as one object, whose changes reach the preferences through Save. Reset replaces that
 * object but leaves flags and counts as they are.
 */
using Newtonsoft.Json;

namespace Mirevo.Core.Settings;

/// <summary>What <see cref="AppSettings"/> holds beside the configuration.</summary>
public sealed class SettingsState(SecureStore preferences)
{
    private const string EntryName = "json";

    private PersistentData? _persistent;

    public FeatureStatus Features { get; } = new();

    public PersistentData Persistent => _persistent ??= Load();

    public bool IsSignedIn { get; set; }

    public bool SoftPauseAllowed { get; set; }

    public bool HardPauseAllowed { get; set; }

    /// <summary>How many of each kind are on now.</summary>
    public int[] PauseHolds { get; } = new int[3];

    public bool SoftPaused => IsHeld(PauseHold.Kinds.Soft) || IsHeld(PauseHold.Kinds.Hard);

    /// <summary>
    /// Without a hard hold it takes two kinds: counts of Soft 1 and Turn 1 give true, either of
    /// them alone false.
    /// </summary>
    public bool HardPaused => IsHeld(PauseHold.Kinds.Hard) || (IsHeld(PauseHold.Kinds.Soft) && IsHeld(PauseHold.Kinds.Turn));

    public bool MenusAllowed { get; set; } = true;

    public bool AppIsLaunching { get; set; } = true;

    public bool AnalyticsEnabled { get; set; } = true;

    public bool DisableBoundChecks { get; set; }

    public bool AvatarResizing { get; set; }

    /// <summary>False once the first scene was loaded: the application can begin anew without a new process.</summary>
    public bool IsFirstStart { get; set; } = true;

    public void Save()
    {
        preferences.SetString(EntryName, JsonConvert.SerializeObject(Persistent));
        preferences.Save();
    }

    public void Reset()
    {
        // ToList reads the texts now; a lazy query would run only after the deletion below.
        var lasting = LastingEntries.All.Select(name => (name, text: preferences.GetString(name))).ToList();
        preferences.DeleteAllBut(LastingEntries.OfPreferences);
        foreach (var (name, text) in lasting.Where(static entry => entry.text.Length > 0))
            preferences.SetString(name, text);
        preferences.Save();
        _persistent = new PersistentData();
    }

    private bool IsHeld(PauseHold.Kinds kind) => PauseHolds[(int)kind] > 0;

    private PersistentData Load()
    {
        string stored = preferences.GetString(EntryName);
        try
        {
            return JsonConvert.DeserializeObject<PersistentData>(stored) ?? new PersistentData();
        }
        catch (JsonException)
        {
            // The next Save overwrites this entry with the fresh data, so the unreadable text is
            // handed over first.
            preferences.KeepDamaged(EntryName, stored);
            return new PersistentData();
        }
    }
}
