/*
 * Checks how requests to the language model are sent, how their answers are read, and what is kept
 * of them. Most tests add a request to the current scenario, let a RecordingBackend give a fixed
 * reply, and run the application until the task has completed. They then look at the status of the
 * response and at the session states that SaveResponse writes under the id of the request. Tests
 * about parsing skip the backend and pass JSON to the response themselves. The constructor starts
 * a unit first, because both the session and the scenario's list of requests depend on one.
 */
using Mirevo.Analysis.Local;
using Mirevo.App.Tests.Backend;
using Mirevo.Backend.Endpoints;
using Mirevo.LanguageModel;
using Mirevo.StepGraph;
using Mirevo.UI;

namespace Mirevo.App.Tests.Roleplay;

/// <summary>Units ask the language model something, and read the answer later.</summary>
public sealed class LanguageModelTests : IDisposable
{
    private readonly TalkApp _talk = new();
    private readonly Question _question = new() { ActionId = "summary" };

    public LanguageModelTests() => _talk.Play("PauseNode", "{}");

    private static Session Session => ScenarioManager.Instance!.CurrentSession!;

    public void Dispose() => _talk.Dispose();

    [Fact]
    public void AnAnswerCanBeReadRatedAndOutlivesItsUnitButNotTheLearner()
    {
        var request = Add(new LLMResponseSummary());
        // Ties the rating to the request by its id, which is how the feedback sent later finds the
        // inference id “42” of the answer.
        ScenarioManager.Instance!.CurrentScenario!.LlmRequestsData.Feedbacks.Add(new LLMFeedback("rating", "request", "summary"));
        var heard = new List<bool>();
        // Subscribed before anything is sent. The list is compared only after the rating, so it
        // also shows that sending a rating announces no second answer.
        EventsManager.Subscribe<LLMPostResponseReceiveEvent>(happening => heard.Add(happening.RequestSuccessful));
        using var backend = new RecordingBackend(_talk.App, """{"inferenceId":"42","data":{"summary":"Short <b>"}}""");
        Finish(LLMManager.Instance.SendActionRequest("request"));
        Assert.Equal(
            """{"actionId":"summary","userInfo":{"gender":"","age":"","race":""},"endUserId":"anonymous","parameters":{"text":""}}""",
            backend.Get("POST /llm/action").Body);
        Assert.Equal((LLMResponseStatus.Success, "42"), (request.Response.Status, request.Response.InferenceId));
        request.Response.SaveResponse("request");
        // The key is made of the id and the field, and the text is stored as a literal, so that
        // “<b>” from a model is shown and not taken for markup.
        Assert.Equal(TextUtils.AsLiteral("Short <b>"), Session.GetState("request_summary"));
        // A field that the reply does not contain leaves no state behind.
        Assert.Null(Session.GetState("request_validUserInput"));
        Finish(LLMManager.Instance.SendFeedbackRequest("rating", LLMFeedbackScore.ThumbsUp));
        // Four quotation marks delimit this raw string, so the text that is looked for begins at
        // userFeedback, without the quotation mark before it.
        Assert.Contains(""""userFeedback":"ThumbsUp","endUserId":"anonymous","inferenceId":"42"}"""", backend.Get("POST /llm/feedback").Body);
        Assert.Equal([true], heard);

        // Ending the session keeps the request within reach, and only the end of the learner's
        // stay removes it.
        ScenarioManager.Instance.UnloadCurrentSession();
        Assert.Same(request, LLMManager.Instance.GetLLMRequest("request"));
        Stay.OfLearner.End();
        Assert.Null(LLMManager.Instance.GetLLMRequest("request"));
    }

    [Fact]
    public void WhoSkipsTheTalkIsNotAskedAnyLongerWhatWasWrongInIt()
    {
        // Not awaited: the task waits for the learner's choice, and the test leaves the step
        // instead of choosing.
        LLMReportManager.Ask("words", submissionID: null);
        _talk.App.WaitFor("What is wrong with this answer?");
        StepSequencer.Instance!.CurrentStep!.OnExit("exit");
        _talk.App.Run(1);
        Assert.Null(_talk.App.Find("What is wrong with this answer?"));
        Assert.False(CommonUIManager.PopupShowing);
    }

    /// <summary>
    /// An empty object is a readable answer and counts as success, even with no fields in it. With
    /// language models switched off the same reply does not help, and the request fails.
    /// </summary>
    [Theory]
    [InlineData("nonsense", true, LLMResponseStatus.Failed)]
    [InlineData("{}", true, LLMResponseStatus.Success)]
    [InlineData("{}", false, LLMResponseStatus.Failed)]
    public void WhetherAnAnswerCameIsKnown(string reply, bool isAllowed, LLMResponseStatus expected)
    {
        Keys.AIEnabled.Set(isAllowed);
        var request = Add(new LLMResponseBreakdownCAR());
        using var backend = new RecordingBackend(_talk.App, reply);
        Finish(LLMManager.Instance.SendActionRequest("request"));
        Assert.Equal(expected, request.Response.Status);
        // The criterion finds the request through Parameters, which holds its id. It is completed
        // only if the answer was received.
        var criteria = new ScoreCriteria { ID = "car", Parameters = "request" };
        PerformanceAnalysisHelper.GetLLMBreakdownCAR(criteria, out string annotation);
        Assert.Equal(expected == LLMResponseStatus.Success ? "LLM BreakdownCAR received" : "API call failed", annotation);
        Assert.Equal(expected == LLMResponseStatus.Success, criteria.Completed);
    }

    /// <summary>
    /// Both codes come with status 422 and make the request fail. They differ in what is left
    /// behind: “nothingToJudge” is an expected outcome and writes no report, another code writes
    /// one.
    /// </summary>
    [Theory]
    [InlineData("nothingToJudge", 0)]
    [InlineData("verdict", 1)]
    public void ATalkThatIsTooShortToBeJudgedIsNoFailureToReport(string code, int reports)
    {
        // The failed request may log an error, which must not stop the run before the reports are
        // counted.
        _talk.App.World.StopsOnErrors = false;
        var request = Add(new LLMResponseSummary());
        // Three dollar signs make three braces the mark of an inserted value, so the single and
        // double braces of the JSON stay text.
        using var backend = new RecordingBackend(_talk.App, $$$"""{"error":{"code":"{{{code}}}"}}""") { Status = 422 };
        Finish(LLMManager.Instance.SendActionRequest("request"));
        Assert.Equal(LLMResponseStatus.Failed, request.Response.Status);
        string folder = Path.Combine(_talk.App.World.Services.Get<ApplicationFolders>().PersistentData, "reports");
        // The folder need not exist when nothing was reported, which counts as no files.
        Assert.Equal(reports, Directory.Exists(folder) ? Directory.GetFiles(folder).Length : 0);
    }

    /// <summary>
    /// Lists in an answer get states numbered from zero: of “bus” and “night”, keyword_1 is “night”
    /// and the count is 2. Fields that are missing from flags read as false, such as closedLoop in
    /// the second case.
    /// </summary>
    [Theory]
    [InlineData(
        nameof(LLMResponseCallout),
        """{"closedLoop":true,"delegations":{"Tala":[1,3],"Peter":[2],"Zachary":[1]}}""",
        "tala_compressions=false, zachary_compressions=false, peter_airway=true, tala_defibrillator=true, tala_delegationsCount=2, allTasksAssigned=true")]
    [InlineData(nameof(LLMResponseCallout), """{"delegations":{"Tala":[1,3],"Peter":[2]}}""", "closedLoop=false, allTasksAssigned=false, zachary_airway=")]
    [InlineData(
        nameof(LLMResponseCheckback), """{"notChecked":[3,1]}""", "notChecked=3,1; medication_notChecked=true, monitor_notChecked=false, followup_needsCorrection=false")]
    [InlineData(nameof(LLMResponseKeywordsArray), """{"keywords":["bus","night"]}""", "keyword_1=night, keywordsCount=2")]
    [InlineData(nameof(LLMResponseCUS), """{"cusScore":3}""", "cusScore=3, offtopic=false")]
    [InlineData(nameof(LLMResponseInterviewQuestionEvaluationCAR), """{"hints":{"action":"Who?"},"guidance":{"bad":["x","y"]}}""", "hints_action=Who?, guidance_bad_1=y")]
    public void EachKindOfAnswerHasKeysOfItsOwn(string kind, string data, string expected)
    {
        var response = (LLMResponseData)Activator.CreateInstance(typeof(LLMResponseData).Assembly.GetType($"Mirevo.LanguageModel.{kind}")!)!;
        Assert.True(response.ReceiveResponse($$"""{"data":{{data}}}"""));
        response.SaveResponse("id");
        // Pairs are split at a comma with a space or at a semicolon with a space, so the value
        // “3,1” stays whole. A pair that ends with its equals sign expects an empty text.
        foreach (string[] pair in expected.Split(expected.Contains(';') ? "; " : ", ").SelectMany(static part => part.Contains(", ") ? part.Split(", ") : [part]).Select(static pair => pair.Split('=')))
            Assert.Equal(pair[1], Session.GetState($"id_{pair[0]}") ?? "");
    }

    /// <summary>Every kind of answer with every odd value in every place: it counts, is missing, or has failed, and nothing throws.</summary>
    [Fact]
    public void NoOddAnswerEndsAUnit()
    {
        string[] names =
        [
            "analysis", "category", "answer", "choice", "offtopic", "cusScore", "keywords", "result", "breakdown", "hints", "guidance", "delegations",
            "closedLoop", "notChecked", "needsCorrection", "purpose_statements", "answer_score", "feedback_for_candidate", "good_example", "sbarScore", "empathyScore",
        ];
        string[] odd = ["null", "\"67 %\"", "\"many\"", "{\"a\":1}", "[{\"a\":[null]}]", "[null]", "true", "1e99", "[]", "\"\""];
        // Found by reflection, so a new kind of answer is tested without being added here. It
        // needs a constructor without parameters.
        var kinds = typeof(LLMResponseData).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(LLMResponseData)) && !type.IsAbstract);
        _talk.App.World.StopsOnErrors = false;
        foreach (var kind in kinds)
        {
            foreach (string value in odd)
            {
                var response = (LLMResponseData)Activator.CreateInstance(kind)!;
                // Puts the same odd value under all the names at once, for example null
                // everywhere, whether or not the kind knows the name.
                string data = string.Join(',', names.Select(name => $"\"{name}\":{value}"));
                bool isRead = response.ReceiveResponse($$"""{"data": { {{data}} } }""");
                // What the method returns and the status must agree, whichever of the two a caller
                // looks at.
                Assert.Equal(isRead ? LLMResponseStatus.Success : LLMResponseStatus.Failed, response.Status);
                response.SaveResponse("id");
                // The values are read only to see that the getters do not throw on what was
                // received, even after a failed reading.
                if (response is LLMResponseUserEvaluation evaluation)
                    _ = (evaluation.Feedback, evaluation.Score, evaluation.GoodExample);
                if (response is LLMResponseChatAnalysis analysis)
                    _ = (analysis.EvaluateResultString("empathy"), analysis.EvaluateResultValue("empathy"));
            }
        }
    }

    /// <summary>
    /// A percent sign and a decimal comma are understood, and a number may stand for a text. An
    /// object in either place fails the whole answer, and then the score stays 0 even where 67
    /// could be read.
    /// </summary>
    [Theory]
    [InlineData("""{"answer_score":"67 %","good_example":null}""", LLMResponseStatus.Success, 67)]
    [InlineData("""{"answer_score":"67,5","good_example":5}""", LLMResponseStatus.Success, 67.5f)]
    [InlineData("""{"answer_score":{"of":10},"good_example":"x"}""", LLMResponseStatus.Failed, 0)]
    [InlineData("""{"answer_score":67,"good_example":{"text":"x"}}""", LLMResponseStatus.Failed, 0)]
    public void WhatCanBeUnderstoodOfAnAnswerCounts(string data, LLMResponseStatus status, float score)
    {
        var response = new LLMResponseUserEvaluation();
        response.ReceiveResponse($$"""{"data":{{data}}}""");
        Assert.Equal((status, score), (response.Status, response.Score));
    }

    [Fact]
    public void WhatIsWrongWithAnAnswerIsReportedByName()
    {
        string[] labels = LLMReportManager.GetReportTypeLabels();
        // Labels are turned into names in the order given, and one that is unknown is dropped. The
        // eighth label stands for “Other”, the second for “Harassment”, so a new order of labels
        // breaks this.
        Assert.Equal(["Other", "Harassment"], LLMReportManager.ResolveReportTypes([labels[7], "unknown", labels[1]]));
        Assert.True(Finish(LLMReportManager.SubmitReport(["Other"], "words", null)));
    }

    /// <summary>
    /// The id is the same for all requests of this class, so a test adds one at most.
    /// </summary>
    private LLMRequest Add(LLMResponseData response)
    {
        var request = new LLMRequest { RequestID = "request", Action = _question, Response = response };
        ScenarioManager.Instance!.CurrentScenario!.LlmRequestsData.Requests.Add(request);
        return request;
    }

    /// <summary>
    /// Runs the application while it waits, since blocking on the task would keep the frames from
    /// advancing. A task that failed counts as completed too.
    /// </summary>
    private void Finish(Task task) => _talk.App.RunUntil(() => task.IsCompleted);

    private T Finish<T>(Task<T> task)
    {
        // The cast picks the overload for a plain task; without it the method would call itself
        // without end.
        Finish((Task)task);
        // Does not block, as the task has completed, and throws the task's own exception if it
        // failed.
        return task.GetAwaiter().GetResult();
    }

    private sealed record Question : LLMActionData
    {
        public Dictionary<string, string> Parameters { get; } = new() { ["text"] = "" };

        /// <summary>
        /// Says that the parameters are set although the text is empty, so that the request is
        /// sent.
        /// </summary>
        public override bool IsParametersSet() => true;
    }
}
