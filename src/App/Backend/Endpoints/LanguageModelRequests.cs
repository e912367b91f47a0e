using Mirevo.People;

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

/// <summary>Opens a free talk.</summary>
/// <param name="Customisation">The id of who is played, and what happened.</param>
/// <param name="Lang">The name of the language, such as "English (British)".</param>
/// <param name="Message">What the learner says first, if they begin.</param>
/// <param name="Overrides">Values of the session that change what is played.</param>
public sealed record LLMConversationInitRequest(
    string Customisation,
    string Lang,
    string? Message,
    SimpleAvatarInfo UserInfo,
    IReadOnlyDictionary<string, string> Overrides,
    IReadOnlyDictionary<string, object>? Meta)
{
    public static string Url() => "llm/conversation";
}

/// <param name="RequestType">"chat", or "tip" for help.</param>
/// <param name="Message">What the learner said.</param>
public sealed record LLMConversationRequest(string RequestType, string Message, IReadOnlyDictionary<string, string>? Meta)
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
