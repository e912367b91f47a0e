using Mirevo.Analysis.Takes;

namespace Mirevo.Analysis.Reports;

/// <summary>
/// Collects the learner's answers and hands them in. A step calls <see cref="Initialise"/>, and around each answer
/// <see cref="StartCollectingSample"/> and <see cref="StopCollectingSample"/>; then it adds what was said to
/// <see cref="ReportTranscript"/>.
/// </summary>
public sealed partial class ReportManager : Singleton<ReportManager>
{
    private readonly List<UserPerformanceTake> _takes = [];
    private string? _sampleLocale;
    private string? _pendingContextId;
    private float _pendingExpectedDuration;

    /// <summary>The last that came in this unit; null if the backend answered without one.</summary>
    public Report? CurrentReport
    {
        get => Stay.InUnit.Get<Received>().Last;
        private set => Stay.InUnit.Get<Received>().Last = value;
    }

    /// <summary>What was said in this step.</summary>
    public Transcript ReportTranscript { get; private set; } = new();

    public ReportMetricsHelper ReportMetricsHelper { get; private set; } = null!;

    /// <summary>Forgets the answers of the last step.</summary>
    public void Initialise()
    {
        CurrentReport = new Report();
        ReportTranscript = new Transcript();
        _takes.Clear();
        _pendingContextId = _sampleLocale = null;
        _pendingExpectedDuration = 0;
    }

    /// <param name="languageCodeOverride">What the learner speaks, if it is not their own language.</param>
    /// <param name="contextId">What the answer is about.</param>
    /// <param name="expectedDuration">Seconds; 0 if any length is right.</param>
    /// <param name="isTyped">The learner types this answer, whatever they did before.</param>
    public async Task StartCollectingSample(
        string? languageCodeOverride = null, string? contextId = null, float expectedDuration = 0, bool isTyped = false)
    {
        _pendingContextId = contextId;
        _pendingExpectedDuration = expectedDuration;
        _sampleLocale = string.IsNullOrEmpty(languageCodeOverride) ? FallbackLocale() : languageCodeOverride;
        await ReportMetricsHelper.StartTrackers(isTyped, languageCodeOverride);
        MVLogger.Log("Started collecting sample", LogClassification.Transcript);
    }

    /// <summary>Takes until the last word was understood.</summary>
    /// <param name="transcript">What was typed; empty for a spoken answer.</param>
    /// <returns>False if no answer was being measured.</returns>
    public async Task<bool> StopCollectingSample(string transcript = "")
    {
        if (await ReportMetricsHelper.StopTrackers(transcript) is not { } take)
        {
            MVLogger.Log("Sample not collected", LogClassification.Error);
            return false;
        }
        (take.ContextId, take.ExpectedDuration) = (_pendingContextId, _pendingExpectedDuration);
        (_pendingContextId, _pendingExpectedDuration) = (null, 0);
        _takes.Add(take);
        MVLogger.Log("Stopped collecting sample", LogClassification.Transcript);
        return true;
    }

    /// <summary>Null as long as there is none.</summary>
    public UserPerformanceTake? GetLatestTake() => _takes.LastOrDefault();

    /// <inheritdoc cref="UserPerformanceTake.SaveToDevice"/>
    public void SaveLatestTakeToDevice(string dataPath, string audioPath) => GetLatestTake()?.SaveToDevice(dataPath, audioPath);

    protected override void OnCreate() => ReportMetricsHelper = new ReportMetricsHelper(World);

    protected override void OnDestroy() => ReportMetricsHelper.Abandon();

    private static string FallbackLocale()
    {
        if (Localisation.Language.Length > 0)
            return Localisation.Language;
        if (AppSettings.CurrentLanguageCode.Length > 0)
            return AppSettings.CurrentLanguageCode;
        MVLogger.Log("No valid locale could be resolved for submission; falling back to en-US", LogClassification.Error);
        return "en-US";
    }

    private sealed class Received
    {
        public Report? Last { get; set; }
    }
}
