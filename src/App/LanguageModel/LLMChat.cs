using Mirevo.Backend.Client;
using Mirevo.Engine.Packs.Assets;
using Mirevo.People;
using Mirevo.Sessions;
using Mirevo.Sessions.Profiles;
using Mirevo.Voice.Synthesis;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.LanguageModel;

/// <summary>One turn of a chat that is made of steps: it opens the chat, or goes on with it.</summary>
public sealed record LLMChatRequest
{
    /// <summary>By which steps send it and read the answer.</summary>
    public string ChatRequestID { get; init; } = "";

    /// <summary>The key of the state with the chat that goes on; empty to open one.</summary>
    public string ChatIdState { get; init; } = "";

    /// <summary>Where the texts come from.</summary>
    public List<LLMRequest.StateData> StateIDs { get; init; } = [];

    public required LLMChatActionData Action { get; init; }

    [JsonIgnore]
    public LLMResponseChatRoleplayReply Response { get; } = new();
}

public abstract record LLMChatActionData : DataRecord
{
    /// <summary>Chooses the prompt at the backend.</summary>
    [JsonProperty(Order = -3)]
    public string PromptName { get => string.IsNullOrEmpty(_chosenPrompt) ? field : _chosenPrompt; init; } = "";

    [JsonProperty(Order = -2)]
    public string Message { get; private set; } = "";

    /// <summary>What of it was typed, or heard well; null where the unit does not say.</summary>
    [JsonProperty(Order = -1, NullValueHandling = NullValueHandling.Ignore)]
    public string? Quotable { get; private set; }

    private string? _chosenPrompt;

    [JsonIgnore]
    public virtual bool IsChatDataValid => PromptName.Length > 0;

    public virtual void SetChatActionData(IReadOnlyList<LLMRequest.StateData> stateIDs)
    {
        (Message, _chosenPrompt) = (Read("message", stateIDs), Read("promptName", stateIDs));
        Quotable = stateIDs.Any(static source => source.Parameter == "quotable") ? Read("quotable", stateIDs) : null;
    }

    protected static string Read(string name, IReadOnlyList<LLMRequest.StateData> stateIDs) =>
        stateIDs.FirstOrDefault(source => source.Parameter == name) is { } found
            ? ScenarioManager.Instance?.CurrentSession?.GetState(found.StateID) ?? ""
            : "";
}

public sealed record LLMActionChatRoleplayInit : LLMChatActionData
{
    public string Lang { get; private set; } = "";

    public string Customisation { get; private set; } = "";

    public SimpleAvatarInfo? UserInfo { get; private set; }

    public override bool IsChatDataValid => base.IsChatDataValid && Lang.Length > 0 && Customisation.Length > 0;

    public override void SetChatActionData(IReadOnlyList<LLMRequest.StateData> stateIDs)
    {
        base.SetChatActionData(stateIDs);
        (Lang, Customisation) = (Localisation.Language, Read("customisation", stateIDs));
        UserInfo = UserProfileManager.Instance?.UserProfile.DescribeAvatar();
    }
}

public sealed record LLMActionChatRoleplayReply : LLMChatActionData;

/// <summary>What somebody answers in a chat, and how they say it.</summary>
public sealed class LLMResponseChatRoleplayReply
{
    private const string DefaultAvatarReply = "errors/llm/chat/defaultResponse";
    private const string UsualIntensity = "1";

    private string _emotionIntensity = UsualIntensity;
    private LLMEmotion _emotion = LLMEmotion.chat;

    /// <summary>How the chat ends with it; empty if it goes on.</summary>
    private string _result = "";

    public LLMResponseStatus Status { get; internal set; }

    public LLMError Error { get; private set; } = new();

    public string ChatId { get; private set; } = "";

    /// <summary>As it came; once it was saved, only the words.</summary>
    public string Reply { get; private set; } = "";

    public void Init() => (Status, Error, ChatId, Reply, _emotionIntensity, _emotion, _result) =
        (LLMResponseStatus.NotStarted, new LLMError(), "", "", UsualIntensity, LLMEmotion.chat, "");

    /// <returns>False if it cannot be read.</returns>
    public bool ReceiveResponse(string text)
    {
        try
        {
            var reply = JObject.Parse(text);
            (ChatId, Reply) = ((string?)reply["chatId"] ?? "", (string?)reply["reply"] ?? "");
            Error = (reply["error"] as JObject)?.ToObject<LLMError>() ?? new LLMError();
            Status = LLMResponseStatus.Success;
            return true;
        }
        catch (Exception error) when (error is JsonException or ArgumentException)
        {
            Status = LLMResponseStatus.Failed;
            LLMManager.SendDashboardError(nameof(LLMResponseChatRoleplayReply), error.ToString());
            return false;
        }
    }

    public void ReceiveError(RestReply failure, string promptID)
    {
        (Error, Status) = (LLMError.Read(failure.Text), LLMResponseStatus.Failed);
        LLMManager.SendDashboardError(promptID, failure.Message);
        MVLogger.Log($"LLM Chat LLMResponse failed. {failure.Message}", LogClassification.Error);
    }

    /// <summary>Writes words and mood into the session's state, where voice, face and the next turn find them.</summary>
    public void SaveResponse()
    {
        Reply = ReadWords() is { Length: > 0 } words ? words : Localisation.GetText(DefaultAvatarReply);
        var session = ScenarioManager.Instance?.CurrentSession;
        session?.SetState("chat_reply", TextUtils.AsLiteral(Reply));
        session?.SetState("chatId", ChatId);
        session?.SetState("chat_result", _result);
        session?.SetState(StateVars.ROLEPLAY_VOICE_EMOTION_STATE, $"{_emotion}");
        session?.SetState(StateVars.ROLEPLAY_VOICE_EMOTION_INTENSITY_STATE, _emotionIntensity);
        session?.SetState(StateVars.LLM_GENERATED_FACIAL_EMOTION_STATE, $"{LLMAnimationMapping.Current.GetFacialByLLMEmotion(_emotion)}");
    }

    /// <summary>Models answer with an object, or with plain text. What is neither would be read aloud with its braces.</summary>
    private string ReadWords()
    {
        if (Reply.Length == 0)
            return "";
        try
        {
            var answer = JsonConvert.DeserializeObject<Dictionary<string, string>>(Reply) ?? [];
            string tone = Take(answer, "emotional_tone"), intensity = Take(answer, "emotional_intensity");
            if (tone.Length > 0)
                _emotion = Enum.GetValues<LLMEmotion>().Where(one => $"{one}".Equals(tone, StringComparison.OrdinalIgnoreCase)).FirstOrDefault(LLMEmotion.chat);
            if (intensity.Length > 0)
                _emotionIntensity = intensity;
            _result = answer.GetValueOrDefault("result") ?? "";
            return Take(answer, "message");
        }
        catch (JsonException error)
        {
            MVLogger.Log($"Error parsing the JSON input: {error.Message}", LogClassification.Error);
            return Reply.AsSpan().ContainsAny('{', '}') ? "" : Reply;
        }
    }

    private static string Take(Dictionary<string, string> answer, string key)
    {
        if (answer.GetValueOrDefault(key) is { } text)
            return text;
        MVLogger.Log($"{key} key not found in parsed dictionary.", key == "message" ? LogClassification.Error : LogClassification.Info);
        return "";
    }
}
