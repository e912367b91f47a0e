/*
 * Carries a class's agreement and its switches from JSON to the session config. Camel-casing
 * lowers just the first letter here, so AgreementID is written as "agreementID".
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Sessions.Profiles;

/// <summary>What a class asks its learners to agree to.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record DataSharing
{
    public string? AgreementID { get; init; }

    public string? AgreementText { get; init; }

    public bool AnonymiseData { get; init; }

    public bool EnableDataSharing { get; init; }

    public string? AgreementUrl { get; init; }

    public bool Mandatory { get; init; }
}
