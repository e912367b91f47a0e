using Mirevo.Analysis.Takes;
using Mirevo.Avatars;
using Mirevo.Backend.Client;
using Mirevo.LanguageModel;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;

namespace Mirevo.Analysis.Reports;

/// <content>Hands the answers in. Each reply is a <see cref="Report"/>, which becomes the current one.</content>
public sealed partial class ReportManager
{
    private const string AnonymousUserID = "anonymous";
    private const string Total = "total";

    private static string EndUserId => UserProfileManager.Instance?.UserProfile.ID ?? AnonymousUserID;

    private string Locale => string.IsNullOrEmpty(_sampleLocale) ? FallbackLocale() : _sampleLocale;

    /// <summary>The free conversation of this unit; null if there is none.</summary>
    public static string? GetCurrentChatId() =>
        ScenarioManager.Instance?.CurrentScenario?.LlmRequestsData.Conversation.ID is { Length: > 0 } id ? id : null;

    /// <summary>Hands in what was answered in this step.</summary>
    /// <param name="sectionIndex">Its place in the report.</param>
    /// <param name="metaOverrides">Texts from the session's state that the report needs.</param>
    /// <returns>False if nobody answered. Nothing is lost then: it can be tried again.</returns>
    public async Task<bool> PostSubmission(int sectionIndex, Dictionary<string, string?>? metaOverrides = null)
    {
        if (AppSettings.KeepsLearnerDataHere)
            return false;
        RecordWay(sectionIndex);
        var body = PrepareSubmissionBody(sectionIndex, metaOverrides);
        var request = APIHelper.Post<APIDataWrapper<Report>>(
            Backend.Endpoints.PostSubmission.Url(Locale), body, NetworkConnections.Service.Mirevo);
        return await TakeReport(request, "Failed to post submission") && RecordMetrics(body.ChatId, body.Metrics);
    }

    /// <summary>Adds what was answered in this step to something that was handed in.</summary>
    /// <param name="submit">The teacher may see it.</param>
    /// <param name="submitAiCoach">Also what the learner said to their coach.</param>
    public async Task<bool> PutSubmission(
        string? submissionId, bool submit, bool submitAiCoach, int sectionIndex, Dictionary<string, string?>? metaOverrides = null)
    {
        string? chatId = GetCurrentChatId();
        bool isForCoach = RoleplayConversationTracker.Current.GetConversationMode(chatId) == LLMConversationMode.AICoach;
        if (!isForCoach)
            RecordWay(sectionIndex);
        var metrics = MakeMetrics(withTakes: _takes.Count > 0) with
        {
            Transcript = isForCoach ? null : ReportTranscript,
            AiCoachTranscript = isForCoach ? ReportTranscript : null,
        };
        var body = new PutSubmissionBody(EndUserId, MakeMeta(sectionIndex, metaOverrides), metrics);
        return await Put(submissionId, submit, submitAiCoach, body, "submission") && RecordMetrics(chatId, metrics);
    }

    /// <summary>Says only who may see what was handed in.</summary>
    public Task<bool> PutSubmissionMeta(
        string? submissionId, bool submit, bool submitAiCoach, Dictionary<string, string?>? metaOverrides = null) =>
        Put(submissionId, submit, submitAiCoach, new PutSubmissionMetaBody(EndUserId, MakeMeta(null, metaOverrides)), "submission meta");

    /// <summary>Adds what was said to a coach in this step.</summary>
    public Task<bool> PutSubmissionAiCoachTranscript(string? submissionId)
    {
        var body = new PutSubmissionAiCoachTranscriptBody(submissionId ?? "", new Metrics { AiCoachTranscript = ReportTranscript });
        return Put(submissionId, submit: false, submitAiCoach: false, body, "submission ai coach transcript");
    }

    /// <summary>Fetches the report of what was handed in.</summary>
    public async Task<bool> GetSubmission(string? submissionId)
    {
        if (string.IsNullOrEmpty(submissionId))
            return Fail("GetSubmission: submissionId is null or empty");
        var request = APIHelper.Get<APIDataWrapper<Report>>(
            Backend.Endpoints.GetSubmission.Url(submissionId), NetworkConnections.Service.Mirevo);
        return await TakeReport(request, "GetSubmission: Failed to get submission");
    }

    /// <summary>What was measured in all answers of this step: one metric of each kind, and the seconds of all.</summary>
    public (float CaptureDuration, Metric[] Metrics) CombineSamplesOfType()
    {
        var transcript = new TranscriptMetric();
        var gaze = new GazeMetric();
        var fillers = new FillerAnalysisMetric();
        var durations = new ContextDurationMetric();
        foreach (var take in _takes)
        {
            transcript.Combine(take.TranscriptMetric);
            gaze.Combine(take.GazeMetric);
            fillers.Combine(take.FillerAnalysisMetric);
            durations.Combine(DurationOf(take));
        }
        LeaveOutTyping(transcript);
        Metric[] metrics =
        [
            transcript,
            gaze,
            fillers,
            new HandMovementMetric { AverageVelocity = Mean(static take => take.HandMovementMetric.AverageVelocity) },
            new VoicePitchMetric
            {
                Deviation = MeanOfVoices(static take => take.VoicePitchMetric.Deviation),
                AveragePitch = MeanOfVoices(static take => take.VoicePitchMetric.AveragePitch),
                SamplingFrequency = _takes.FirstOrDefault()?.VoicePitchMetric.SamplingFrequency ?? 0,
            },
            new VoiceVolumeMetric { AverageDecibels = MeanOfVoices(static take => take.VoiceVolumeMetric.AverageDecibels) },
            new BodyLanguageMetric { BodyLanguageScore = Mean(static take => take.BodyLanguageMetric.BodyLanguageScore) },
            durations,
        ];
        return (_takes.Sum(static take => take.SampleDuration), [.. metrics.Where(MayLeave)]);
    }

    /// <summary>Whoever types the rest of a talk has not spoken slower for it: typed words count as if they had been said, too.</summary>
    private void LeaveOutTyping(TranscriptMetric transcript)
    {
        var spoken = _takes.FindAll(static take => take.VoicePitchMetric.SamplingFrequency > 0);
        int words = spoken.Sum(static take => TextUtils.WordCount(take.TranscriptMetric.Transcript));
        transcript.Seconds = words > 0
            ? spoken.Sum(static take => take.TranscriptMetric.Seconds) * TextUtils.WordCount(transcript.Transcript) / words
            : 0;
    }

    /// <summary>Learners may keep to themselves how their head and hands moved.</summary>
    private static bool MayLeave(Metric metric) => metric switch
    {
        GazeMetric => Keys.HeadMovement.Value,
        HandMovementMetric or BodyLanguageMetric => Keys.HandMovement.Value,
        _ => true,
    };

    private static ContextDurationMetric DurationOf(UserPerformanceTake take)
    {
        string key = string.IsNullOrWhiteSpace(take.ContextId) ? Total : take.ContextId;
        return new ContextDurationMetric
        {
            ActualDurations = { [key] = take.SampleDuration },
            ExpectedDurations = take.ExpectedDuration > 0 ? new() { [key] = take.ExpectedDuration } : [],
        };
    }

    private static Dictionary<string, object> MakeMeta(int? sectionIndex, Dictionary<string, string?>? overrides)
    {
        var meta = new Dictionary<string, object>();
        if (sectionIndex is { } index)
            meta["sectionIndex"] = index;
        if (overrides is not null)
            meta["overrides"] = overrides;
        return meta;
    }

    private static bool Fail(string message)
    {
        MVLogger.Log(message, LogClassification.Error);
        return false;
    }

    private float Mean(Func<UserPerformanceTake, float> figure) => _takes.Count > 0 ? _takes.Average(figure) : 0;

    /// <summary>What was typed, or was silent, has none.</summary>
    private float MeanOfVoices(Func<UserPerformanceTake, float> figure) =>
        _takes.Where(static take => take.VoicePitchMetric.AveragePitch > 0).Select(figure).DefaultIfEmpty().Average();

    private void RecordWay(int sectionIndex) =>
        RoleplayConversationTracker.RecordWay(sectionIndex, _takes.Count > 0 && _takes.TrueForAll(static take => take.VoicePitchMetric.SamplingFrequency == 0));

    private SubmissionRequestBody PrepareSubmissionBody(int sectionIndex, Dictionary<string, string?>? metaOverrides)
    {
        var content = ContentTracker.Current;
        return new SubmissionRequestBody
        {
            ContentId = ScenarioManager.Instance?.CurrentUnitInfo?.ID,
            AssignmentId = content.SelectedAssignmentID,
            UnitId = content.SelectedUniquePathwayUnitID,
            CustomisationId = content.SelectedCustomisationID,
            Metrics = MakeMetrics(withTakes: true) with { Transcript = ReportTranscript },
            EndUserId = EndUserId,
            Meta = MakeMeta(sectionIndex, metaOverrides),
            ChatId = GetCurrentChatId(),
            ClassId = content.ClassID,
            UserInfo = AvatarManager.GetUserAvatarInfo(),
        };
    }

    private Metrics MakeMetrics(bool withTakes)
    {
        var (seconds, metrics) = withTakes ? CombineSamplesOfType() : (0, null);
        return new Metrics
        {
            CustomisationId = ContentTracker.Current.SelectedCustomisationID,
            Platform = AppSettings.Platform.ToString(),
            CaptureDuration = seconds,
            All = metrics,
        };
    }

    private async Task<bool> Put(string? submissionId, bool submit, bool submitAiCoach, object body, string what)
    {
        if (AppSettings.KeepsLearnerDataHere)
            return false;
        if (string.IsNullOrEmpty(submissionId))
            return Fail($"Cannot put {what}: submissionId is null or empty");
        string url = Backend.Endpoints.PutSubmission.Url(submissionId, submit, submitAiCoach, Locale);
        var request = APIHelper.Put<APIDataWrapper<Report>>(url, body, NetworkConnections.Service.Mirevo);
        return await TakeReport(request, $"Failed to put {what}");
    }

    /// <returns>False also if the learner has left the unit meanwhile: the next one has reports of its own.</returns>
    private async Task<bool> TakeReport(Task<APIDataWrapper<Report>?> request, string failure)
    {
        var unit = RoleplayConversationTracker.Current;
        if (await request is not { } reply)
            return Fail(failure);
        if (unit != RoleplayConversationTracker.Current)
            return false;
        CurrentReport = reply.Data;
        if (reply.Data is not null)
            unit.RecordReport(reply.Data); // Otherwise it keeps the id, which later answers need.
        return true;
    }

    private bool RecordMetrics(string? chatId, Metrics metrics)
    {
        var tracker = RoleplayConversationTracker.Current;
        if (chatId is null)
            tracker.RecordMetricsForLatestRecordingSequence(metrics, ReportTranscript);
        else
            tracker.RecordMetrics(chatId, metrics, ReportTranscript);
        return true;
    }
}
