using System.Globalization;

namespace Mirevo.Core.Texts;

/// <param name="SystemLanguage">The two letters by which the computer names the language.</param>
public sealed record Locale(string Code, string SystemLanguage);

/// <summary>The languages that the application speaks.</summary>
public static class Locales
{
    public static IReadOnlyList<Locale> SupportedLocales { get; } =
        [new("en", "en"), new("fr", "fr"), new("de", "de"), new("en-US", "en")];

    public static bool IsUSEnglish => RegionInfo.CurrentRegion.TwoLetterISORegionName == "US";

    public static IReadOnlyList<string> GetSupportedLanguageCodes() =>
        [.. SupportedLocales.Select(static locale => locale.Code)];

    public static string GetSystemLanguage() => CultureInfo.CurrentUICulture.TwoLetterISOLanguageName;

    /// <summary>The application's code for a language of the computer, English if it is not spoken here.</summary>
    public static string GetLanguageCode(string systemLanguage)
    {
        if (systemLanguage == "en" && IsUSEnglish)
            return "en-US";
        return SupportedLocales.FirstOrDefault(locale => locale.SystemLanguage == systemLanguage)?.Code ?? "en";
    }
}
