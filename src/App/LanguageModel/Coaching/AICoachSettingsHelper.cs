using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Units;

namespace Mirevo.LanguageModel.Coaching;

/// <summary>What a talk with a coach is for.</summary>
public enum AICoachCategory
{
    None,

    /// <summary>To think over the talk before.</summary>
    SelfReflection,
}

/// <summary>The learner's coach, which they keep, and where the two meet. Whoever has chosen nobody gets the usual one.</summary>
public static class AICoachSettingsHelper
{
    private const string Room = "0051_AI_Coach_Environment";
    private const string Area = "AICoachArea";
    private const string Seat = "Seat1";

    /// <summary>Null if there are no coaches.</summary>
    public static AICoachProfile? GetSelectedCoach() =>
        AICoachBank.Current.GetCoachById(Keys.AICoachSelectedCoach.Value) ?? AICoachBank.Current.GetDefaultCoach();

    public static AICoachSpeakingStyle? GetSelectedStyle() =>
        AICoachBank.Current.GetStyleById(Keys.AICoachSelectedStyle.Value) ?? AICoachBank.Current.GetDefaultStyle();

    /// <summary>Keeps both, also for other talks.</summary>
    public static void Select(string coachId, string styleId)
    {
        ConfigManager.Set(Keys.AICoachSelectedCoach, coachId, Layer.Own);
        ConfigManager.Set(Keys.AICoachSelectedStyle, styleId, Layer.Own);
        ConfigManager.SavePersistent();
    }

    public static EnvironmentInfo GetAICoachEnvironment() => new() { SceneID = Room, AreaID = Area, Audience = true };

    /// <summary>The coach as somebody in a room; null if there are none.</summary>
    public static CharacterInfo? GetAICoachCharacterInfo() => GetSelectedCoach() is { } coach
        ? new CharacterInfo { AvatarName = coach.DisplayName, AvatarID = coach.AvatarBankID, VoiceID = coach.VoiceKey, Seat = Seat }
        : null;

    public static string GetEnabledKey(AICoachCategory category) => $"aiCoach{category}";

    public static string GetSkippableKey(AICoachCategory category) => $"{GetEnabledKey(category)}Skippable";

    /// <summary>The customisation offers it.</summary>
    public static bool IsCategoryEnabled(AICoachCategory category) =>
        CustomisationsStorage.Current.GetCurrentCustomisationValue(GetEnabledKey(category), false);

    public static bool IsCategorySkippable(AICoachCategory category) =>
        CustomisationsStorage.Current.GetCurrentCustomisationValue(GetSkippableKey(category), false);
}
