using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.Backend.Reporting;

/// <summary>Who the learner has become.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record EmbodiedEvent(string Gender, string RaceGroup, string AgeGroup);
