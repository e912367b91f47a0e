using Mirevo.Engine;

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
        SecurePlayerPrefs.Save();

        _app.Restart();
        _app.Launch();
        Assert.False(Keys.Photosensitivity.Value);
        Assert.True(Keys.HeadMovement.Value);
        Assert.Equal(damaged, SecurePlayerPrefs.GetString("persistentConfig.damaged"));
        AssertWarned();
    }

    [Fact]
    public void DeviceRecord()
    {
        SecurePlayerPrefs.SetString("json", """{"accountID": """);
        Assert.Equal("", AppSettings.Persistent.AccountID);
        Assert.Equal("""{"accountID": """, SecurePlayerPrefs.GetString("json.damaged"));
        AssertWarned();
    }

    [Fact]
    public void PreferencesFile()
    {
        string path = Path.Combine(_app.Folder, "preferences", "preferences.json");
        File.WriteAllText(path, "{ \"prefsVersion\": ");
        _app.Restart();
        Assert.False(Preferences.HasKey("prefsVersion"));
        Assert.True(File.Exists(path + ".damaged"));
        AssertWarned();
    }

    [Fact]
    public void AFileWhereDownloadedContentBelongs()
    {
        string path = Path.Combine(_app.Folder, "data", "packs");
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
