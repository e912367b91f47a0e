/*
 * Decides, for each kind of answer, which parts of the reply reach the session's state and under
 * which keys. ReceiveResponse fills Data and then calls ReadAll, which by default runs through
 * GetStates once, so a part that cannot be read fails the whole answer there. SaveResponse runs
 * through GetStates again, now with the request's id, and writes the pairs. Flat answers just list
 * Kept and leave the reading to the base; lists and nested objects override GetStates. Some kinds
 * also offer their values directly, and these are read from Data at each call.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Mirevo.LanguageModel;

// The answers that units ask for. The backend decides by the prompt which one comes.

public sealed record LLMResponseAnalysis : LLMResponseData
{
    protected override (string, string?)[] Kept => [("analysis", null)];
}

public sealed record LLMResponseAnalysisAndCategory : LLMResponseData
{
    /// <summary>
    /// Other parts of the reply stay in Data but are not written to the state.
    /// </summary>
    protected override (string, string?)[] Kept => [("category", null)];
}

public sealed record LLMResponseAnswerAndAnalysis : LLMResponseData
{
    protected override (string, string?)[] Kept => [("answer", null)];
}

public sealed record LLMResponseChoice : LLMResponseData
{
    protected override (string, string?)[] Kept => [("choice", null)];
}

public sealed record LLMResponseCUS : LLMResponseData
{
    /// <summary>
    /// The second value also picks the reader. For request "q1", a cusScore of "66,5 %" is read as
    /// 66.5 and rounded to the even neighbour, so q1_cusScore becomes "66"; an offtopic of "yes"
    /// becomes "true".
    /// </summary>
    protected override (string, string?)[] Kept => [("offtopic", "false"), ("cusScore", "0"), ("cusAnalysis", null), ("hiddenPath", "false")];
}

public abstract record LLMResponseTwoResults : LLMResponseData
{
    protected override (string, string?)[] Kept =>
        [("primary_result_reasoning", null), ("primary_result", null), ("secondary_result_reasoning", null), ("secondary_result", null)];
}

public sealed record LLMResponseCUS_C : LLMResponseTwoResults;

public sealed record LLMResponseCUS_S : LLMResponseTwoResults;

public sealed record LLMResponseCUS_U : LLMResponseTwoResults;

public sealed record LLMResponseInterviewQuestion : LLMResponseData
{
    /// <summary>
    /// With null as its missing value validUserInput is read as text: a JSON true becomes "true",
    /// but "yes" stays "yes".
    /// </summary>
    protected override (string, string?)[] Kept => [("validUserInput", null), ("interviewQuestion", null), ("jobRole", null), ("categoryChoice", null)];
}

public sealed record LLMResponseKeywordsReasoning : LLMResponseData
{
    /// <summary>
    /// A list is joined into one text, so ["a","b"] is kept as "a,b"; LLMResponseKeywordsArray
    /// gives each word its own key.
    /// </summary>
    protected override (string, string?)[] Kept => [("keywords", "")];
}

public sealed record LLMResponseResult : LLMResponseData
{
    protected override (string, string?)[] Kept => [("result", null)];
}

public sealed record LLMResponseResultAndReasoning : LLMResponseData
{
    protected override (string, string?)[] Kept => [("result", null), ("reasoning", null)];
}

public sealed record LLMResponseSBAR : LLMResponseData
{
    protected override (string, string?)[] Kept => [("offtopic", "false"), ("sbarAnalysis", null), ("sbarScore", "0")];
}

public sealed record LLMResponseSummary : LLMResponseData
{
    protected override (string, string?)[] Kept => [("summary", null), ("validUserInput", null)];
}

public sealed record LLMResponseValuesScore : LLMResponseData
{
    protected override (string, string?)[] Kept =>
    [
        ("patientFocusedScore", "0"), ("professionalScore", "0"), ("compassionateScore", "0"), ("proactiveScore", "0"), ("outcome", null), ("reasoning", null),
    ];
}

/// <summary>What somebody thinks of an answer, and a better one.</summary>
public sealed record LLMResponseUserEvaluation : LLMResponseData
{
    public string Feedback => TextOf(Data["feedback_for_candidate"]) ?? "";

    /// <summary>
    /// Not rounded: "7,5" gives 7.5. A text such as "7/10" is no number and throws.
    /// </summary>
    public float Score => NumberOf(Data["answer_score"]) ?? 0;

    public string GoodExample => TextOf(Data["good_example"]) ?? "";

    /// <summary>
    /// This kind lists nothing in Kept, so the inherited check would read nothing. Calling the
    /// getters here makes an unreadable part fail on arrival, not when a step asks for it.
    /// </summary>
    protected override void ReadAll() => _ = (Feedback, Score, GoodExample);
}

/// <summary>Several texts, each with a key of its own, from 0.</summary>
public sealed record LLMResponseKeywordsArray : LLMResponseData
{
    protected override IEnumerable<(string Key, string? Value)> GetStates(string id)
    {
        // Nulls are dropped before numbering, so ["a", null, "b"] gives keyword_0, keyword_1 and a
        // count of 2. A single word without a list counts as one.
        var keywords = ListOf(Data["keywords"]);
        return keywords.Select((word, i) => ($"{id}_keyword_{i}", TextOf(word))).Append(($"{id}_keywordsCount", $"{keywords.Count}"));
    }
}

/// <inheritdoc cref="LLMResponseKeywordsArray"/>
public sealed record LLMResponsePurposeStatements : LLMResponseData
{
    protected override IEnumerable<(string Key, string? Value)> GetStates(string id) =>
        ListOf(Data["purpose_statements"]).Select((text, i) => ($"{id}_statement_{i}", TextOf(text)));
}

/// <summary>An answer taken apart. The parts have the same keys for every request.</summary>
public abstract record LLMResponseBreakdown : LLMResponseData
{
    public bool Result => FlagOf(Data["result"]) ?? false;

    /// <summary>Such as "CAR".</summary>
    protected abstract string Scheme { get; }

    /// <summary>
    /// Each name is both the member looked up in "breakdown" and the end of the state key.
    /// </summary>
    protected abstract string[] Parts { get; }

    /// <summary>
    /// For request "q1", CAR writes q1_result, the yes or no, and then CAR_context, CAR_action and
    /// CAR_result, which are texts. A missing breakdown still yields these keys, with null.
    /// </summary>
    protected override IEnumerable<(string Key, string? Value)> GetStates(string id) =>
        Parts.Select(part => ($"{Scheme}_{part}", TextOf(PartOf("breakdown", part)))).Prepend(($"{id}_result", TextOf(Result)));
}

public sealed record LLMResponseBreakdownCAR : LLMResponseBreakdown
{
    protected override string Scheme => "CAR";

    protected override string[] Parts => ["context", "action", "result"];
}

public sealed record LLMResponseBreakdownSTAR : LLMResponseBreakdown
{
    protected override string Scheme => "STAR";

    protected override string[] Parts => ["situation", "task", "action", "result"];
}

/// <summary>Hints for each part of an answer, and what was good and bad about it.</summary>
public abstract record LLMResponseGuidance : LLMResponseData
{
    protected abstract string[] Hints { get; }

    /// <summary>As JSON, for another request; "null" if there are none.</summary>
    public string WriteHints() => Write("hints", Hints);

    /// <inheritdoc cref="WriteHints"/>
    public string WriteGuidance() => Write("guidance", ["good", "bad"]);

    /// <summary>
    /// Each hint has its key even when missing, with null, while guidance has as many keys as there
    /// are texts: two good ones give guidance_good_0 and guidance_good_1.
    /// </summary>
    protected override IEnumerable<(string Key, string? Value)> GetStates(string id) =>
    [
        .. Hints.Select(hint => ($"{id}_hints_{hint}", TextOf(PartOf("hints", hint)))),
        .. new[] { "good", "bad" }.SelectMany(kind =>
            ListOf(PartOf("guidance", kind)).Select((text, i) => ($"{id}_guidance_{kind}_{i}", TextOf(text)))),
    ];

    /// <summary>
    /// Copies just the named members, in the order given, and a missing one is written as null:
    /// {"good":["a"],"extra":1} becomes {"good":["a"],"bad":null}. Data keeps its own tokens,
    /// because Json.NET clones a token that already has a parent.
    /// </summary>
    private string Write(string part, string[] names) => Data[part] is JObject values
        ? new JObject(names.Select(name => new JProperty(name, values[name]))).ToString(Formatting.None)
        : "null";
}

public sealed record LLMResponseInterviewQuestionEvaluationCAR : LLMResponseGuidance
{
    protected override string[] Hints => ["other", "context", "action", "result"];
}

public sealed record LLMResponseInterviewQuestionEvaluationSTAR : LLMResponseGuidance
{
    protected override string[] Hints => ["other", "situation", "task", "action", "result"];
}
