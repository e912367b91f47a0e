using System.Security.Cryptography;
using Mirevo.Engine;

namespace Mirevo.Core.Settings;

/// <summary>Preferences whose names and values cannot be read in the file.</summary>
/// <param name="older">Reads what was stored before this installation had keys of its own.</param>
public sealed class SecureStore(PreferenceStore store, TextCipher cipher, TextCipher older)
{
    public string GetString(string key, string defaultValue = "")
    {
        if (store.HasKey(cipher.Encrypt(key)))
            return Decrypt(cipher, store.GetString(cipher.Encrypt(key)));
        if (store.HasKey(older.Encrypt(key)))
            return Decrypt(older, store.GetString(older.Encrypt(key)));
        return defaultValue;
    }

    public void SetString(string key, string value)
    {
        store.SetString(cipher.Encrypt(key), cipher.Encrypt(value));
        store.DeleteKey(older.Encrypt(key));
    }

    public bool HasKey(string key) => store.HasKey(cipher.Encrypt(key)) || store.HasKey(older.Encrypt(key));

    public void DeleteKey(string key)
    {
        store.DeleteKey(cipher.Encrypt(key));
        store.DeleteKey(older.Encrypt(key));
    }

    /// <summary>Deletes the plain preferences, too.</summary>
    public void DeleteAll() => store.DeleteAll();

    public void Save() => store.Save();

    /// <summary>Puts a text that cannot be read aside, so that the next save does not destroy it.</summary>
    public void KeepDamaged(string key, string text)
    {
        Log.Warning("Preferences", $"\"{key}\" is damaged and starts anew; the old text is kept as \"{key}.damaged\"");
        SetString($"{key}.damaged", text);
        Save();
    }

    private static string Decrypt(TextCipher cipher, string stored)
    {
        try
        {
            return cipher.Decrypt(stored);
        }
        catch (Exception error) when (error is FormatException or CryptographicException)
        {
            Log.Warning("Preferences", $"Decrypt Exception: {error.Message}");
            return stored;
        }
    }
}
