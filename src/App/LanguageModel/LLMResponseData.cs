using System.Globalization;
using System.Text.RegularExpressions;
using Mirevo.Backend.Client;
using Mirevo.Engine.Packs.Assets;
using Mirevo.Sessions;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.LanguageModel;

/// <summary>
/// An answer of the language model. Each kind knows what it holds, and what of it steps can read afterwards. Models write
/// much that nobody asked for: what can be understood counts, and null is missing.
/// </summary>
public abstract partial record LLMResponseData : DataRecord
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

    /// <summary>
    /// The parts that <see cref="SaveResponse"/> keeps, with what is kept for a missing one: "0" for a whole number, "false" for a
    /// yes or no, anything else for a text.
    /// </summary>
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
            ReadAll();
            Status = LLMResponseStatus.Success;
            return true;
        }
        catch (Exception error) when (error is JsonException or ArgumentException or InvalidOperationException)
        {
            Data = [];
            Fail(GetType().Name, error.ToString());
            return false;
        }
    }

    /// <param name="promptID">What was asked, for the report.</param>
    public void ReceiveError(RestReply failure, string promptID)
    {
        Error = LLMError.Read(failure.Text);
        if (!Error.IsNothingToJudge)
        {
            Fail(promptID, failure.Message);
            return;
        }
        Status = LLMResponseStatus.Failed;
        MVLogger.Info("LanguageModel", $"{promptID}: there was nothing to judge");
    }

    /// <summary>Writes it into the session's state, with the request's id before each key.</summary>
    public void SaveResponse(string requestID)
    {
        foreach (var (key, value) in GetStates(requestID))
            ScenarioManager.Instance?.CurrentSession?.SetState(key, value is null ? null : TextUtils.AsLiteral(value));
    }

    protected virtual IEnumerable<(string Key, string? Value)> GetStates(string id) =>
        Kept.Select(part => ($"{id}_{part.Name}", Read(Data[part.Name], part.Missing) ?? part.Missing));

    /// <summary>Reads once whatever anybody may ask for: what cannot be understood throws here, and not in the middle of the unit.</summary>
    protected virtual void ReadAll() => _ = GetStates("").ToList();

    /// <summary>Truth is "true", and a list has its parts joined by ",".</summary>
    protected static string? TextOf(JToken? value) => value switch
    {
        null or { Type: JTokenType.Null } => null,
        { Type: JTokenType.Boolean } => TextOf((bool)value),
        JArray list => string.Join(',', list.Select(TextOf)),
        JValue text => Convert.ToString(text.Value, CultureInfo.InvariantCulture),
        _ => throw new JsonException($"There is no text at {value.Path}."),
    };

    protected static string TextOf(bool value) => value ? "true" : "false";

    /// <summary>Also if it stands in a text, such as "67 %".</summary>
    protected static float? NumberOf(JToken? value)
    {
        if (TextOf(value) is not { Length: > 0 } text)
            return null;
        var number = Number().Match(text);
        return number.Success
            ? float.Parse(number.Groups[1].Value.Replace(',', '.'), CultureInfo.InvariantCulture)
            : throw new JsonException($"There is no number at {value!.Path}.");
    }

    protected static bool? FlagOf(JToken? value) => TextOf(value)?.Trim().ToLowerInvariant() switch
    {
        null or "" => null,
        "true" or "yes" or "1" => true,
        "false" or "no" or "0" => false,
        _ => throw new JsonException($"There is no yes or no at {value!.Path}."),
    };

    /// <summary>A single one may come without a list around it.</summary>
    protected static IReadOnlyList<JToken> ListOf(JToken? value) => value switch
    {
        null or { Type: JTokenType.Null } => [],
        JArray list => [.. list.Where(static item => item.Type != JTokenType.Null)],
        _ => [value],
    };

    protected static List<int> WholeNumbersOf(JToken? value) =>
        [.. ListOf(value).Select(NumberOf).OfType<float>().Select(static number => (int)MathF.Round(number))];

    /// <summary>Of an object within the answer, which may be missing as a whole.</summary>
    protected JToken? PartOf(string group, string name) => Data[group] is { Type: not JTokenType.Null } parts ? parts[name] : null;

    private static string? Read(JToken? value, string? missing) => missing switch
    {
        "0" => NumberOf(value) is { } number ? MathF.Round(number).ToString(CultureInfo.InvariantCulture) : null,
        "false" => FlagOf(value) is { } flag ? TextOf(flag) : null,
        _ => TextOf(value),
    };

    [GeneratedRegex(@"^\s*([-+]?\d+(?:[.,]\d+)?)\s*%?\s*$")]
    private static partial Regex Number();

    private void Fail(string context, string details)
    {
        Status = LLMResponseStatus.Failed;
        LLMManager.SendDashboardError(context, details);
    }
}
