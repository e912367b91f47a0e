/*
 * Forwards to the SecureStore of the current world, which enciphers names and values as text.
 * Numbers are therefore turned into text here, and changes last only after Save.
 */
using System.Globalization;
using Mirevo.Engine;

namespace Mirevo.Core.Settings;

/// <summary>The preferences of this user that nobody should read: settings, profile, unsent events.</summary>
public static class SecurePlayerPrefs
{
    private static SecureStore Store => World.Current.Services.Get<SecureStore>();

    public static string GetString(string key, string defaultValue = "") => Store.GetString(key, defaultValue);

    /// <summary>
    /// A missing key reads as an empty text, which is no number, so it ends in the default just as
    /// "7.5" does.
    /// </summary>
    public static int GetInt(string key, int defaultValue = 0) =>
        int.TryParse(GetString(key), CultureInfo.InvariantCulture, out int number) ? number : defaultValue;

    public static float GetFloat(string key, float defaultValue = 0) =>
        float.TryParse(GetString(key), CultureInfo.InvariantCulture, out float number) ? number : defaultValue;

    /// <summary>
    /// If enciphering fails, the old entry stays.
    /// </summary>
    public static void SetString(string key, string value) => Store.SetString(key, value);

    public static void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    /// <summary>
    /// Invariant like GetFloat: under a culture with a decimal comma, 1.5 would be stored as "1,5"
    /// and read back as 15.
    /// </summary>
    public static void SetFloat(string key, float value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public static bool HasKey(string key) => Store.HasKey(key);

    public static void DeleteKey(string key) => Store.DeleteKey(key);

    /// <summary>Deletes the plain preferences, too.</summary>
    public static void DeleteAll() => Store.DeleteAll();

    public static void Save() => Store.Save();
}
