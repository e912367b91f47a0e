using Mirevo.Engine.Packs.Assets;

namespace Mirevo.Analysis.Local;

/// <summary>What an answer is judged by on this device, and which panels show it. Its texts are terms below its id.</summary>
public sealed record AnalysisUIConfig : DataRecord
{
    public required string ID { get; init; }

    /// <summary>Keeps what is said, and how.</summary>
    public bool UseSpeechRecognition { get; init; }

    /// <summary>Measures how high and how loud the voice is.</summary>
    public bool UseProsody { get; init; }

    /// <summary>Measures head, hands, gaze and posture; only with a headset.</summary>
    public bool UserBodyTracking { get; init; }

    /// <summary>Measures how loudly the learner takes part.</summary>
    public bool TrackParticipation { get; init; }

    /// <summary>Listens by itself; otherwise a step does.</summary>
    public bool AutoStartRecording { get; init; }

    public bool EnableAdditionalControllerUI { get; init; }

    public string ControllerName { get; init; } = "";

    /// <summary>In the order in which they are judged and shown.</summary>
    public List<ScoreCriteria> ScoreCriterias { get; init; } = [];

    /// <summary>Names of terms that list words, which <see cref="ScoreCriteriaType.Semantic"/> criteria count.</summary>
    public List<string> KeywordBuckets { get; init; } = [];

    public List<AnalysisPanel> AnalysisPanels { get; init; } = [];

    public ScoreCriteria? GetScoreCriteriaByID(string id) => Find(criteria => criteria.ID == id, $"id {id}");

    public ScoreCriteria? GetScoreCriteriaByType(ScoreCriteriaType type) => Find(criteria => criteria.Type == type, $"{type}");

    public ScoreCriteria? GetScoreCriteriaByTypeAndID(ScoreCriteriaType type, string id) =>
        Find(criteria => criteria.Type == type && criteria.ID == id, $"type {type} and id {id}");

    /// <summary>The same with criteria that can take the results of one answer.</summary>
    public AnalysisUIConfig ForAnswer() => this with { ScoreCriterias = ScoreCriterias.ConvertAll(static criteria => criteria with { }) };

    /// <summary>All criteria that the panel needs have a result.</summary>
    public bool AnalysisPanelDataAvailable(AnalysisPanel panel) =>
        panel.UsingScoreCriterias.TrueForAll(id => GetScoreCriteriaByID(id) is { Completed: true });

    private ScoreCriteria? Find(Predicate<ScoreCriteria> fits, string what)
    {
        var found = ScoreCriterias.Find(fits);
        if (found is null)
            MVLogger.Log($"No Score criteria was returned for {what}", LogClassification.Error);
        return found;
    }
}
