using Mirevo.Engine;
using Mirevo.LanguageModel;
using Mirevo.Sessions;

namespace Mirevo.Analysis.Reports;

/// <summary>Remembers across the steps of a unit which answers were handed in together, and under which id.</summary>
public sealed class RoleplayConversationTracker
{
    /// <summary>The key of the session's state with the submission's id, so that a saved session finds its report again.</summary>
    private const string SubmissionKey = "submissionId";

    /// <summary>Begins the key of each answer that was typed: whoever reads its report may speak by then, in another run of the application.</summary>
    private const string TypedKey = "typedAnswer";

    private readonly List<TrackedConversation> _conversations = [];
    private Report? _report;

    public static RoleplayConversationTracker Current => Stay.InUnit.Get<RoleplayConversationTracker>();

    private static Session? Session => ScenarioManager.Instance?.CurrentSession;

    /// <param name="nodeId">The step; if it is played again, its new conversation takes the old one's place.</param>
    public void RecordConversationStart(string chatId, LLMConversationMode mode, string? nodeId)
    {
        if (string.IsNullOrEmpty(chatId))
            Fail("Cannot record conversation with empty chatId");
        else
            Record(new TrackedConversation { ChatId = chatId, ConversationMode = mode, NodeId = nodeId, StartTime = World.Current.Clock.UtcNow });
    }

    /// <param name="useDynamicAnalytics">False for answers that are not handed in.</param>
    /// <param name="nodeId">As with conversations.</param>
    public void RecordRecordingConversationStart(string takeId, bool useDynamicAnalytics, string? nodeId)
    {
        if (!useDynamicAnalytics)
            return;
        if (string.IsNullOrEmpty(takeId))
        {
            Fail("Cannot record recording conversation with empty takeId");
            return;
        }
        Record(new TrackedConversation
        {
            ConversationType = ConversationType.RecordingSequence,
            TakeId = takeId,
            NodeId = nodeId,
            StartTime = World.Current.Clock.UtcNow,
        });
    }

    /// <param name="report">With the id under which the answers are handed in.</param>
    public void RecordReport(Report report)
    {
        _report = report;
        Session?.SetState(SubmissionKey, report.Id);
        Note($"Recorded report - submissionId: {report.Id}");
    }

    public void RecordMetrics(string chatId, Metrics metrics, Transcript transcript)
    {
        int index = _conversations.FindIndex(conversation => conversation.ChatId == chatId);
        if (index < 0)
            Fail($"No conversation found with chatId: {chatId}");
        else
            Complete(index, metrics, transcript);
    }

    public void RecordMetricsForLatestRecordingSequence(Metrics metrics, Transcript transcript)
    {
        int index = _conversations.FindLastIndex(static one => one.ConversationType == ConversationType.RecordingSequence);
        if (index < 0)
            Note("No recording sequence conversation found to record metrics for");
        else
            Complete(index, metrics, transcript);
    }

    public Report? GetReport() => _report;

    /// <summary>Null as long as nothing was handed in.</summary>
    public string? GetSubmissionId() => _report?.Id ?? Session?.GetState(SubmissionKey);

    /// <param name="sectionIndex">The answer's place in the report.</param>
    public static bool WasTyped(int sectionIndex) => Session?.GetState($"{TypedKey}{sectionIndex}") == "true";

    public static void RecordWay(int sectionIndex, bool isTyped) => Session?.SetState($"{TypedKey}{sectionIndex}", isTyped ? "true" : "false");

    public TrackedConversation? GetConversation(string? chatId) =>
        string.IsNullOrEmpty(chatId) ? null : _conversations.Find(conversation => conversation.ChatId == chatId);

    public LLMConversationMode? GetConversationMode(string? chatId) => GetConversation(chatId)?.ConversationMode;

    public TrackedConversation? GetLatestConversation() => _conversations.LastOrDefault();

    public List<TrackedConversation> GetAllConversations() => [.. _conversations];

    /// <summary>The learner has talked again: what they said to a coach before is not about that.</summary>
    public void ForgetCoach() => _conversations.RemoveAll(static one => one.ConversationMode == LLMConversationMode.AICoach);

    public void Clear()
    {
        _report = null;
        Session?.DeleteState(SubmissionKey);
        _conversations.Clear();
        Note("Cleared all tracked conversations and report");
    }

    private static void Note(string message) => MVLogger.Log($"LLMConversationTracker: {message}");

    private static void Fail(string message) => MVLogger.Log($"LLMConversationTracker: {message}", LogClassification.Error);

    private void Record(TrackedConversation conversation)
    {
        int index = string.IsNullOrEmpty(conversation.NodeId)
            ? -1
            : _conversations.FindIndex(known => known.NodeId == conversation.NodeId);
        if (index < 0)
            _conversations.Add(conversation);
        else
            _conversations[index] = conversation;
        Note($"{(index < 0 ? "Recorded" : "Replacing")} {conversation.ConversationType} - chatId: {conversation.ChatId}, "
            + $"takeId: {conversation.TakeId}, nodeId: {conversation.NodeId}");
    }

    private void Complete(int index, Metrics metrics, Transcript transcript) => _conversations[index] =
        _conversations[index] with { Metrics = metrics.Copy(), Transcript = transcript.Copy() };
}
