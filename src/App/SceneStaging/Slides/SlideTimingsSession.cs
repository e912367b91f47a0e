using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.SceneStaging.Slides;

/// <summary>Which page showed when, in the order of time.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record SlideTimingsSession
{
    public List<SlideTiming> SlideTimings { get; init; } = [];

    /// <summary>The page that showed then: one that turned at 5 s shows from just after that.</summary>
    public int FindPageAt(float time) => (SlideTimings.FindLast(timing => timing.Time < time) ?? SlideTimings[0]).SlidePageIndex;
}

/// <param name="Time">Seconds since the answer began.</param>
/// <param name="SlidePageIndex">From 0.</param>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed record SlideTiming(float Time, int SlidePageIndex);
