using Mirevo.Sessions;
using Mirevo.Sessions.Customisations;
using Mirevo.Sessions.Scripts;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Mirevo.LanguageModel;

// The questions that units ask. Each kind knows what it sends, where that comes from, and without which of it nothing is sent.

/// <summary>Sends texts that mostly stand in the session's state.</summary>
public abstract record LLMParametersAction : LLMActionData
{
    /// <summary>By the names that the backend knows.</summary>
    [JsonProperty]
    public OrderedDictionary<string, object> Parameters { get; } = [];

    /// <summary>What is sent, in this order.</summary>
    protected abstract string[] Names { get; }

    /// <summary>None of these may be blank.</summary>
    protected virtual string[] Needed => Names;

    public override void SetActionData(IReadOnlyList<LLMRequest.StateData> stateIDs)
    {
        foreach (string name in Names)
            Parameters[name] = Read(name, stateIDs) ?? "";
    }

    public override bool IsParametersSet() => Needed.All(IsSet);

    protected virtual string? Read(string name, IReadOnlyList<LLMRequest.StateData> stateIDs) =>
        Find(name, stateIDs) is { } key ? ScenarioManager.Instance?.CurrentSession?.GetState(key) : null;

    /// <summary>What the request has for it: mostly a key of the state. The first counts.</summary>
    protected static string? Find(string name, IReadOnlyList<LLMRequest.StateData> stateIDs) =>
        stateIDs.FirstOrDefault(source => source.Parameter == name)?.StateID;

    protected bool IsSet(string name) => Parameters.GetValueOrDefault(name) is string text && !string.IsNullOrWhiteSpace(text);
}

public sealed record LLMActionCheckback : LLMParametersAction
{
    protected override string[] Names => ["transcript", "sectionsToCheck"];

    protected override string[] Needed => ["transcript"];
}

public sealed record LLMActionFourAnswers : LLMParametersAction
{
    protected override string[] Names => ["answer_1", "answer_2", "answer_3", "answer_4"];

    /// <summary>One is enough.</summary>
    public override bool IsParametersSet() => Names.Any(IsSet);
}

public sealed record LLMActionInterviewQuestion : LLMParametersAction
{
    protected override string[] Names => ["jobRole", "questionCategory", "interviewQuestion"];
}

public sealed record LLMActionTranscript : LLMParametersAction
{
    protected override string[] Names => ["transcript"];
}

public sealed record LLMActionTranscriptQuestion : LLMParametersAction
{
    protected override string[] Names => ["transcript", "question"];
}

/// <summary>Asks for feedback on an interview answer, with hints that an earlier request brought.</summary>
public abstract record LLMActionFeedback : LLMParametersAction
{
    protected const string Answer = "candidate_answer";

    protected override string[] Names => ["hints", Answer, "guidance", "interview_question"];
}

public abstract record LLMActionFeedback<T> : LLMActionFeedback where T : LLMResponseGuidance
{
    protected override string? Read(string name, IReadOnlyList<LLMRequest.StateData> stateIDs) => name switch
    {
        "hints" => FindEvaluation(stateIDs)?.WriteHints(),
        "guidance" => FindEvaluation(stateIDs)?.WriteGuidance(),
        _ => base.Read(name, stateIDs),
    };

    private static T? FindEvaluation(IReadOnlyList<LLMRequest.StateData> stateIDs) =>
        LLMManager.Instance.GetLLMRequest(Find("requestID", stateIDs) ?? "")?.Response as T;
}

public sealed record LLMActionFeedbackCAR : LLMActionFeedback<LLMResponseInterviewQuestionEvaluationCAR>;

public sealed record LLMActionFeedbackSTAR : LLMActionFeedback<LLMResponseInterviewQuestionEvaluationSTAR>;

/// <summary>Asks for feedback on the answer to a question of a bank. The request names an action for each kind of question.</summary>
public sealed record LLMActionFeedback_KVTStandardQuestions : LLMActionFeedback
{
    private KVTQuestion? _question;

    public KVTQuestionsBank? KVTQuestionsBank { get; init; }

    public bool ShouldSerializeKVTQuestionsBank() => false;

    public bool ShouldSerializeQuestionStateID() => false;

    /// <summary>The id of the question, with keys of the state, as in "{{question}}".</summary>
    public string QuestionStateID { get; init; } = "";

    public override void SetActionData(IReadOnlyList<LLMRequest.StateData> stateIDs)
    {
        _question = KVTQuestionsBank?.GetQuestion(Mustache.Replace(QuestionStateID, ScenarioManager.Instance?.CurrentSession?.GetStates()));
        ChosenActionId = _question is null ? null : Find($"{_question.Type}", stateIDs);
        base.SetActionData(stateIDs);
    }

    public override bool IsParametersSet() => ChosenActionId is not null && base.IsParametersSet();

    protected override string? Read(string name, IReadOnlyList<LLMRequest.StateData> stateIDs) => name switch
    {
        "hints" => KVTQuestion.Of(_question?.Hints),
        "guidance" => KVTQuestion.Of(_question?.Guidance),
        "interview_question" => KVTQuestion.Of(_question?.InterviewQuestion),
        _ => base.Read(name, stateIDs),
    };
}

/// <summary>Takes the keywords that an earlier request brought. "maxCount" is how many at most, "id" that request.</summary>
public sealed record LLMActionKeywords : LLMParametersAction
{
    protected override string[] Names => ["keywords"];

    /// <summary>Blanks count, too.</summary>
    public override bool IsParametersSet() => Parameters["keywords"] is string { Length: > 0 };

    protected override string? Read(string name, IReadOnlyList<LLMRequest.StateData> stateIDs)
    {
        _ = int.TryParse(Find("maxCount", stateIDs), out int count);
        string id = Find("id", stateIDs) ?? "";
        string?[] found = [.. Enumerable.Range(0, Math.Max(0, count)).Select(i => ScenarioManager.Instance?.CurrentSession?.GetState($"{id}_keyword_{i}"))
            .Where(static word => !string.IsNullOrEmpty(word))];
        return found.Length > 0 ? string.Join(',', found) : Parameters.GetValueOrDefault(name) as string; // Or those of last time.
    }
}

/// <summary>Asks how the learner did in a chat that a step has kept. The state can choose another action.</summary>
public record LLMActionRoleplayChatAnalysisInput : LLMParametersAction
{
    private const string TRANSCRIPT_ID = "transcriptID";
    private const string Transcript = "transcript";

    private static readonly JsonSerializerSettings _names = new() { ContractResolver = new CamelCasePropertyNamesContractResolver() };

    protected override string[] Names => [Transcript];

    public override void SetActionData(IReadOnlyList<LLMRequest.StateData> stateIDs)
    {
        ChosenActionId = base.Read("actionId", stateIDs);
        base.SetActionData(stateIDs);
    }

    public override bool IsParametersSet() => !string.IsNullOrWhiteSpace(ActionId) && base.IsParametersSet();

    protected override string? Read(string name, IReadOnlyList<LLMRequest.StateData> stateIDs) =>
        name != Transcript ? CustomisationsStorage.Current.GetCurrentCustomisationValue<string>(name)
        : ResultStorage.Current.GetResultById(base.Read(TRANSCRIPT_ID, stateIDs) ?? "") is ChatResult talk
            ? JsonConvert.SerializeObject(talk.Chat, _names)
            : Parameters.GetValueOrDefault(name) as string;
}

public sealed record LLMActionRoleplayChatAnalysisInputActiveListeningHealthcare : LLMActionRoleplayChatAnalysisInput
{
    protected override string[] Names => [.. base.Names, "avatar", "userRole", "medicalBackground"];
}

public sealed record LLMActionRoleplayChatAnalysisInputActiveListeningWork : LLMActionRoleplayChatAnalysisInput
{
    protected override string[] Names => [.. base.Names, "userRole", "avatar", "characterBackground", "conversationTopic"];
}
