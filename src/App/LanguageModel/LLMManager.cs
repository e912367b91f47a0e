using Mirevo.Backend.Client;
using Mirevo.Backend.Endpoints;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;

namespace Mirevo.LanguageModel;

/// <summary>
/// Sends the questions of units to the language model. Answers outlive their unit, but not the learner to whom they were given.
/// </summary>
public sealed class LLMManager
{
    public const string AnonymousUserID = "anonymous";

    private const string LLM_ERROR = "LLM_ERROR";

    private readonly Dictionary<string, LLMRequest> _sent = [];
    private readonly Dictionary<string, LLMChatRequest> _sentChats = [];

    /// <summary>What steps name to say which of their ids counts.</summary>
    public enum PromptType
    {
        Action,
        Chat,
    }

    public static LLMManager Instance => Stay.OfLearner.Get<LLMManager>();

    private static LLMRequestsData? UnitRequests => ScenarioManager.Instance?.CurrentScenario?.LlmRequestsData;

    private static string UserID => UserProfileManager.Instance?.UserProfile.ID ?? AnonymousUserID;

    /// <summary>Reports a failure of the language model.</summary>
    public static void SendDashboardError(string context, string stackTrace)
    {
        DashboardReporter.SetUserMetadata(LLM_ERROR, context);
        DashboardReporter.Send(LLM_ERROR, stackTrace);
        DashboardReporter.SetUserMetadata(LLM_ERROR, "");
    }

    /// <summary>Null for one that was never sent.</summary>
    public LLMRequest? GetLLMRequest(string requestID) => _sent.GetValueOrDefault(requestID);

    /// <inheritdoc cref="GetLLMRequest"/>
    public LLMChatRequest? GetLLMChatRequest(string chatRequestID) => _sentChats.GetValueOrDefault(chatRequestID);

    /// <summary>Says something in a chat, as <see cref="SendActionRequest"/> asks a question.</summary>
    public async Task SendChatRequest(string chatRequestID)
    {
        if (UnitRequests?.Chats.Find(request => request.ChatRequestID == chatRequestID) is not { } request)
            return;
        var (action, response) = (request.Action, request.Response);
        _sentChats[chatRequestID] = request;
        action.SetChatActionData(request.StateIDs);
        if (!LLMRequestsData.CanUseLLM || !action.IsChatDataValid)
        {
            response.Status = LLMResponseStatus.Failed;
            return;
        }
        response.Init();
        response.Status = LLMResponseStatus.Waiting;
        var reply = action is LLMActionChatRoleplayInit
            ? await DirectCalls.Post(LLMChatInitRequest.Url(), RequestHeaders.Key(), action)
            : await DirectCalls.Put(
                LLMChatContinueRequest.Url(ScenarioManager.Instance?.CurrentSession?.GetState(request.ChatIdState) ?? ""), RequestHeaders.Key(), action);
        if (!reply.Succeeded)
            response.ReceiveError(reply, action.PromptName);
        EventsManager.Broadcast(new LLMPostResponseReceiveEvent(reply.Succeeded && response.ReceiveResponse(reply.Text)));
    }

    /// <summary>Nobody has to wait for it: the request shows how far it is.</summary>
    public async Task SendActionRequest(string requestID)
    {
        if (UnitRequests?.Requests.Find(request => request.RequestID == requestID) is not { } request)
            return;
        var (action, response) = (request.Action, request.Response);
        // What a talk needs to go on is said to whoever answers. This is only about what the learner has said.
        if (!LLMRequestsData.CanUseLLM || AppSettings.KeepsLearnerDataHere || !IsReady(request))
        {
            response.Status = LLMResponseStatus.Failed;
            return;
        }
        response.Init();
        response.Status = LLMResponseStatus.Waiting;
        _sent[requestID] = request;
        var reply = await DirectCalls.Post(LLMActionRequest.Url(), RequestHeaders.Key(), action);
        if (!reply.Succeeded)
            response.ReceiveError(reply, action.ActionId);
        EventsManager.Broadcast(new LLMPostResponseReceiveEvent(reply.Succeeded && response.ReceiveResponse(reply.Text)));
    }

    public async Task SendFeedbackRequest(string feedbackRequestID, LLMFeedbackScore score)
    {
        if (UnitRequests?.Feedbacks.Find(feedback => feedback.FeedbackRequestID == feedbackRequestID) is not { } feedback)
            return;
        if (GetLLMRequest(feedback.RequestID) is not { } request)
        {
            MVLogger.Log("LLM request not found.", LogClassification.Error);
            return;
        }
        var body = new LLMFeedbackData(feedback.FeedbackForPart, $"{score}", UserID, request.Response.InferenceId);
        var reply = await DirectCalls.Post(LLMFeedbackData.Url(), RequestHeaders.Key(), body);
        if (reply.Succeeded)
            MVLogger.Log("LLMFeedback succeeded", LogClassification.Step);
        else
            MVLogger.Log($"LLMFeedback error: {reply.Message}", LogClassification.Error);
    }

    private static bool IsReady(LLMRequest request)
    {
        request.Action.SetActionData(request.StateIDs);
        (request.Action.UserInfo, request.Action.EndUserId) = (UserProfileManager.Instance?.UserProfile.DescribeAvatar(), UserID);
        return request.Action.IsParametersSet();
    }
}
