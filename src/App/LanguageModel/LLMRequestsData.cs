using Mirevo.Engine.Packs.Assets;
using Newtonsoft.Json;

namespace Mirevo.LanguageModel;

/// <summary>What a unit asks the language model.</summary>
public sealed record LLMRequestsData : DataRecord
{
    /// <summary>Without the learner's leave nothing is sent.</summary>
    public static bool CanUseLLM => Keys.AIEnabled.Value;

    [JsonIgnore]
    public LLMConversation Conversation { get; } = new();
}
