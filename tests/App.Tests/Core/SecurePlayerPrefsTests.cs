using Mirevo.Engine;

namespace Mirevo.App.Tests.Core;

public sealed class SecurePlayerPrefsTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void TheStoredFormStaysTheSame() =>
        Assert.Equal("WG8zI3ZONmUqSGoxPXVReZvkuQMhADwT", OlderStoreKeys.Load().MakeCipher().Encrypt("json"));

    [Fact]
    public void ValuesAreKeptButCannotBeReadInTheFile()
    {
        SecurePlayerPrefs.SetString("userProfile", "Grüße, Ann");
        SecurePlayerPrefs.SetString("empty", "");
        SecurePlayerPrefs.Save();
        string file = File.ReadAllText(Path.Combine(_app.Folder, "preferences", "preferences.json"));
        Assert.DoesNotContain("Ann", file);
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
        Preferences.SetString(older.Encrypt("voiceBank"), older.Encrypt("old"));
        Assert.Equal("old", SecurePlayerPrefs.GetString("voiceBank"));

        SecurePlayerPrefs.SetString("voiceBank", "new");
        Assert.Equal("new", SecurePlayerPrefs.GetString("voiceBank"));
        SecurePlayerPrefs.DeleteKey("voiceBank");
        Assert.False(SecurePlayerPrefs.HasKey("voiceBank"));
    }

    [Fact]
    public void AnEntryThatCannotBeDecipheredReadsAsItStands()
    {
        var keys = _app.World.Services.Get<InstallationKeys>();
        Preferences.SetString(new TextCipher(keys.StorePassword, keys.StoreSalt).Encrypt("k"), "not Base64!");
        Assert.Equal("not Base64!", SecurePlayerPrefs.GetString("k"));
        Assert.Single(_app.Lines, line => line.Level == LogLevel.Warning && line.Text.StartsWith("Decrypt Exception: "));
    }

    [Fact]
    public void ResettingKeepsTheKeysOfTheInstallation()
    {
        var keys = _app.World.Services.Get<InstallationKeys>();
        AppSettings.Reset();
        SecurePlayerPrefs.Save();
        _app.Restart();
        Assert.Equal(keys.StorePassword, _app.World.Services.Get<InstallationKeys>().StorePassword);
        Assert.Equal(keys.SessionKey, _app.World.Services.Get<InstallationKeys>().SessionKey);
    }

    [Fact]
    public void OnlyTheUserCanReadTheKeys()
    {
        if (OperatingSystem.IsWindows())
            return; // The user's folders are closed to others there.
        Assert.Equal(
            UnixFileMode.UserRead | UnixFileMode.UserWrite,
            File.GetUnixFileMode(Path.Combine(_app.Folder, "preferences", "keys.json")));
    }
}
