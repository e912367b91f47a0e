using Newtonsoft.Json;

namespace Mirevo.LanguageModel;

/// <summary>The free talk of a unit as the backend knows it.</summary>
public sealed class LLMConversation
{
    /// <summary>Empty until the backend has opened it.</summary>
    public string ID { get; set; } = "";

    /// <summary>The answer to the opening.</summary>
    public LLMConversationResponse InitResponse { get; set; } = new();

    /// <summary>The answer to what the learner said last.</summary>
    public LLMConversationResponse ChatResponse { get; set; } = new();
}

public sealed class LLMConversationResponse
{
    public LLMResponseStatus Status { get; set; }

    public LLMError Error { get; set; } = new();

    /// <summary>Empty until it has come.</summary>
    public LLMConversationReply Reply { get; set; } = new();
}

public sealed record LLMConversationReply
{
    public LLMConversationMessage[] Data { get; init; } = [];

    /// <summary>Values for the session; "terminate" ends the talk.</summary>
    public SerializableKeyValuePair[] Meta { get; init; } = [];

    /// <summary>Null if there is none. The first counts.</summary>
    public string? GetMetaValue(string key) => Array.Find(Meta, pair => pair.Key == key)?.Value;
}

/// <summary>Something that somebody says.</summary>
public sealed record LLMConversationMessage
{
    public const string Chat = "chat";

    /// <summary>Help, which nobody says: an object of texts, some with a title under the same key and "_title".</summary>
    public const string Tip = "tip";

    /// <summary>The component that writes the questions of an audience: a list of texts.</summary>
    private const string QuestionGenerator = "QG";

    /// <summary>For a <see cref="Chat"/>, an object of texts: "message", "emotional_tone", "emotional_intensity".</summary>
    public string? Content { get; init; }

    /// <summary>Who speaks.</summary>
    public string? Name { get; init; }

    public string? MessageType { get; init; }

    public string? ComponentName { get; init; }

    /// <summary>Tells a voice how to say it.</summary>
    public string TtsInstruction { get; init; } = "";

    [JsonIgnore]
    public bool IsSpoken => !string.IsNullOrEmpty(Name) && MessageType == Chat;

    [JsonIgnore]
    public bool HasQuestions => MessageType == Chat && ComponentName == QuestionGenerator;

    [JsonIgnore]
    public bool IsTip => MessageType == Tip && string.IsNullOrEmpty(Name);
}
