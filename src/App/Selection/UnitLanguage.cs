using Mirevo.Sessions;
using Mirevo.Sessions.Units;

namespace Mirevo.Selection;

/// <summary>
/// Units that do not know the learner's language are played in English, or in their own if they have none; the menu then returns
/// to the learner's.
/// </summary>
internal static class UnitLanguage
{
    private const string English = "en";

    /// <summary>Whoever speaks American English need not be asked before they play in the other one.</summary>
    public static bool NeedsWarning(UnitInfo unit) =>
        !unit.HasLanguage(AppSettings.CurrentLanguageCode) && !(AppSettings.CurrentLanguageCode == "en-US" && IsEnglish(unit));

    /// <summary>It can be played in English.</summary>
    public static bool IsEnglish(UnitInfo unit) => unit.HasLanguage(English);

    public static void SwitchFor(UnitInfo unit)
    {
        if (unit.HasLanguage(AppSettings.CurrentLanguageCode))
            return;
        ContentTracker.Current.PreUnitLanguageCode = AppSettings.CurrentLanguageCode;
        Use(IsEnglish(unit) ? English : unit.SupportedLocales[0]);
    }

    public static void Restore()
    {
        if (ContentTracker.Current.PreUnitLanguageCode is not { } before)
            return;
        ContentTracker.Current.PreUnitLanguageCode = null;
        Use(before);
    }

    private static void Use(string languageCode)
    {
        Keys.LanguageCode.Set(languageCode, Layer.Learner);
        Localisation.SetLanguage(languageCode);
    }
}
