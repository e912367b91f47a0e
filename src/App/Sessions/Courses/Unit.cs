using Mirevo.Sessions.Units;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Sessions.Courses;

/// <summary>An entry of a course, as the backend sends it.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record Unit
{
    public const string QUIZ_CONTENT_ID = "mirevo.quiz";
    public const string QUESTIONNAIRE_CONTENT_ID = "mirevo.questionnaire";

    /// <summary>Unique within the course, where one unit can stand twice.</summary>
    public string? Id { get; init; }

    public int Order { get; init; }

    public bool Enabled { get; init; }

    public string? Slug { get; init; }

    /// <summary>The unit's id in the catalogue, or one of those above.</summary>
    public string? ContentId { get; init; }

    public string? CustomisationId { get; init; }

    public bool Mandatory { get; init; }

    public int Xp { get; init; }

    public int Duration { get; init; }

    public string? Type { get; init; }

    public bool LearnerSkippable { get; init; }

    /// <summary>A date; empty for none.</summary>
    public string? LockUntil { get; init; }

    [JsonConverter(typeof(StringOrDictionaryConverter))]
    public Dictionary<string, string>? Note { get; init; }

    [JsonConverter(typeof(StringOrDictionaryConverter))]
    public Dictionary<string, string>? Title { get; init; }

    [JsonConverter(typeof(StringOrDictionaryConverter))]
    public Dictionary<string, string>? Description { get; init; }

    /// <summary>How menus show the entry.</summary>
    /// <param name="unitInfo">The unit that it stands for; a quiz and a questionnaire have none.</param>
    public static UnitMenuType GetMenuType(Unit unit, UnitInfo? unitInfo) => unitInfo?.Type switch
    {
        UnitType.Module => UnitMenuType.Module,
        UnitType.Exercise => UnitMenuType.Exercise,
        UnitType.Simulator => UnitMenuType.Simulator,
        _ => unit.ContentId switch
        {
            QUIZ_CONTENT_ID => UnitMenuType.Quiz,
            QUESTIONNAIRE_CONTENT_ID => UnitMenuType.Questionnaire,
            _ => UnitMenuType.Unknown,
        },
    };
}

public enum UnitMenuType
{
    Module,
    Exercise,
    Simulator,
    Quiz,
    Questionnaire,
    Unknown,
}
