using Mirevo.Engine.Packs.Assets;
using Newtonsoft.Json;

namespace Mirevo.LanguageModel;

/// <summary>What a unit asks the language model.</summary>
public sealed record LLMRequestsData : DataRecord
{
    /// <summary>Without the learner's leave, or offline, nothing is sent.</summary>
    public static bool CanUseLLM => AppSettings.AIEnabled && AppSettings.Features.Internet;

    public List<LLMRequest> Requests { get; init; } = [];

    public List<LLMFeedback> Feedbacks { get; init; } = [];

    public List<LLMChatRequest> Chats { get; init; } = [];

    [JsonIgnore]
    public LLMConversation Conversation { get; } = new();
}
