using System.Security.Cryptography;
using Mirevo.Engine;

namespace Mirevo.Core.Settings;

/// <summary>Preferences whose names and values cannot be read in the file.</summary>
/// <param name="older">Reads what was stored before this installation had keys of its own.</param>
public sealed class SecureStore(PreferenceStore store, TextCipher cipher, TextCipher older)
{
    public string GetString(string key, string defaultValue = "")
    {
        if (TryFind(cipher, key, out string stored))
            return Decrypt(cipher, stored);
        return TryFind(older, key, out stored) ? Decrypt(older, stored) : defaultValue;
    }

    /// <summary>What cannot be enciphered is not stored.</summary>
    public void SetString(string key, string value)
    {
        if (!cipher.TryEncrypt(key, out string name) || !cipher.TryEncrypt(value, out string text))
            return;
        DeleteKey(key);
        store.SetString(name, text);
    }

    public bool HasKey(string key) => TryFind(cipher, key, out _) || TryFind(older, key, out _);

    public void DeleteKey(string key)
    {
        foreach (var one in new[] { cipher, older })
        {
            if (one.TryEncrypt(key, out string name))
                store.DeleteKey(name);
        }
    }

    /// <summary>Deletes the plain preferences, too.</summary>
    public void DeleteAll() => store.DeleteAll();

    /// <summary>The same without some of the plain ones.</summary>
    public void DeleteAllBut(IReadOnlyCollection<string> kept) => store.DeleteAllBut(kept);

    public void Save() => store.Save();

    /// <summary>Puts a text that cannot be read aside, so that the next save does not destroy it.</summary>
    public void KeepDamaged(string key, string text)
    {
        Log.Warning("Preferences", $"\"{key}\" is damaged and starts anew; the old text is kept as \"{key}.damaged\"");
        SetString($"{key}.damaged", text);
        Save();
    }

    private bool TryFind(TextCipher one, string key, out string stored)
    {
        stored = "";
        if (!one.TryEncrypt(key, out string name) || !store.HasKey(name))
            return false;
        stored = store.GetString(name);
        return true;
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
