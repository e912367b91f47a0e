using Newtonsoft.Json;

namespace Mirevo.Sessions.Reporting;

/// <summary>What was measured while the learner answered.</summary>
/// <param name="Duration">Seconds.</param>
/// <param name="Measures">One of the records below for each criterion, by its name such as "WordSpeed".</param>
public sealed record MeasuredEvent(float Duration, IReadOnlyDictionary<string, object> Measures);

/// <summary>How long the learner looked at whom.</summary>
public sealed record EyeContactMeasure(IReadOnlyList<GazeTime> Timings);

/// <param name="Value">Seconds.</param>
public sealed record GazeTime([property: JsonProperty("Key")] string Target, [property: JsonProperty("Value")] float Value);

public sealed record HeadMovementMeasure(float Value, int SampleLength);

/// <param name="Type">The pose, such as "power".</param>
/// <param name="Value">Seconds in the pose.</param>
public sealed record PoseDetectionMeasure(string Type, float Value);

/// <param name="Type">What the value is, such as "averageVelocity".</param>
public sealed record HandMovementMeasure(string Type, float Value, int SampleLength);

public sealed record VoicePitchMeasure(int Deviation, int AveragePitch, int NumSamples);

public sealed record VoiceVolumeMeasure(int Value, int NumSamples);

/// <param name="Value">Words a minute.</param>
public sealed record WordSpeedMeasure(int Value, int WordCount);
