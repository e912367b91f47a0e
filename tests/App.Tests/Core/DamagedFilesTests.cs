/*
 * Spoils stored data in various ways and checks that the application still starts, falls back to
 * defaults or a second copy, and keeps the unreadable text beside the original under a name ending
 * in ".damaged". Most tests follow one order: change the files or SecurePlayerPrefs, call Restart
 * so that they are read anew, then look at the values and the log. The TestApp already has its
 * folders and key files once it is built, so the tests can damage them right away.
 */
using Mirevo.Engine;
using Mirevo.Sessions.Saving;

namespace Mirevo.App.Tests.Core;

/// <summary>Whatever is broken, the application starts with defaults and keeps the old text.</summary>
public sealed class DamagedFilesTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Theory]
    [InlineData("""{ "photosensitivity" : "True", "b" : """)]
    [InlineData("no JSON at all")]
    public void Configuration(string damaged)
    {
        _app.Launch();
        SecurePlayerPrefs.SetString("persistentConfig", damaged);
        // Saved before the restart, since the damaged text has to be found by the next start.
        SecurePlayerPrefs.Save();

        _app.Restart();
        _app.Launch();
        // The first damaged text says "True" for this key before it breaks off. False shows that a
        // text is refused as a whole and not taken over up to the break.
        Assert.False(Keys.Photosensitivity.Value);
        Assert.True(Keys.HeadMovement.Value);
        Assert.Equal(damaged, SecurePlayerPrefs.GetString("persistentConfig.damaged"));
        AssertWarned();
    }

    [Fact]
    public void DeviceRecord()
    {
        SecurePlayerPrefs.SetString("json", """{"accountID": """);
        // Reading the property is what loads the record, so no restart is needed. The fallback is
        // an empty account ID, not null.
        Assert.Equal("", AppSettings.Persistent.AccountID);
        Assert.Equal("""{"accountID": """, SecurePlayerPrefs.GetString("json.damaged"));
        AssertWarned();
    }

    [Theory]
    [InlineData("preferences.json", "{ \"prefsVersion\": ")]
    [InlineData("preferences.json", "null")]
    [InlineData("keys.json", "{ \"StorePassword\": ")]
    [InlineData("keys.json", """{"StorePassword":"a","StoreSalt":"b","SessionKey":"no*base64","SessionVector":"AAAA"}""")]
    [InlineData("keys.json", """{"StorePassword":"a","StoreSalt":"b","SessionKey":"AAAA","SessionVector":"AAAA"}""")]
    public void SettingsFiles(string file, string damaged)
    {
        string path = Path.Combine(_app.Folder, "preferences", file);
        File.WriteAllText(path, damaged);
        // The keys are kept twice. With the copy intact they would be restored from it and nothing
        // would be lost, so both have to be spoiled.
        if (file == "keys.json")
            File.WriteAllText(Path.Combine(_app.Folder, "preferences", "keys.copy.json"), damaged);
        _app.Restart();
        _app.Launch();
        Assert.Equal(damaged, File.ReadAllText(path + ".damaged"));
        AssertWarned();
        // The last two key cases are valid JSON with a session key that is not Base64 or is too
        // short for AES. A round trip proves that usable new keys have taken their place.
        Assert.Equal("a text", EncryptionHelper.DecryptAES(EncryptionHelper.EncryptAES("a text")));
        _app.WaitFor(Localisation.GetText("dialog/settingsLost/header"));
    }

    /// <param name="isLost">The file is gone, not damaged.</param>
    [Theory]
    [InlineData("keys.json", false)]
    [InlineData("keys.json", true)]
    [InlineData("keys.copy.json", false)]
    public void OneOfTheTwoFilesWithKeysIsEnough(string file, bool isLost)
    {
        string path = Path.Combine(_app.Folder, "preferences", file);
        // The secret is encrypted before the damage and decrypted after the restart, so it can be
        // read only if the same keys survive.
        string secret = EncryptionHelper.EncryptAES("a session"), keys = File.ReadAllText(path);
        if (isLost)
            File.Delete(path);
        else
            File.WriteAllText(path, "\0\0\0");
        _app.Restart();
        Assert.Equal("a session", EncryptionHelper.DecryptAES(secret));
        // The spoiled or deleted file is written again with the same text, so afterwards there are
        // two good ones once more.
        Assert.Equal(keys, File.ReadAllText(path));
        // The restored file must be readable and writable for its owner alone. Windows has no such
        // modes, and asking for them there throws.
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(path));
    }

    [Fact]
    public void ASettingWithoutATextIsNone()
    {
        File.WriteAllText(Path.Combine(_app.Folder, "preferences", "preferences.json"), """{ "prefsVersion": null, "logo": null }""");
        _app.Restart();
        _app.Launch();
        // Null in the file is read as an empty text, so callers need not reckon with null.
        Assert.Equal("", Preferences.GetString("logo"));
    }

    [Fact]
    public void NobodyElseOnThisComputerCanReadWhatIsKept()
    {
        if (OperatingSystem.IsWindows())
            return; // There, the system sees to that.
        string data = Path.Combine(_app.Folder, "data");
        const UnixFileMode Owner = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;
        // Opens the folder to others first, so that the restart has something to take back.
        File.SetUnixFileMode(data, Owner | UnixFileMode.OtherRead | UnixFileMode.OtherExecute);
        _app.Restart();
        Assert.Equal(Owner, File.GetUnixFileMode(data));
    }

    /// <summary>As with a folder that may only be read: what is there is used, nothing can be saved.</summary>
    [Fact]
    public void FilesThatCannotBeReadOrReplaced()
    {
        foreach (string file in new[] { "preferences.json", "keys.json" })
        {
            string path = Path.Combine(_app.Folder, "preferences", file);
            File.Delete(path);
            // A folder that is not empty can neither be read as a file nor replaced by one. The
            // second one blocks the name with ".new" in the same way.
            Directory.CreateDirectory(Path.Combine(path, "inside"));
            Directory.CreateDirectory(Path.Combine(path + ".new", "inside"));
        }
        _app.Restart();
        _app.World.StopsOnErrors = false;
        _app.Launch();
        ConfigManager.Set("mine", "kept", Layer.Persistent);
        ConfigManager.SavePersistent();
        _app.Run(1);
        // The value lives on in memory for this run, while IsSaved reports that the store could
        // not write.
        Assert.Equal("kept", ConfigManager.Get("mine"));
        Assert.False(_app.World.Services.Get<PreferenceStore>().IsSaved);
    }

    [Fact]
    public void AFileWhereDownloadedContentBelongs()
    {
        string path = Path.Combine(_app.Folder, "data", "packs");
        // The folder already exists and has to go before a file can take its name.
        Directory.Delete(path, recursive: true);
        File.WriteAllText(path, "Shopping list");
        _app.Restart();
        Assert.True(Directory.Exists(path));
        Assert.Equal("Shopping list", File.ReadAllText(path + ".damaged"));
        AssertWarned();
    }

    private void AssertWarned() =>
        Assert.Contains(_app.Lines, line => line.Level == LogLevel.Warning && line.Text.Contains("damaged"));
}
