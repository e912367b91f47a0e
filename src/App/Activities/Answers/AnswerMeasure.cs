using Mirevo.Analysis.Local;
using Mirevo.Analysis.Reports;
using Mirevo.Analysis.Takes;
using Mirevo.Dialogs.Recording;
using Mirevo.Sessions.Profiles;
using Mirevo.Voice.Recognition;
using SpokenTranscript = Mirevo.Analysis.Reports.Transcript;

namespace Mirevo.Activities.Answers;

/// <summary>Listens to one answer and writes it down. What else is measured of it depends on where it goes.</summary>
internal abstract class AnswerMeasure
{
    private const float ShortestVoice = 0.5f;

    /// <summary>What the learner said, once it has stopped.</summary>
    public abstract string Transcript { get; }

    /// <summary>What of it may be quoted and judged: nothing if most of it was heard badly.</summary>
    public abstract string ClearTranscript { get; }

    /// <summary>Somebody spoke, and nobody understood a word: that is no silence.</summary>
    public bool WasOnlyHeard => string.IsNullOrWhiteSpace(Transcript) && VoicedSeconds >= ShortestVoice;

    /// <summary>Null for answers that are handed in.</summary>
    public virtual AnalysisData? AnalysisData => null;

    /// <inheritdoc cref="AnalysisData"/>
    public virtual VoiceMetadata? VoiceMetadata => null;

    /// <summary>0 for a typed answer.</summary>
    protected abstract float VoicedSeconds { get; }

    protected bool IsRunning { get; set; }

    public abstract Task Start(bool isTyped);

    /// <summary>Ends when the last word was understood.</summary>
    /// <param name="typed">The answer of who types.</param>
    public abstract Task Stop(string typed);

    /// <summary>Stops listening without an answer, if it still runs.</summary>
    public abstract void Abandon();
}

/// <summary>The answer is only looked at on this device.</summary>
internal sealed class LocalMeasure : AnswerMeasure
{
    private bool _isTyped;

    /// <summary>The last words may come when the answer is over.</summary>
    public override string Transcript => AnalysisData?.Transcript ?? "";

    public override string ClearTranscript => AnalysisData is { IsUnderstood: true } data ? data.ClearTranscript : "";

    public override AnalysisData? AnalysisData => Analysis?.AnalysisData;

    public override VoiceMetadata? VoiceMetadata => Analysis?.VoiceMetadata;

    protected override float VoicedSeconds => VoiceMetadata?.VoicedSeconds ?? 0;

    private static PerformanceAnalysisManager? Analysis => PerformanceAnalysisManager.Instance;

    private static SpeechRecognitionManager? Speech => SpeechRecognitionManager.Instance;

    public override async Task Start(bool isTyped)
    {
        (IsRunning, _isTyped) = (true, isTyped);
        if (!isTyped && Speech is { } speech)
            await speech.StartListeningAsync();
        if (!IsRunning)
            return;
        Analysis?.CallAnalysisAction(AnalysisActionType.Start);
    }

    public override async Task Stop(string typed)
    {
        IsRunning = false;
        if (_isTyped)
        {
            AnalysisData?.Transcript += AnalysisData.HasTranscript ? $" {typed}" : typed;
            AnalysisData?.ClearTranscript = AnalysisData.Transcript;
            return;
        }
        Analysis?.UpdateResponseTime();
        Speech?.StopListening();
        while (Speech is { IsTrimmingComplete: false })
            await Task.Yield();
    }

    public override void Abandon()
    {
        if (IsRunning && !_isTyped)
        {
            Analysis?.UpdateResponseTime();
            Speech?.StopListening();
        }
        IsRunning = false;
    }
}

/// <summary>The answer is handed in, and comes back with a report.</summary>
/// <param name="contextId">What the answer is about.</param>
/// <param name="seconds">How long it should be.</param>
/// <param name="nodeName">The step.</param>
internal sealed class ReportedMeasure(string takeID, string contextId, float seconds, string? nodeName) : AnswerMeasure
{
    private DateTime _start;
    private double _startTime;
    private string _transcript = "";

    public override string Transcript => _transcript;

    public override string ClearTranscript =>
        Reports.ReportMetricsHelper.UserPerformanceTake.TranscriptMetric is { IsUnderstood: true } said ? said.ClearTranscript : "";

    protected override float VoicedSeconds => Reports.ReportMetricsHelper.UserPerformanceTake.VoiceMetadata.VoicedSeconds;

    private static ReportManager Reports => ReportManager.Instance!;

    private static DialogRecordingManager? Dialogs => DialogRecordingManager.Instance;

    public override async Task Start(bool isTyped)
    {
        IsRunning = true;
        var clock = Reports.World.Clock;
        RoleplayConversationTracker.Current.RecordRecordingConversationStart(takeID, useDynamicAnalytics: true, nodeName);
        Dialogs?.InitializeSession(takeID);
        Dialogs?.StartUserTurn();
        await Reports.StartCollectingSample(ConfigManager.FindIn(Layer.Unit, Keys.RoleplayLanguage), contextId, seconds, isTyped);
        (_start, _startTime) = (clock.LocalNow, clock.Time);
    }

    public override async Task Stop(string typed)
    {
        var clock = Reports.World.Clock;
        var (end, duration) = (clock.LocalNow, (float)(clock.Time - _startTime));
        await Reports.StopCollectingSample(typed);
        if (!IsRunning)
            return; // They have left it, and the next one may have begun.
        IsRunning = false;
        _transcript = typed.Length > 0 ? typed : Reports.ReportMetricsHelper.GetUserSpokenTranscript();
        string learner = UserProfileManager.Instance?.UserProfile.ID ?? "";
        Reports.ReportTranscript.AddTranscript(
            new SpokenTranscript.Speaker(learner, SpokenTranscript.USER),
            new SpokenTranscript.Part(_start, end, duration, learner, _transcript)
            {
                ClearText = Reports.ReportMetricsHelper.UserPerformanceTake.TranscriptMetric.ClearTranscript,
            });
        (Dialogs?.CurrentTurn as UserDialogTurn)?.SetUserTranscript(_transcript);
        Dialogs?.StopTurn();
    }

    public override void Abandon()
    {
        if (!IsRunning)
            return;
        IsRunning = false;
        ReportManager.Instance?.ReportMetricsHelper.Abandon();
        Dialogs?.CancelTurn();
    }
}
