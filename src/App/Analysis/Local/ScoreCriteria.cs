using Newtonsoft.Json;

namespace Mirevo.Analysis.Local;

public enum ScoreCriteriaType
{
    NameUseCount = 0,
    EyeContactTime = 1,
    Semantic = 2,
    ResponseDuration = 3,
    OpenBodyLanguage = 4,
    PhraseCount = 5,
    FillerWordFrequency = 6,
    WordSpeed = 7,
    HandMovementIntensity = 8,
    PowerPose = 9,
    HeadMovement = 10,
    MicrophoneVolumeParticipation = 12,
    Pitch = 13,
    GroupEyeContact = 14,
    MicrophoneVolumeAverage = 15,
    LLMFeedback = 16,
    LLMModelAnswer = 17,
    WordCount = 18,
    MultiBucketsCount = 19,
    StateScore = 20,
    LLMBreakdownCAR = 21,
    LLMBreakdownSTAR = 22,
    LLMChatAnalysis = 23,
    Transcript = 24,
    StateWordCloud = 25,
}

/// <summary>One thing by which an answer is judged. Each answer has its own, with how it did; those of files have no results.</summary>
public sealed record ScoreCriteria
{
    public enum GradeType
    {
        PayAttention,
        Good,
        Optimal,
        Unknown,
        None,
        Model,
    }

    public enum Status
    {
        Waiting,
        Failed,
        Completed,
    }

    public required string ID { get; init; }

    public ScoreCriteriaType Type { get; init; }

    /// <summary>What exactly is looked for: a term, an expression, a key of the state, or ids of other criteria.</summary>
    public string Parameters { get; init; } = "";

    /// <summary>The grade that other criteria need to be counted.</summary>
    public GradeType GradeParameter { get; init; }

    /// <summary>Rising. A value that is equal to one has reached it.</summary>
    public float[] GradeThresholds { get; init; } = [];

    /// <summary>One more than thresholds: what it means to have reached none, one, two...</summary>
    public List<GradeType> GradeTypesInOrder { get; init; } = [];

    [JsonIgnore]
    public Status CompletionStatus { get; set; }

    [JsonIgnore]
    public float ResultValue { get; set; }

    /// <summary>What was found, or written, about the answer.</summary>
    [JsonIgnore]
    public string ResultString { get; set; } = "";

    public bool Completed => CompletionStatus == Status.Completed;

    /// <summary>How many thresholds the value has reached.</summary>
    public int CalculatedGrade => GradeOf(ResultValue);

    /// <summary>What <see cref="CalculatedGrade"/> means.</summary>
    public GradeType Grade => GradeTypesInOrder[CalculatedGrade];

    public bool Passed => Completed && CalculatedGrade > 0;

    /// <summary>A value that is as high as that of an excellent answer, or higher.</summary>
    public bool IsReachedBy(float value) =>
        GradeTypesInOrder.IndexOf(GradeType.Optimal) is >= 0 and var best && GradeOf(value) >= best;

    public void Complete(float value) => (ResultValue, CompletionStatus) = (value, Status.Completed);

    private int GradeOf(float value)
    {
        int higher = Array.FindIndex(GradeThresholds, threshold => threshold > value);
        return higher < 0 ? GradeThresholds.Length : higher;
    }
}
