using System.Globalization;
using Mirevo.Backend.Client;
using Mirevo.Engine.Packs.Assets;
using Mirevo.Sessions;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.LanguageModel;

/// <summary>An answer of the language model. Each kind knows what it holds, and what of it steps can read afterwards.</summary>
public abstract record LLMResponseData : DataRecord
{
    [JsonIgnore]
    public LLMResponseStatus Status { get; internal set; }

    /// <summary>By which the backend knows the answer.</summary>
    [JsonIgnore]
    public string InferenceId { get; private set; } = "";

    [JsonIgnore]
    public LLMError Error { get; private set; } = new();

    /// <summary>Empty until it has come.</summary>
    [JsonIgnore]
    public JObject Data { get; private set; } = [];

    /// <summary>The parts that <see cref="SaveResponse"/> keeps, with what is kept for a missing one.</summary>
    protected virtual (string Name, string? Missing)[] Kept => [];

    /// <summary>Forgets the last answer.</summary>
    public void Init() => (Status, InferenceId, Error, Data) = (LLMResponseStatus.NotStarted, "", new LLMError(), []);

    /// <returns>False if it cannot be read.</returns>
    public bool ReceiveResponse(string text)
    {
        try
        {
            var reply = JObject.Parse(text);
            InferenceId = (string?)reply["inferenceId"] ?? "";
            Error = (reply["error"] as JObject)?.ToObject<LLMError>() ?? new LLMError();
            Data = reply["data"] as JObject ?? [];
            Status = LLMResponseStatus.Success;
            return true;
        }
        catch (JsonException error)
        {
            Fail(GetType().Name, error.ToString());
            return false;
        }
    }

    /// <param name="promptID">What was asked, for the report.</param>
    public void ReceiveError(RestReply failure, string promptID)
    {
        Error = LLMError.Read(failure.Text);
        Fail(promptID, failure.Message);
    }

    /// <summary>Writes it into the session's state, with the request's id before each key.</summary>
    public void SaveResponse(string requestID)
    {
        foreach (var (key, value) in GetStates(requestID))
            ScenarioManager.Instance?.CurrentSession?.SetState(key, value is null ? null : TextUtils.AsLiteral(value));
    }

    protected virtual IEnumerable<(string Key, string? Value)> GetStates(string id) =>
        Kept.Select(part => ($"{id}_{part.Name}", TextOf(Data[part.Name]) ?? part.Missing));

    /// <summary>Truth is "true", and a list has its parts joined by ",".</summary>
    protected static string? TextOf(JToken? value) => value switch
    {
        null or { Type: JTokenType.Null } => null,
        { Type: JTokenType.Boolean } => (bool)value ? "true" : "false",
        JArray list => string.Join(',', list.Select(TextOf)),
        _ => Convert.ToString(((JValue)value).Value, CultureInfo.InvariantCulture),
    };

    protected static string TextOf(bool value) => value ? "true" : "false";

    private void Fail(string context, string details)
    {
        Status = LLMResponseStatus.Failed;
        LLMManager.SendDashboardError(context, details);
    }
}
