using Newtonsoft.Json;

namespace Mirevo.Sessions.Reporting;

/// <summary>How well an answer met each of its criteria.</summary>
public sealed record ScoreEvent(IReadOnlyList<ScoreResult> Results)
{
    [JsonProperty(Order = -1)]
    public string ScoreType => "freeform";
}

/// <param name="GradeRaw">How many limits between two grades the value has passed.</param>
/// <param name="Grade">Empty for a value beyond all grades.</param>
public sealed record ScoreResult(string Type, string Id, float Value, int GradeRaw, string Grade, string? Notes);
