namespace Mirevo.Backend.Endpoints;

public static class LLMActionRequest
{
    public static string Url() => "llm/action";
}

public static class LLMChatInitRequest
{
    public static string Url() => "llm/chat";
}

public static class LLMChatContinueRequest
{
    public static string Url(string chatID) => $"llm/chat/{Uri.EscapeDataString(chatID)}";
}

public static class LLMConversationInitRequest
{
    public static string Url() => "llm/conversation";
}

public static class LLMConversationReplyRequest
{
    public static string Url(string conversationID) => $"llm/conversation/{Uri.EscapeDataString(conversationID)}";
}

public enum LLMFeedbackScore
{
    NotSet,
    ThumbsUp,
    ThumbsDown,
    Inappropriate,
}

/// <summary>What the learner thinks of an answer.</summary>
/// <param name="UserFeedback">The name of a <see cref="LLMFeedbackScore"/>.</param>
/// <param name="InferenceId">Names the answer.</param>
public sealed record LLMFeedbackData(string FeedbackForPart, string UserFeedback, string EndUserId, string InferenceId)
{
    public static string Url() => "llm/feedback";
}

/// <summary>Tells that something went wrong in a conversation.</summary>
public sealed record LLMReportRequestBody(
    string[] ReportTypes, string? FlowChatId, string? CustomisationId, string? SubmissionId, string Context)
{
    public static string Url() => "llm/report";
}

public sealed record LLMReportResponse(LLMReportResponseData? Data, LLMReportError? Error);

public sealed record LLMReportResponseData(string? Id);

public sealed record LLMReportError(int StatusCode, string? Code, string? Msg);
