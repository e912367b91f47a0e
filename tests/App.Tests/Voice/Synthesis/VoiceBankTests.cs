/*
 * Follows the bank of voices from its sources to its use: the application's own tables, newer ones
 * from the backend, and those stored from an earlier start. WriteTables puts a small newer set
 * where the backend serves it, and Initialise makes TTSService load its voices. A test therefore
 * has to prepare tables or stored text before it calls Initialise, and looks at TTSService.Voices
 * afterwards.
 */
using Mirevo.Engine.Hosting;
using Mirevo.People;
using Mirevo.Voice.Synthesis;

namespace Mirevo.App.Tests.Voice.Synthesis;

public sealed class VoiceBankTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly TestBackend _backend;
    private readonly string _tables;

    public VoiceBankTests()
    {
        _backend = new TestBackend(_app);
        _tables = Directory.CreateDirectory(Path.Combine(_app.Folder, "content", "voices")).FullName;
    }

    public void Dispose()
    {
        _backend.Dispose();
        _app.Dispose();
    }

    [Fact]
    public void EverybodyHasAVoiceOfTheirOwn()
    {
        Initialise();
        string[] voices = [.. AvatarBank.Current.AvatarInfos.Select(AvatarBank.Current.ResolveVoiceProfile)];
        // Lower case is used on purpose: finding a voice must not depend on case.
        Assert.All(voices, static voice => Assert.True(TTSService.VoiceSupported(voice.ToLowerInvariant())));
        Assert.Equal(voices.Length, voices.Distinct().Count());
    }

    [Fact]
    public void NewerVoicesAreFetchedKeptAndUsedAtTheNextStart()
    {
        WriteTables(version: 7);
        Initialise();
        // The fetched bank replaces the application's voices and is not merged with them.
        Assert.Equal(["Newcomer"], TTSService.Voices.Select(static voice => voice.VoiceKey));
        // The table has a second Azure row for "newcomer". It names the same voice in other case,
        // and the first row wins.
        var provider = Assert.Single(TTSService.Voices[0].Providers);
        // The quoted cell "en-US, en" is split and trimmed, and the key "new" leads to its row
        // among the Azure configurations.
        Assert.Equal(["en-US", "en", "en-US-NewNeural"], [.. provider.Languages, provider.Config!.Name]);

        _app.Restart();
        _backend.Connect();
        // With the tables gone from the backend, the new voice can only come from what was stored.
        Directory.Delete(_tables, recursive: true);
        Initialise();
        Assert.Equal("en-US-NewNeural", TTSService.Voices[0].Providers[0].Config!.Name);
    }

    [Fact]
    public void WithoutOneOfItsTablesANewerVersionDoesNotCount()
    {
        WriteTables(version: 7);
        File.Delete(Path.Combine(_tables, "VoiceProviders.csv"));
        Initialise();
        Assert.True(TTSService.VoiceSupported("Jenny-US"));
        // Nothing may be stored from an incomplete set, or the next start would use it.
        Assert.Equal("", SecurePlayerPrefs.GetString("voiceBank"));
    }

    /// <summary>
    /// The first text is no JSON. The second is, and has a high version, but its config names a
    /// type that is no voice configuration, so it must be refused as well.
    /// </summary>
    [Theory]
    [InlineData("{ damaged")]
    [InlineData("""{"schema":{"version":"99"},"voices":[{"voiceKey":"x","providers":[{"config":{"$type":"System.IO.FileInfo, System.Runtime","name":"x"}}]}]}""")]
    public void StoredVoicesThatAreNoneGiveWayToThoseOfTheApplication(string stored)
    {
        SecurePlayerPrefs.SetString("voiceBank", stored);
        Initialise();
        Assert.True(TTSService.VoiceSupported("Jenny-US"));
    }

    private void Initialise() => _backend.Finish(Initialise(TTSProvider.Azure));

    private static async Task<bool> Initialise(TTSProvider provider)
    {
        await TTSService.Initialise(provider);
        return true;
    }

    /// <summary>
    /// Takes only the heading line of each of the application's tables, so the columns stay right
    /// while its voices are left out. The rows added below are then the whole bank.
    /// </summary>
    private void WriteTables(int version)
    {
        foreach (string file in Directory.EnumerateFiles(ContentFolder.PathOf("voices"), "*.csv"))
            File.WriteAllText(Path.Combine(_tables, Path.GetFileName(file)), File.ReadLines(file).First() + "\n");
        File.AppendAllText(Path.Combine(_tables, "Meta.csv"), $"{version},1.0,today\n");
        File.AppendAllText(Path.Combine(_tables, "VoiceProfiles.csv"), "Newcomer,Adult,Female,New here\n");
        // Both rows point to the config "new", which the last table defines.
        File.AppendAllText(Path.Combine(_tables, "VoiceProviders.csv"), "Newcomer,Azure,\"en-US, en\",sad,new\nnewcomer,Azure,fr,,new\n");
        File.AppendAllText(Path.Combine(_tables, "AzureVoiceConfigs.csv"), "new,en-US-NewNeural\n");
    }
}
