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

    /// <summary>The learner's choice, or what fits the language of the application.</summary>
    public static string Current => GetRoleplayLanguage() ?? GetDefaultRoleplayLanguageForAppLocale(AppSettings.CurrentLanguageCode);

    /// <summary>Null if none was chosen.</summary>
    public static string? GetRoleplayLanguage() => Keys.RoleplayLanguage.Value is { Length: > 0 } chosen ? chosen : null;

    public static string GetDefaultRoleplayLanguageForAppLocale(string appLanguageCode)
    {
        string language = appLanguageCode.Split('-')[0].ToLowerInvariant();
        return language.Length == 0
            ? _names.GetAt(0).Key
            : _names.Keys.FirstOrDefault(code => code.Split('-')[0] == language) ?? _names.GetAt(0).Key;
    }

    public static string GetLocaleDisplayName(string code) =>
        code.Length == 0 ? "Unknown" : _names.GetValueOrDefault(code, code);
}
