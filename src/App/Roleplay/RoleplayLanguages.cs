using Mirevo.Backend;
using Mirevo.Engine;

namespace Mirevo.Roleplay;

/// <summary>The languages in which people can talk with the learner.</summary>
public static class RoleplayLanguages
{
    /// <summary>In the order in which they are offered, with the names by which language models know them.</summary>
    private static readonly OrderedDictionary<string, string> _names = new()
    {
        ["en-US"] = "English (American)",
        ["en-GB"] = "English (British)",
        ["fr-FR"] = "French (France)",
        ["fr-CA"] = "French (Canadian)",
        ["de-DE"] = "German",
        ["pt-PT"] = "Portuguese",
        ["es-ES"] = "Spanish (Spain)",
        ["es-US"] = "Spanish (American)",
        ["cy-GB"] = "Welsh",
        ["pl-PL"] = "Polish",
    };

    public static IReadOnlyList<string> SupportedLanguageCodes => _names.Keys;

    /// <summary>Those in which people would answer now. A script on this computer speaks as the application does, a language model all.</summary>
    public static IReadOnlyList<string> OfferedLanguageCodes => World.Current.Services.Find<LocalBackend>()?.FindTalkPartner() is { Model.Length: 0 }
        ? [.. _names.Keys.Where(static code => Locales.GetSupportedLanguageCodes().Contains(LanguageOf(code)))]
        : SupportedLanguageCodes;

    /// <summary>That of the talk, or what fits the language of the application.</summary>
    public static string Current => FindNearest(GetRoleplayLanguage() ?? "");

    /// <summary>Null before it was settled in this unit.</summary>
    public static string? GetRoleplayLanguage() => ConfigManager.FindIn(Layer.Unit, Keys.RoleplayLanguage);

    /// <param name="code">In any letter case.</param>
    /// <returns>It, if that is offered; else the same language elsewhere, or that of the application.</returns>
    public static string FindNearest(string code)
    {
        var offered = OfferedLanguageCodes;
        return offered.FirstOrDefault(one => one.Equals(code, StringComparison.OrdinalIgnoreCase))
            ?? offered.FirstOrDefault(one => LanguageOf(one) == LanguageOf(code))
            ?? GetDefaultRoleplayLanguageForAppLocale(AppSettings.CurrentLanguageCode);
    }

    public static string GetDefaultRoleplayLanguageForAppLocale(string appLanguageCode)
    {
        string language = LanguageOf(appLanguageCode);
        return language.Length == 0
            ? _names.GetAt(0).Key
            : _names.Keys.FirstOrDefault(code => LanguageOf(code) == language) ?? _names.GetAt(0).Key;
    }

    public static string GetLocaleDisplayName(string code) =>
        code.Length == 0 ? "Unknown" : _names.GetValueOrDefault(code, code);

    private static string LanguageOf(string code) => code.Split('-')[0].ToLowerInvariant();
}
