using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Sessions.Reporting;

/// <summary>One thing that a learner did, as the backend stores it.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record Event
{
    /// <summary>Milliseconds since 1970, UTC.</summary>
    public long Time { get; init; }

    public string Verb { get; init; } = "";

    public string Subject { get; init; } = "";

    public string? Customisation { get; init; }

    /// <summary>The payload as JSON text.</summary>
    public string Meta { get; init; } = "";

    public string? ClassLearner { get; init; }

    public float Result { get; init; }

    public string? Assignment { get; init; }

    public string? Unit { get; init; }

    /// <summary>The session in which it happened; only kept here, and missing in events of older versions.</summary>
    public string? SessionID { get; init; }

    public bool ShouldSerializeSessionID() => SessionID is not null;
}
