/*
 * Describes an assignment as read from JSON and evens out its different shapes. A unit or roleplay
 * is found through Module, a course through Course or the assignment's own fields. The
 * GetEffective methods choose between those two sources, and ToCourse uses them to build one
 * Course that carries the assignment's ID.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Sessions.Courses;

/// <summary>What a class is asked to play: a unit, a roleplay or a course.</summary>
[JsonObject(MemberSerialization.OptIn, NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record Assignment
{
    [JsonProperty("id")]
    public string? ID { get; init; }

    [JsonProperty]
    public string? CourseId { get; init; }

    [JsonProperty]
    public Course? Course { get; init; }

    /// <summary>"module", "pathway" or "roleplay".</summary>
    [JsonProperty]
    public string? Type { get; init; }

    [JsonProperty]
    public AssignmentModule? Module { get; init; }

    [JsonProperty]
    public int TotalDuration { get; init; }

    [JsonProperty]
    public IReadOnlyList<Unit>? Units { get; init; }

    /// <summary>
    /// Stays true when the JSON has no such field.
    /// </summary>
    [JsonProperty]
    public bool EnforceOrder { get; init; } = true;

    [JsonProperty]
    public string? Visibility { get; init; }

    public bool IsModuleAssignment => Type == "module";

    public bool IsPathwayAssignment => Type == "pathway";

    public bool IsRoleplayAssignment => Type == "roleplay";

    /// <summary>
    /// Null for a pathway or an unknown type even if Module is filled, so both getters below return
    /// null then.
    /// </summary>
    private AssignmentModule? PlayedModule => IsModuleAssignment || IsRoleplayAssignment ? Module : null;

    public string? GetContentId() => PlayedModule?.ContentId;

    public string? GetCustomisationId() => PlayedModule?.CustomisationId;

    public Dictionary<string, string>? GetEffectiveTitle() => Course?.Title;

    public IReadOnlyList<Unit>? GetEffectiveUnits() => Course?.Units ?? Units;

    /// <summary>
    /// A nested course decides alone: if it says false, or leaves the field out, the result is
    /// false although EnforceOrder here is true.
    /// </summary>
    public bool GetEffectiveEnforceOrder() => Course?.EnforceOrder ?? EnforceOrder;

    /// <summary>
    /// An empty text in the course counts as missing and falls back to the assignment's value.
    /// </summary>
    public string? GetEffectiveVisibility() => Course?.Visibility is { Length: > 0 } visibility ? visibility : Visibility;

    /// <summary>The course that a pathway assignment gives.</summary>
    public Course ToCourse() => new()
    {
        ID = CourseId ?? ID,
        Duration = TotalDuration,
        Title = GetEffectiveTitle(),
        Units = GetEffectiveUnits(),
        EnforceOrder = GetEffectiveEnforceOrder(),
        Visibility = GetEffectiveVisibility(),
        Note = Course?.Note,
        AssignmentID = ID,
    };
}

[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record AssignmentModule
{
    public string? ContentId { get; init; }

    public string? CustomisationId { get; init; }
}
