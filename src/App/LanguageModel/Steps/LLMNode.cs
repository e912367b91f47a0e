/*
 * Graph steps that send a request to the language model, store its answer and branch on how it
 * went. They hold no reference to each other: each looks the request up in LLMManager by
 * PromptType and an ID, so nodes that deal with the same request must carry the same values. The
 * sending step does not wait, so a later step may find the request unanswered.
 */
using Mirevo.Engine.Timing;
using Mirevo.Sessions;
using Mirevo.StepGraph;

namespace Mirevo.LanguageModel.Steps;

/// <summary>Has to do with one question to the language model.</summary>
public abstract class LLMNode : StepNode
{
    /// <summary>
    /// Chooses the ID that counts: Chat reads LlmChatRequestID, any other value reads LlmRequestID,
    /// and the other ID is ignored.
    /// </summary>
    public LLMManager.PromptType PromptType { get; set; }

    public string LlmRequestID { get; set; } = "";

    public string LlmChatRequestID { get; set; } = "";

    /// <summary>Null if nobody asked.</summary>
    protected LLMResponseStatus? FindStatus() => PromptType == LLMManager.PromptType.Chat
        ? LLMManager.Instance.GetLLMChatRequest(LlmChatRequestID)?.Response.Status
        : LLMManager.Instance.GetLLMRequest(LlmRequestID)?.Response.Status;
}

/// <summary>Asks, and goes on at once.</summary>
public sealed class LLMTriggerNode : LLMNode
{
    public override void OnEnter()
    {
        var manager = LLMManager.Instance;
        (PromptType == LLMManager.PromptType.Chat ? manager.SendChatRequest(LlmChatRequestID) : manager.SendActionRequest(LlmRequestID))
            .Forget("Asking the language model");
        base.OnEnter();
        OnExit("exit");
        EventsManager.Broadcast(new ActivityEvent(LearnerActivity.LLMTriggered));
    }
}

/// <summary>Writes an answer into the session's state.</summary>
public sealed class LLMProcessResponseNode : LLMNode
{
    public override void OnEnter()
    {
        base.OnEnter();
        // A request that is not found saves nothing and raises no error here. The step still
        // leaves by its exit.
        if (PromptType == LLMManager.PromptType.Chat)
            LLMManager.Instance.GetLLMChatRequest(LlmChatRequestID)?.Response.SaveResponse();
        else
            LLMManager.Instance.GetLLMRequest(LlmRequestID)?.Response.SaveResponse(LlmRequestID);
        // Tests only that the request exists, not that it succeeded, so the session is also
        // written after a failed answer.
        if (FindStatus() is not null)
            ScenarioManager.Instance?.SaveCurrentSessionToLocalStorage();
        OnExit("exit");
    }
}

/// <summary>Asks whether an answer has come.</summary>
public sealed class BranchOnLLMResponseStateNode : LLMNode
{
    public override IEnumerable<string> Outputs => ["completedExit", "failedExit"];

    public override void OnEnter()
    {
        base.OnEnter();
        var status = FindStatus();
        // Both IDs are joined in the message because only one of them is normally filled.
        if (status is null)
            MVLogger.Log($"LLM request with ID: {LlmRequestID}{LlmChatRequestID} not found.", LogClassification.Error);
        // A null status is not Success, so a request that was not found leaves by failedExit, as
        // does every status other than Success.
        OnExit(status == LLMResponseStatus.Success ? "completedExit" : "failedExit");
    }
}
