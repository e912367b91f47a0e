using Newtonsoft.Json;

namespace Mirevo.Sessions.Reporting;

// What learners do, in the detail that each verb has: the payloads of Event.

/// <summary>What is reported of a checkpoint with the verb <see cref="Verbs.Passed"/>.</summary>
/// <param name="Time">Seconds played.</param>
/// <param name="CompletionContribution">The checkpoint's own percentage.</param>
/// <param name="ModuleCompletion">The unit's progress after it.</param>
public sealed record PassedEvent(float Time, float CompletionContribution, float ModuleCompletion, string Context);

/// <summary>An answer to a question of a survey.</summary>
/// <param name="Min">The lowest rating that could be given.</param>
/// <param name="Text">The question as the learner read it.</param>
public sealed record RatedEvent(string QuestionID, int Rating, int Min, int Max, string Text);

/// <summary>Who the learner has become.</summary>
public sealed record EmbodiedEvent(string Gender, string RaceGroup, string AgeGroup);

/// <summary>The learner opened something to read.</summary>
/// <param name="Source">Where it stands, such as "journal".</param>
public sealed record ReadEvent(string Source);

/// <summary>An answer that the learner gave aloud.</summary>
/// <param name="TranscriptSource">The speech service that heard it.</param>
/// <param name="Duration">Seconds.</param>
/// <param name="Take">Names the recording.</param>
public sealed record SaidEvent(
    string Locale, string? Transcript, string? TranscriptSource, float Duration, string? Take, string? Context);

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

/// <summary>A conversation in which the learner chose what to say.</summary>
/// <param name="Result">The categories of all responses, one behind the other.</param>
/// <param name="Time">Seconds, all responses together.</param>
public sealed record ConversedEvent(IReadOnlyList<ConversedResponse> Responses, string Result, float Time);

/// <param name="McqID">Names the choice.</param>
public sealed record ConversedResponse(string McqID, string ResponseID, string? Category, float Time, string? Text);

/// <summary>A round in which the learner watched out for certain behaviour.</summary>
public sealed record ObservedEvent(
    IReadOnlyList<ObservedBehaviour> Observations, int Attempt, int PercentageCorrect, int MaxObservations, int LivesUsed);

/// <param name="Time">Seconds from the start of the round.</param>
public sealed record ObservedBehaviour(string Id, string? Category, bool Correct, float Time, string? Description);

/// <summary>How well an answer met each of its criteria.</summary>
public sealed record ScoreEvent(IReadOnlyList<ScoreResult> Results)
{
    [JsonProperty(Order = -1)]
    public string ScoreType => "freeform";
}

/// <param name="GradeRaw">How many limits between two grades the value has passed.</param>
/// <param name="Grade">Empty for a value beyond all grades.</param>
public sealed record ScoreResult(string Type, string Id, float Value, int GradeRaw, string Grade, string? Notes);

/// <summary>Values that the steps of a unit left in its session.</summary>
public sealed record ActivityScoreEvent(IReadOnlyList<ActivityResult> Results)
{
    [JsonProperty(Order = -1)]
    public string ScoreType => "activity";
}

public sealed record ActivityResult(string Id, string? Value);

/// <summary>What the learner ticked when they were asked for their opinion.</summary>
/// <param name="QuestionText">The question as the learner read it.</param>
public sealed record FeedbackedEvent(string QuestionID, string QuestionText, IReadOnlyList<FeedbackedResponse> Responses);

public sealed record FeedbackedResponse(string OptionID, string OptionText);

/// <summary>The learner looked at a part of their results.</summary>
public sealed record ClickedEvent(string Id, string? Context = null);
