using Mirevo.Core.Content;
using Mirevo.Engine;

namespace Mirevo.LanguageModel.Coaching;

/// <summary>With whom learners can think a talk over, and in which way: the file content/people/coaches.json.</summary>
public sealed record AICoachBank
{
    public const string File = "people/coaches.json";

    public static AICoachBank Current => World.Current.Services.Get<AICoachBank>();

    /// <summary>In the order in which they are offered, as are the ways of speaking.</summary>
    public IReadOnlyList<AICoachProfile> Coaches { get; init; } = [];

    public IReadOnlyList<AICoachSpeakingStyle> SpeakingStyles { get; init; } = [];

    public string DefaultCoachId { get; init; } = "";

    public string DefaultStyleId { get; init; } = "";

    public static AICoachBank Load() => ContentFile.Read<AICoachBank>(File);

    /// <summary>Null if there is none of exactly this id.</summary>
    public AICoachProfile? GetCoachById(string? id) => Coaches.FirstOrDefault(coach => coach.ID == id);

    /// <inheritdoc cref="GetCoachById"/>
    public AICoachSpeakingStyle? GetStyleById(string? id) => SpeakingStyles.FirstOrDefault(style => style.ID == id);

    /// <summary>Null if there are no coaches.</summary>
    public AICoachProfile? GetDefaultCoach() => GetCoachById(DefaultCoachId) ?? Coaches.FirstOrDefault();

    public AICoachSpeakingStyle? GetDefaultStyle() => GetStyleById(DefaultStyleId) ?? SpeakingStyles.FirstOrDefault();
}

/// <param name="AvatarBankID">Who plays them.</param>
/// <param name="VoiceKey">The voice that speaks for them.</param>
public sealed record AICoachProfile(string ID, string AvatarBankID, string VoiceKey)
{
    /// <summary>The same in every language: replies name who speaks.</summary>
    public string DisplayName => Localisation.GetText($"dialog/aiCoach/coachSelection/coach/{ID}");
}

/// <param name="SystemPromptModifier">Tells a language model how to speak.</param>
public sealed record AICoachSpeakingStyle(string ID, string SystemPromptModifier)
{
    private const string Terms = "dialog/aiCoach/styleSelection";

    public string DisplayName => Localisation.GetText($"{Terms}/style/{ID}/name");

    public string ShortDescription => Localisation.GetText($"{Terms}/style/{ID}/description");

    /// <summary>Name and description in a sentence.</summary>
    public string Describe() => Fill(Localisation.GetText($"{Terms}/currentSelection"));

    /// <param name="text">With "{{StyleName}}" and "{{StyleDescription}}".</param>
    public string Fill(string text) => text.Replace("{{StyleName}}", DisplayName).Replace("{{StyleDescription}}", ShortDescription);
}
