using Mirevo.Engine;

namespace Mirevo.Voice.Recognition;

/// <summary>Which languages of the application are heard as which of the speech service.</summary>
/// <param name="LanguageCode">A pattern that may match anywhere in the application's code, such as "en-GB" or "*".</param>
/// <param name="AzureLanguageCode">Such as "en-US".</param>
public sealed record LanguageModelMap(string LanguageCode, string AzureLanguageCode);

/// <summary>What a recognition needs to know before it begins: the language, and what will probably be said.</summary>
/// <param name="voiceModels">The first that matches counts; the last should match all.</param>
public sealed class SpeechConfiguration(IReadOnlyList<LanguageModelMap> voiceModels)
{
    public const string FallbackLanguage = "en-US";

    private readonly List<string> _phrases = [];

    public IReadOnlyList<string> PhrasesList => _phrases;

    /// <summary>In place of the learner's language, such as in a roleplay in another one.</summary>
    public string? OverrideLanguageCode { get; set; }

    /// <returns>The service's language; null if it knows none for the learner's.</returns>
    public string? GetAzureLanguageCode()
    {
        string code = string.IsNullOrEmpty(OverrideLanguageCode) ? AppSettings.CurrentLanguageCode : OverrideLanguageCode;
        if (voiceModels.FirstOrDefault(model => TextUtils.IsLike(code, model.LanguageCode)) is { } found)
            return found.AzureLanguageCode;
        Log.Error("SpeechConfiguration", $"Cannot find a match for language '{code}' - have you set a * default?");
        return null;
    }

    /// <summary>The languages that the table names.</summary>
    public string[] GetAvailableLanguageCodes() =>
        [.. voiceModels.Select(static model => model.LanguageCode).Where(static code => code is not ("" or "*")).Distinct()];

    /// <summary>Replaces what will probably be said; empty entries and repeats are left out.</summary>
    public void SetPhrases(IEnumerable<string> phrases)
    {
        _phrases.Clear();
        _phrases.AddRange(phrases.Where(static phrase => phrase.Length > 0).Distinct());
    }
}
