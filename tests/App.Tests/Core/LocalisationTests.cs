/*
 * Checks how Localisation picks texts, number formats and fallbacks for a language. The
 * constructor loads a small unit with English and German terms, which the tests share; German
 * lacks two of them on purpose of showing the fallbacks. Language and loaded terms are static
 * state, so they are set up anew with a TestApp for each test.
 */
namespace Mirevo.App.Tests.Core;

public sealed class LocalisationTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly TermSource _unit = new("unit");

    public LocalisationTests()
    {
        _unit.Add("en", [new("unit/hello", "<li>Hello</li>"), new("unit/only", "English"), new("multilingual_alternatives/part", "Hi")]);
        _unit.Add("de", [new("unit/hello", "Hallo")]);
        Localisation.LoadLocalisationFromScenario(_unit);
    }

    public void Dispose() => _app.Dispose();

    /// <summary>
    /// A regional code such as "de-AT" uses the terms of "de", and "es", which the unit lacks, gets
    /// the English ones. The list item in the English term comes out as a coloured bullet with an
    /// indent. A leading slash in the term makes no difference.
    /// </summary>
    [Theory]
    [InlineData("en", "<color=#FF9416>•</color><indent=5%>Hello</indent>")]
    [InlineData("en-US", "<color=#FF9416>•</color><indent=5%>Hello</indent>")]
    [InlineData("de", "Hallo")]
    [InlineData("de-AT", "Hallo")]
    [InlineData("es", "<color=#FF9416>•</color><indent=5%>Hello</indent>")]
    public void TextsFollowTheLanguage(string language, string expected)
    {
        Localisation.SetLanguage(language);
        Assert.Equal(expected, Localisation.GetText("unit/hello"));
        Assert.Equal(expected, Localisation.GetText("/unit/hello"));
    }

    /// <summary>
    /// German and French put a no-break space before the percent sign, so an ordinary space would
    /// fail here.
    /// </summary>
    [Theory]
    [InlineData("en", "66.7%")]
    [InlineData("de", "66,7\u00A0%")]
    [InlineData("fr", "66,7\u00A0%")]
    public void NumbersAreWrittenAsInTheLanguage(string language, string expected)
    {
        Localisation.SetLanguage(language);
        Assert.Equal(expected, Localisation.WritePercent(66.7f));
    }

    [Fact]
    public void AUnitSpeaksTheLearnersLanguageAlsoWhenNobodyChoseOne()
    {
        Keys.LanguageCode.Set("");
        // The unit is loaded again because the constructor loaded it before the choice was
        // cleared.
        Localisation.LoadLocalisationFromScenario(_unit);
        Assert.Equal(AppSettings.CurrentLanguageCode, Localisation.Language);
    }

    [Fact]
    public void AMissingTermShowsItselfWhereATextIsNeeded()
    {
        Assert.Equal("", Localisation.GetText("/no/such"));
        Assert.Empty(_app.Lines);
        // With allowEmpty false the term itself is returned and logged; the call above stays
        // silent.
        Assert.Equal("/no/such", Localisation.GetText("/no/such", allowEmpty: false));
        Assert.Single(_app.Lines, line => line.Text == "Missing string term /no/such");
    }

    [Fact]
    public void TheTextsOfAUnitGoWithIt()
    {
        Assert.Equal("English", Localisation.GetTextFromScenarioSource("unit/only"));
        Localisation.UnloadLocalisationFromScenario(_unit);
        Assert.Equal("", Localisation.GetTextFromScenarioSource("unit/only"));
    }

    [Fact]
    public void LinesHaveAlternativesInEnglishIfNotInTheLearnersLanguage()
    {
        // "part" has no German term, so the English one is used. "other" is in neither language
        // and gives false.
        Keys.LanguageCode.Set("de");
        Assert.True(Localisation.TryGetMultilingualAlternativeText("part", out string text));
        Assert.Equal("Hi", text);
        Assert.False(Localisation.TryGetMultilingualAlternativeText("other", out _));
    }

    [Fact]
    public void TextsOfTheBackendFallBackToEnglishAndThenToAny()
    {
        Localisation.SetLanguage("de");
        // Neither German nor English is there, so any text will do; below, English goes before
        // French.
        Assert.Equal("Bonjour", Localisation.GetLocalised(new Dictionary<string, string> { ["fr"] = "Bonjour" }));
        Assert.Equal("Hello", Localisation.GetLocalised(new Dictionary<string, string> { ["fr"] = "Bonjour", ["en"] = "Hello" }));
        Assert.Equal("", Localisation.GetLocalised(null));
    }

    /// <summary>
    /// The terms come back with their folder, and those of other folders are left out.
    /// </summary>
    [Fact]
    public void TermsOfOneFolderCanBeListed() =>
        Assert.Equal(["unit/hello", "unit/only"], Localisation.GetIDSThatContainSuffix(_unit, "unit"));
}
