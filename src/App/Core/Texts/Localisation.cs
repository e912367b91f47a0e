using System.Globalization;
using Mirevo.Engine;

namespace Mirevo.Core.Texts;

/// <summary>The texts of the application in the learner's language, by terms such as "menu/quit".</summary>
public static class Localisation
{
    public const string MULTILINGUAL_ALTERNATIVES_LOCALISATION_TAB_ID = "multilingual_alternatives";

    /// <summary>The language or the sources changed: texts on the screen have to be set again.</summary>
    public static event Action OnChange
    {
        add => Book.Changed += value;
        remove => Book.Changed -= value;
    }

    public static string Language => Book.Language;

    /// <summary>How numbers and dates are written in that language.</summary>
    public static CultureInfo Culture => CultureInfo.GetCultureInfo(Language);

    private static TermBook Book => World.Current.Services.Get<TermBook>();

    /// <param name="allowEmpty">If false, a missing text gives a warning and the term itself.</param>
    public static string GetText(string term, bool allowEmpty = true) => ApplyRichTextTags(GetRawText(term, allowEmpty));

    /// <summary>The text as it was written, short tags included.</summary>
    public static string GetRawText(string term, bool allowEmpty = true) =>
        OrTerm(Book.GetText(Clean(term), Language), term, allowEmpty);

    /// <summary>Asks one source first, and then all of them.</summary>
    public static string GetRawTextFromSource(string term, TermSource? sourceData, bool allowEmpty = true) =>
        sourceData is not null && sourceData.Has(Clean(term))
            ? sourceData.GetText(Clean(term), Language)
            : GetRawText(term, allowEmpty);

    /// <summary>Asks the source of the current unit first.</summary>
    public static string GetTextFromScenarioSource(string term, bool allowEmpty = true) =>
        ApplyRichTextTags(Book.UnitSource is { } source
            ? GetRawTextFromSource(term, source, allowEmpty)
            : GetRawText(term));

    public static string ApplyRichTextTags(string text) => RichTextTags.Apply(text);

    /// <summary>Such as "66.7%", or "66,7 %" in German.</summary>
    public static string WritePercent(float percent) =>
        $"{percent.ToString(Culture)}{(Culture.TwoLetterISOLanguageName == "en" ? "" : "\u00A0")}%";

    public static void SetLanguage(string languageCode) => Book.Language = languageCode;

    /// <summary>Lets a unit's texts be found while it is loaded.</summary>
    public static void LoadLocalisationFromScenario(TermSource source) =>
        Book.LoadUnit(source, AppSettings.CurrentLanguageCode);

    public static void UnloadLocalisationFromScenario(TermSource source) => Book.UnloadUnit(source);

    public static List<string> GetPartialKeyMatches(string keyStartsWith) =>
        [.. Book.Sources.SelectMany(static source => source.Terms)
            .Where(term => term.StartsWith(keyStartsWith, StringComparison.Ordinal))];

    /// <summary>The terms of a unit that lie directly below a path.</summary>
    public static List<string> GetIDSThatContainSuffix(TermSource? source, string prefix) =>
        [.. (source?.Terms ?? []).Where(term => Parent(term) == prefix.Replace('\\', '/'))];

    /// <summary>What is said in place of a line when the learner speaks another language than the avatar.</summary>
    public static bool TryGetMultilingualAlternativeText(string speechPartId, out string text)
    {
        string term = $"{MULTILINGUAL_ALTERNATIVES_LOCALISATION_TAB_ID}/{speechPartId}";
        text = Book.GetText(term, AppSettings.CurrentLanguageCode);
        if (text.Length == 0)
            text = Book.GetText(term, "en");
        return text.Length > 0;
    }

    /// <summary>The text for the current language, else the English one, else the first there is.</summary>
    public static string GetLocalised(IReadOnlyDictionary<string, string>? localisations) =>
        localisations is null ? ""
            : TextUtils.KeepMarks(localisations.GetValueOrDefault(Language)
                ?? localisations.GetValueOrDefault("en")
                ?? localisations.Values.FirstOrDefault(""), Language);

    private static string OrTerm(string text, string term, bool allowEmpty)
    {
        if (text.Length > 0 || allowEmpty)
            return text;
        Log.Warning("Localisation", $"Missing string term {term}");
        return term;
    }

    private static string Clean(string term) => term.StartsWith('/') ? term[1..] : term;

    private static string Parent(string term) => term[..Math.Max(0, term.LastIndexOf('/'))];
}
