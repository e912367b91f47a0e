using Newtonsoft.Json;

namespace Mirevo.Sessions.Reporting;

/// <summary>Values that the steps of a unit left in its session.</summary>
public sealed record ActivityScoreEvent(IReadOnlyList<ActivityResult> Results)
{
    [JsonProperty(Order = -1)]
    public string ScoreType => "activity";
}

public sealed record ActivityResult(string Id, string? Value);
