using Mirevo.Sessions;

namespace Mirevo.Analysis.Local;

public enum AnalysisPanelType
{
    BodyLanguage = 0,
    PhraseDetection = 1,
    Articulation = 2,
    FillerWords = 3,
    EyeContact = 4,
    NameUse = 5,
    Emotion = 6,
    PowerPose = 7,
    HeadMovement = 8,
    HandMovement = 9,
    ResponseDuration = 11,
    PitchIntonation = 12,
    GroupEyeContact = 13,
    MicrophoneVolumeAverage = 14,
    LLMFeedback = 15,
    LLMModelAnswer = 16,
    WordCount = 17,
    MultipleBucketsAnalysis = 18,
    StateScore = 19,
    LLMBreakdownCAR = 20,
    LLMBreakdownSTAR = 21,
    LLMChatAnalysis = 22,
    Transcript = 23,
    StateWordCloud = 24,
}

/// <summary>Where a result is shown, and how its button looks.</summary>
public sealed record AnalysisPanel
{
    /// <summary>May hold keys of the state, as in "line_{{round}}".</summary>
    public required string ID { get; init; }

    /// <summary>The group that its button belongs to.</summary>
    public string PageID { get; init; } = "";

    public AnalysisPanelType Type { get; init; }

    /// <summary>The criteria without which there is nothing to show.</summary>
    public List<string> UsingScoreCriterias { get; init; } = [];

    /// <summary>The unit's name for the rating of what a language model wrote here.</summary>
    public string LLMFeedbackID { get; init; } = "";

    /// <summary>Learners can rate it.</summary>
    public bool UseLLMFeedback { get; init; }

    /// <summary>The two colours take the place of those of the grade.</summary>
    public bool ColorOverride { get; init; }

    /// <summary>Such as "#7CD4E5", like the next one.</summary>
    public string ButtonTintColor { get; init; } = "";

    public string BarColor { get; init; } = "";

    public bool HideGradeTitles { get; init; }

    public bool HideStatsText { get; init; }

    public bool HideBar { get; init; }

    public string GetId() => Mustache.Replace(ID, ScenarioManager.Instance?.CurrentSession?.GetStates());
}
