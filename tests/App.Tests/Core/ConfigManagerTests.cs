/*
 * Checks the layered key and value store behind the settings: which layer wins, how values survive
 * JSON and a restart, and how odd input is treated. ConfigManager is static, so the TestApp built
 * for each test case provides the surroundings, and its Lines hold what was logged. Volatile
 * covers persistent, which covers static.
 */
namespace Mirevo.App.Tests.Core;

public sealed class ConfigManagerTests : IDisposable
{
    private readonly TestApp _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void TheHighestLayerWins()
    {
        ConfigManager.Set("a", "static", Layer.Static);
        ConfigManager.Set("a", "persistent", Layer.Persistent);
        // Without a layer, Set writes to the volatile one, as the Unset below shows by uncovering
        // "persistent".
        ConfigManager.Set("a", "volatile");
        Assert.Equal("volatile", ConfigManager.Get("a"));

        ConfigManager.Unset("a", Layer.Volatile);
        Assert.Equal("persistent", ConfigManager.Get("a"));

        // Unsetting the combined layer removes the persistent value but leaves the static one
        // standing.
        ConfigManager.Unset("a", Layer.Combined);
        Assert.Equal("static", ConfigManager.Get("a"));
    }

    [Theory]
    [InlineData("He said \"yes\"")]
    [InlineData(@"C:\temp\new")]
    [InlineData("two\nlines\r\n\tand a tab")]
    [InlineData("\\\"")]
    [InlineData("")]
    public void ValuesComeBackAsTheyWereSet(string value)
    {
        foreach (var layer in new[] { Layer.Static, Layer.Persistent, Layer.Volatile })
        {
            ConfigManager.Set("group/name", value, layer);
            string json = ConfigManager.ToJson(layer);
            // The layer is emptied first, so that the value can come from nowhere but the JSON.
            ConfigManager.Reset(layer);
            Assert.True(ConfigManager.FromJson(layer, json));
            Assert.Equal(value, ConfigManager.Get("group/name", layer: layer));
        }
    }

    [Fact]
    public void ValuesOfThePersistentLayerOutliveARestart()
    {
        const string value = "quote \" backslash \\ line\nbreak";
        ConfigManager.Set("some/key", value, Layer.Persistent);
        ConfigManager.SavePersistent();

        _app.Restart();
        // Null shows that the restart dropped the values in memory and that the saved ones return
        // with LoadPersistent, not by themselves.
        Assert.Null(ConfigManager.Get("some/key"));
        ConfigManager.LoadPersistent();
        Assert.Equal(value, ConfigManager.Get("some/key"));
    }

    [Theory]
    [InlineData("abc", 5)]
    [InlineData("", 5)]
    [InlineData("0.5", 0.5)]
    [InlineData("-3", -3)]
    public void NumbersFallBackToTheirDefault(string text, float expected)
    {
        ConfigManager.Set("number", text);
        // Text that is no number, the empty one included, gives the default of 5; "0.5" and "-3"
        // are parsed.
        Assert.Equal(expected, ConfigManager.GetNumber("number", 5));
    }

    [Fact]
    public void AKeyThatIsSettledStaysAsItIs()
    {
        ConfigManager.Set("fixed", "one", Layer.Static, mutable: false);
        // This goes to the volatile layer and would normally win, but the immutable static entry
        // holds it off without an exception.
        ConfigManager.Set("fixed", "two");
        Assert.Equal("one", ConfigManager.Get("fixed"));
    }

    [Fact]
    public void ServerRepliesAreFlattenedAndOddEntriesSkipped()
    {
        int changes = 0;
        ConfigManager.OnChange += () => changes++;
        // Nested objects become paths joined by slashes, and true becomes the text "True". The
        // list and the null are left out with one log line each, hence the two lines below.
        Assert.True(ConfigManager.FromJson(Layer.Persistent, """
            { "privacy": { "deep": { "on": true } }, "list": [ { "a": 1 } ], "none": null, "limit": 7200, "share": 0.25 }
            """));
        Assert.Equal("True", ConfigManager.Get("privacy/deep/on"));
        Assert.Equal("7200", ConfigManager.Get("limit"));
        Assert.Equal("0.25", ConfigManager.Get("share"));
        Assert.Equal(["privacy/deep/on", "limit", "share", Keys.LanguageCode], ConfigManager.GetAllKeys());
        Assert.Equal(2, _app.Lines.Count);
        // Four entries were in play and three were taken over, yet listeners are told once for the
        // whole load.
        Assert.Equal(1, changes);
    }
}
