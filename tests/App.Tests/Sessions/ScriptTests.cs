/*
 * Checks how a script is chosen for a language, how its sections are found and how playback moves
 * from one recording to another. The tests need no application, as scripts are plain data. Most of
 * them share one English script with a French version, and a test that needs a variant makes a
 * changed copy of it.
 */
using Mirevo.Engine;
using Mirevo.Sessions.Scripts;

namespace Mirevo.App.Tests.Sessions;

public sealed class ScriptTests
{
    private static readonly Script _english = new()
    {
        Locale = "en-GB",
        HasLocalisedVersion = true,
        LocalisedScripts = [new("fr", new Script { Locale = "fr" })],
        Sections = [new ScriptSection { ID = "greeting_1" }, new ScriptSection { ID = "end" }],
    };

    /// <summary>
    /// The exact language is tried, then the language without its region, so "fr-CA" gets "fr". If
    /// neither exists, the script itself is played.
    /// </summary>
    [Theory]
    [InlineData("fr", "fr")]
    [InlineData("fr-CA", "fr")]
    [InlineData("de", "en-GB")]
    public void AScriptIsPlayedInTheNearestLanguage(string language, string expected) =>
        Assert.Equal(expected, Script.GetLocalisedVersion(language, _english)!.Locale);

    [Fact]
    public void TranslationsCanBeSwitchedOff() =>
        Assert.Equal("en-GB", Script.GetLocalisedVersion("fr", _english with { HasLocalisedVersion = false })!.Locale);

    [Theory]
    [InlineData("EN-us", true)]
    [InlineData("fr", false)]
    public void RegionsDoNotMatterForTheLanguage(string language, bool expected) =>
        Assert.Equal(expected, Script.IsLocaleMatch(_english, language));

    [Theory]
    [InlineData("en-US", "Ready?")]
    [InlineData("fr-CA", "Prêt\u00A0?")] // No line begins with the mark.
    [InlineData("de", "Ready?")]
    public void LinesThatAreWrittenOnceSpeakEachLanguage(string language, string expected)
    {
        var script = new Script
        {
            Speech = new SpokenLines
            {
                Captions = new() { ["en"] = new() { ["ready"] = [new("Ready?", 0)] }, ["fr"] = new() { ["ready"] = [new("Prêt ?", 0)] } },
            },
            Sections = [new ScriptSection { Parts = [new SpeechPart { Id = "ready", Texts = new() { ["en"] = "Ready?", ["fr"] = "Prêt ?" } }] }],
        };
        // One part holds the texts of all languages, and the chosen version has only one of them
        // in its transcript and captions. French gets a no-break space before "?" in both, so they
        // must be changed alike.
        var line = Script.GetLocalisedVersion(language, script)!.Sections[0].Parts[0];
        Assert.Equal([expected, expected], [line.Transcript, line.Captions[0].Part]);
        // The recordings of both languages stay listed, whichever language was asked for.
        Assert.Equal(["en", "fr"], line.ScriptAudio.Select(static audio => audio.LanguageCode));
    }

    [Fact]
    public void MissingSectionsAreReported()
    {
        var lines = new List<LogLine>();
        Log.Sink = lines.Add;
        Assert.Equal("greeting_1", _english.GetSectionUsingPartialID("greeting")!.ID);
        Assert.Null(_english.GetSectionByIndex(-1));
        Assert.Equal(-1, _english.GetSectionIndexByID("middle"));
        Log.Sink = null;
        // The search for "greeting" succeeds and logs nothing. Index -1 and the unknown id give
        // one line each.
        Assert.Equal(2, lines.Count);
    }

    /// <summary>
    /// At 0.3 seconds the next word of "calm" begins at 0.4, yet the change waits for the third
    /// word: 0.9 there is 0.8 in "nervous". At 0.95 no word is left, which gives -1 twice.
    /// </summary>
    [Theory]
    [InlineData(0.3f, 0.9f, 0.8f)]
    [InlineData(0.95f, -1, -1)]
    public void PlaybackChangesRecordingsBetweenTwoWords(float playTime, float previous, float next)
    {
        var timings = new ScriptSectionWordTimings
        {
            SectionsWordTimings = [Take("calm", 0, 0.4f, 0.9f), Take("nervous", 0, 0.3f, 0.8f)],
        };
        Assert.Equal((previous, next), timings.GetMappedSpeechPartTimingTuple("calm", "nervous", "line", "line", playTime));
        // Within the same recording there is nothing to change, whatever the time is.
        Assert.Equal((0, 0), timings.GetMappedSpeechPartTimingTuple("calm", "calm", "line", "line", playTime));
    }

    private static ScriptSectionTimingsData Take(string section, params float[] words) => new()
    {
        SectionID = section,
        SpeechPartID = "line",
        ProcessedWords = [.. words.Select(static time => new TimedWord("word", time))],
    };
}
