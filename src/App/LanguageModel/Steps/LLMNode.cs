using Mirevo.Engine.Timing;
using Mirevo.Sessions;
using Mirevo.StepGraph;

namespace Mirevo.LanguageModel.Steps;

/// <summary>Has to do with one question to the language model.</summary>
public abstract class LLMNode : StepNode
{
    public LLMManager.PromptType PromptType { get; set; }

    public string LlmRequestID { get; set; } = "";
}

/// <summary>Asks, and goes on at once.</summary>
public sealed class LLMTriggerNode : LLMNode
{
    public override void OnEnter()
    {
        if (PromptType == LLMManager.PromptType.Action)
            LLMManager.Instance.SendActionRequest(LlmRequestID).Forget("Asking the language model");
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
        if (LLMManager.Instance.GetLLMRequest(LlmRequestID) is { } request)
        {
            request.Response.SaveResponse(LlmRequestID);
            ScenarioManager.Instance?.SaveCurrentSessionToLocalStorage();
        }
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
        var request = LLMManager.Instance.GetLLMRequest(LlmRequestID);
        if (request is null)
            MVLogger.Log($"LLM request with ID: {LlmRequestID} not found.", LogClassification.Error);
        OnExit(request?.Response.Status == LLMResponseStatus.Success ? "completedExit" : "failedExit");
    }
}
