using Mirevo.Engine.Packs.Assets;
using Mirevo.People;
using Newtonsoft.Json;

namespace Mirevo.LanguageModel;

/// <summary>A question of a unit to the language model, and the answer to it.</summary>
public sealed record LLMRequest
{
    /// <summary>By which steps ask it and read the answer.</summary>
    public string RequestID { get; init; } = "";

    /// <summary>Where the parameters come from.</summary>
    public List<StateData> StateIDs { get; init; } = [];

    public required LLMActionData Action { get; init; }

    public required LLMResponseData Response { get; init; }

    /// <param name="Parameter">What the question calls it.</param>
    /// <param name="StateID">Mostly a key of the session's state.</param>
    public sealed record StateData(string Parameter, string StateID);
}

/// <summary>What is sent. Kinds add their parameters.</summary>
public abstract record LLMActionData : DataRecord
{
    /// <summary>Chooses the prompt at the backend.</summary>
    [JsonProperty(Order = -4)]
    public string ActionId { get => string.IsNullOrEmpty(ChosenActionId) ? field : ChosenActionId; init; } = "";

    [JsonProperty(Order = -3)]
    public SimpleAvatarInfo? UserInfo { get; internal set; }

    [JsonProperty(Order = -2)]
    public string EndUserId { get; internal set; } = "";

    /// <summary>Takes the place of <see cref="ActionId"/> in this one request.</summary>
    protected string? ChosenActionId { get; set; }

    /// <summary>Gathers the parameters.</summary>
    public virtual void SetActionData(IReadOnlyList<LLMRequest.StateData> stateIDs)
    {
    }

    /// <summary>Without them nothing is sent.</summary>
    public virtual bool IsParametersSet() => false;
}

/// <summary>Lets learners rate an answer.</summary>
/// <param name="FeedbackForPart">Which part of it.</param>
public sealed record LLMFeedback(string FeedbackRequestID, string RequestID, string FeedbackForPart);
