namespace Mirevo.LanguageModel;

/// <summary>The free conversation of a unit as the backend knows it.</summary>
public sealed class LLMConversation
{
    /// <summary>Empty until the backend has opened it.</summary>
    public string ID { get; set; } = "";
}
