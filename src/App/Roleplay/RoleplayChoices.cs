using Mirevo.LanguageModel;
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Units;

namespace Mirevo.Roleplay;

/// <summary>What learners and teachers have chosen for the talk.</summary>
public static class RoleplayChoices
{
    /// <summary>Who takes part.</summary>
    public static CharacterInfo[] Cast => CustomisationsStorage.Current.FindCast();

    public static VoiceMode GetUserSelectedRoleplayVoiceMode() => Read(Keys.RoleplayVoiceMode.Value, VoiceMode.turnBased);

    public static LLMConversationSpeaker GetFirstSpeaker() => Read(
        CustomisationsStorage.Current.GetCurrentCustomisationValue<string>(CustomisationsStorage.ROLEPLAY_FIRST_SPEAKER_KEY),
        LLMConversationSpeaker.AI);

    /// <summary>In any letter case; numbers are no names.</summary>
    private static T Read<T>(string? name, T usual) where T : struct, Enum =>
        Enum.TryParse(name, ignoreCase: true, out T value) && Enum.GetNames<T>().Contains($"{value}") && !char.IsDigit(name![0]) ? value : usual;
}
