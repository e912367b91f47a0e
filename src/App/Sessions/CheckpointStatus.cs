using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Sessions;

/// <summary>A checkpoint that a session has passed.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record CheckpointStatus
{
    public string ID { get; init; } = "";

    /// <summary>0 to 100.</summary>
    public float ModulePercentage { get; set; }

    public bool Complete { get; set; }

    /// <summary>Seconds that were played when it was first passed.</summary>
    public float TimePassed { get; init; }

    public PercentageType PercentageType { get; set; }
}
