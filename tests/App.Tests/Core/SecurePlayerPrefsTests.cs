/*
 * Checks SecurePlayerPrefs, which enciphers both the names and the values of preferences with keys
 * made for the installation. Entries written with the older keys must still be found. Some tests
 * go round it and write to Preferences directly, to set up older or damaged entries.
 */
using Mirevo.Engine;

namespace Mirevo.App.Tests.Core;

public sealed class SecurePlayerPrefsTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// Entries are looked up by their enciphered name, so a cipher that gave another result for the
    /// same text would no longer find what is stored.
    /// </summary>
    [Fact]
    public void TheStoredFormStaysTheSame() =>
        Assert.Equal("WG8zI3ZONmUqSGoxPXVReZvkuQMhADwT", Encrypt(OlderStoreKeys.Load().MakeCipher(), "json"));

    [Fact]
    public void ValuesAreKeptButCannotBeReadInTheFile()
    {
        SecurePlayerPrefs.SetString("userProfile", "Grüße, Ann");
        SecurePlayerPrefs.SetString("empty", "");
        SecurePlayerPrefs.Save();
        string file = File.ReadAllText(Path.Combine(_app.Folder, "preferences", "preferences.json"));
        Assert.DoesNotContain(", Ann", file); // The letters alone can stand in enciphered text.
        Assert.DoesNotContain("userProfile", file);

        _app.Restart();
        Assert.Equal("Grüße, Ann", SecurePlayerPrefs.GetString("userProfile"));
        Assert.Equal("", SecurePlayerPrefs.GetString("empty", "default"));
        Assert.Equal("default", SecurePlayerPrefs.GetString("missing", "default"));
    }

    [Fact]
    public void EntriesFromBeforeThisInstallationHadItsOwnKeysAreFound()
    {
        var older = OlderStoreKeys.Load().MakeCipher();
        // Name and value are both enciphered with the older keys, as an entry from before would
        // be.
        Preferences.SetString(Encrypt(older, "voiceBank"), Encrypt(older, "old"));
        Assert.Equal("old", SecurePlayerPrefs.GetString("voiceBank"));

        SecurePlayerPrefs.SetString("voiceBank", "new");
        Assert.Equal("new", SecurePlayerPrefs.GetString("voiceBank"));
        // Deleting has to remove the older entry too, or HasKey would find that one again.
        SecurePlayerPrefs.DeleteKey("voiceBank");
        Assert.False(SecurePlayerPrefs.HasKey("voiceBank"));
    }

    [Fact]
    public void AnEntryThatCannotBeDecipheredReadsAsItStands()
    {
        var keys = _app.World.Services.Get<InstallationKeys>();
        // The name is enciphered with the installation's own keys so that the entry is found; only
        // its value cannot be deciphered. It comes back unchanged, with one warning.
        Preferences.SetString(Encrypt(new TextCipher(keys.StorePassword, keys.StoreSalt), "k"), "not Base64!");
        Assert.Equal("not Base64!", SecurePlayerPrefs.GetString("k"));
        Assert.Single(_app.Lines, line => line.Level == LogLevel.Warning && line.Text.StartsWith("Decrypt Exception: "));
    }

    [Fact]
    public void NothingIsStoredInTheClear()
    {
        // This cipher cannot encrypt, and it is given for both the current and the older keys. The
        // value must then be dropped and the failure logged, so reading gives the default.
        var failing = new TextCipher("password", "salt");
        var store = new SecureStore(_app.World.Services.Get<PreferenceStore>(), failing, failing);
        store.SetString("secret", "text");
        store.Save();
        Assert.Equal("default", store.GetString("secret", "default"));
        Assert.DoesNotContain("text", File.ReadAllText(Path.Combine(_app.Folder, "preferences", "preferences.json")));
        Assert.Single(_app.Lines, line => line.Text.StartsWith("Encrypt Exception: "));
    }

    [Fact]
    public void ResettingKeepsTheKeysOfTheInstallation()
    {
        // Read before the reset, to be compared with what the restarted app loads.
        var keys = _app.World.Services.Get<InstallationKeys>();
        AppSettings.Reset();
        _app.Restart();
        Assert.Equal(keys.StorePassword, _app.World.Services.Get<InstallationKeys>().StorePassword);
        Assert.Equal(keys.SessionKey, _app.World.Services.Get<InstallationKeys>().SessionKey);
    }

    [Fact]
    public void OnlyTheUserCanReadTheKeys()
    {
        // File.GetUnixFileMode is not supported on Windows.
        if (OperatingSystem.IsWindows())
            return; // The user's folders are closed to others there.
        Assert.Equal(
            UnixFileMode.UserRead | UnixFileMode.UserWrite,
            File.GetUnixFileMode(Path.Combine(_app.Folder, "preferences", "keys.json")));
    }

    /// <summary>
    /// Fails the test at once if the cipher cannot encrypt, so callers never go on with a useless
    /// name or value.
    /// </summary>
    private static string Encrypt(TextCipher cipher, string text)
    {
        Assert.True(cipher.TryEncrypt(text, out string enciphered));
        return enciphered;
    }
}
