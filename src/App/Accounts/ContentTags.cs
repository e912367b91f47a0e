/*
 * Holds the fixed list of skills that ContentTagsCheck compares with the tags of exercises, so a
 * skill added here needs an exercise that carries it.
 */
namespace Mirevo.Accounts;

/// <summary>The skills by which exercises can be found.</summary>
public static class ContentTags
{
    public static IReadOnlyList<string> Tags { get; } =
    [
        "activeListening",
        "nonVerbals",
        "adaptability",
        "storytelling",
        "interviewSkills",
        "problemSolving",
        "collaboration",
        "selfAwareness",
        "supportingOthers",
        "empathy",
        "persuasiveArguments",
        "conflictResolution",
        "verbalDelivery",
        "composure",
    ];
}
