/*
 * Forwards each call to the PreferenceStore registered with the current world, which holds the
 * entries in memory; changes reach the disk only through Save.
 */
using Mirevo.Engine;

namespace Mirevo.Core.Settings;

/// <summary>The plain preferences of this user; <see cref="SecurePlayerPrefs"/> has those that nobody should read.</summary>
public static class Preferences
{
    /// <summary>
    /// Looked up on each call, so a replaced store takes effect at once.
    /// </summary>
    private static PreferenceStore Store => World.Current.Services.Get<PreferenceStore>();

    public static string GetString(string key, string defaultValue = "") => Store.GetString(key, defaultValue);

    public static int GetInt(string key, int defaultValue = 0) => Store.GetInt(key, defaultValue);

    public static void SetString(string key, string value) => Store.SetString(key, value);

    public static void SetInt(string key, int value) => Store.SetInt(key, value);

    public static bool HasKey(string key) => Store.HasKey(key);

    public static void DeleteKey(string key) => Store.DeleteKey(key);

    /// <summary>
    /// Whether the write worked shows only in the store's IsSaved.
    /// </summary>
    public static void Save() => Store.Save();
}
