/*
 * Checks what becomes of a model's words: replies that are spoken, feedback that quotes the
 * learner, and the cards that show it. A reply is read into a response and saved to session
 * states, from which the step that speaks takes its text. Feedback is either asked for through
 * LLMManager or handed to the response directly, followed by the broadcast that makes panels look
 * again. The constructor starts a unit, whose session and list of requests the helpers use.
 */
using Mirevo.Analysis.Local;
using Mirevo.Analysis.Panels;
using Mirevo.App.Tests.Backend;
using Mirevo.App.Tests.StepGraph;
using Mirevo.Engine.Hosting;
using Mirevo.LanguageModel;
using Mirevo.LanguageModel.Steps;
using Mirevo.Sessions.Scripts;
using Mirevo.StepGraph;
using Mirevo.Voice.Synthesis;
using Newtonsoft.Json.Linq;

namespace Mirevo.App.Tests.Roleplay;

/// <summary>Exercises with a language model: what it says, and what it thinks of the learner.</summary>
public sealed class ModelChatTests : IDisposable
{
    private const string Story =
        "Last summer a guest shouted at me at six in the morning. I asked him when he wanted to get up. In the end he came back twice.";

    private readonly TalkApp _talk = new();

    public ModelChatTests() => _talk.Play("PauseNode", "{}");

    private static Session Session => ScenarioManager.Instance!.CurrentSession!;

    private static LLMRequestsData Requests => ScenarioManager.Instance!.CurrentScenario!.LlmRequestsData;

    public void Dispose() => _talk.Dispose();

    /// <summary>
    /// A reply may be plain text or JSON. An unknown tone falls back to “chat” and a missing
    /// intensity to “1”. Without a message, or with a stray brace in it, a request to repeat is
    /// spoken, while a valid tone such as “sad” is still kept.
    /// </summary>
    [Theory]
    [InlineData("Good evening.", "Good evening.", "chat", "1")]
    [InlineData("""{"message":"Good evening.","emotional_tone":"CHEERFUL","emotional_intensity":2}""", "Good evening.", "cheerful", "2")]
    [InlineData("""{"message":"Good evening.","emotional_tone":"silly"}""", "Good evening.", "chat", "1")]
    [InlineData("""{"emotional_tone":"sad"}""", "Sorry, say that again?", "sad", "1")]
    [InlineData("Good evening }", "Sorry, say that again?", "chat", "1")]
    public void WhateverAModelAnswersCanBeSpoken(string reply, string words, string tone, string intensity)
    {
        var answer = new LLMResponseChatRoleplayReply();
        // The reply is put in as a string, so JSON from a model arrives escaped within the JSON of
        // the service and has to be parsed a second time.
        Assert.True(answer.ReceiveResponse(new JObject { ["chatId"] = "7", ["reply"] = reply }.ToString()));
        answer.SaveResponse();
        Assert.Equal(
            (words, "7", tone, intensity),
            (Session.GetState("chat_reply"), Session.GetState("chatId"), Session.GetState(StateVars.ROLEPLAY_VOICE_EMOTION_STATE),
                Session.GetState(StateVars.ROLEPLAY_VOICE_EMOTION_INTENSITY_STATE)));
    }

    /// <summary>The speech service fails for the first one, which can only be read.</summary>
    [Fact]
    public void EachReplyTakesThePlaceOfTheLineThatTheAuthorWrote()
    {
        // Written in two languages, to show that the reply replaces both: the French version must
        // carry the model's words too, not “Je vois.”
        var line = new SpeechPart { Id = "reply", Character = "Mei", Texts = new() { ["en"] = "I see.", ["fr"] = "Je vois." } };
        var script = new Script { Sections = [new ScriptSection { ID = "reply", Parts = [line] }] };
        foreach (var (said, port) in new[] { ("Good evening.", "falseExit"), ("I drew it on a napkin.", "trueExit") })
        {
            // Set before the graph plays, because the step takes its text from this state.
            Session.SetState("chat_reply", said);
            var graph = new MVNodeGraph("Reply");
            var speak = graph.Add("speak", new GenerateAudioNode
            {
                State = "chat_reply",
                Script = script,
                SectionID = "reply",
                PartID = "reply",
                AzureSpeechSetup = new AzureTTSVoice("en-US-DavisNeural", "en-US"),
            });
            graph.Connect(graph.Add("start", new StartNode()), "exit", speak);
            // Every way out leads to a waiting step that is named after it, so the name of the
            // current step tells which way was taken.
            foreach (string way in speak.Outputs)
                graph.Connect(speak, way, graph.Add(way, new WaitingStep()));
            StepSequencer.Instance!.PopToTopOfStackAndPlay(graph);
            _talk.App.RunUntil(static () => TalkApp.Step != "speak");
            var shown = Script.GetLocalisedVersion("fr", script)!.Sections[0].Parts.Single();
            Assert.Equal((port, said, said), (TalkApp.Step, shown.Transcript, shown.Captions.Single().Part));
            // Sound exists only on the way “trueExit”. The text and its caption are replaced on
            // both ways, so that a reply without sound can still be read.
            Assert.Equal(port == "trueExit", shown.ScriptAudio.Exists(static audio => audio.Sound is not null));
        }
    }

    [Fact]
    public void OneOfFourAnswersIsEnough()
    {
        Session.SetState("third", "In the yard");
        // Links the parameter answer_3 to the state “third”. The other three have no source, and
        // the request is still sent, with empty texts for them.
        Add("answers", new LLMActionFourAnswers { ActionId = "four" }, new LLMResponseSummary(), new LLMRequest.StateData("answer_3", "third"));
        using var backend = new RecordingBackend(_talk.App, "{}");
        Finish(LLMManager.Instance.SendActionRequest("answers"));
        Assert.EndsWith(
            "\"parameters\":{\"answer_1\":\"\",\"answer_2\":\"\",\"answer_3\":\"In the yard\",\"answer_4\":\"\"}}", backend.Get("POST /llm/action").Body);
    }

    /// <summary>
    /// A long answer is quoted, a short one is told so, and a single word or an unknown question
    /// gives no feedback. The last answer has no punctuation, so the part to quote cannot be found
    /// by sentence ends.
    /// </summary>
    [Theory]
    [InlineData("angry", Story, "“I asked him when he wanted to get up”")]
    [InlineData("angry", "Yes, that happens to me quite often.", "That was short.")]
    [InlineData("angry", "Never.", null)]
    [InlineData("unknown", Story, null)]
    [InlineData("colleagues", "They say that I ask too much and last winter I asked about the heating every day until it was warm and nobody had to sleep in a coat", "what that has to do with the buses")] // As it is heard.
    public void FeedbackQuotesTheAnswerOrFails(string question, string answer, string? expected)
    {
        // The text counts only if the request succeeded; otherwise nothing was told.
        string? told = Ask(question, answer) is { Status: LLMResponseStatus.Success } feedback ? feedback.Feedback : null;
        if (expected is null)
            Assert.Null(told);
        else
            Assert.Contains(expected, told);
    }

    /// <summary>Each waits for its own answer, whatever becomes of the other.</summary>
    [Fact]
    public void PanelsFollowTheirOwnRequests()
    {
        var (first, second) = (new LLMResponseUserEvaluation(), new LLMResponseUserEvaluation());
        var (early, late) = (Show("first", first), Show("second", second));
        Assert.False(early.Ready || late.Ready);
        Assert.True(first.ReceiveResponse("""{"data":{"feedback_for_candidate":"Early","answer_score":50}}"""));
        // The broadcast is only a signal to look again. It reports a failure here, yet the first
        // panel becomes ready, because its own response has been received, and the second does
        // not.
        EventsManager.Broadcast(new LLMPostResponseReceiveEvent(RequestSuccessful: false));
        Assert.Equal((true, false, "Early"), (early.Ready, late.Ready, early.Summary));
        Assert.True(second.ReceiveResponse("""{"data":{"feedback_for_candidate":"Late"}}"""));
        EventsManager.Broadcast(new LLMPostResponseReceiveEvent(RequestSuccessful: true));
        Assert.Equal((true, "Late"), (late.Ready, late.Summary));
    }

    /// <summary>
    /// The 300 letters leave no space to cut at. With words before them the card still begins with
    /// these, and without them it shows the beginning of the long word and not just the ellipsis.
    /// </summary>
    [Theory]
    [InlineData("One word and ", "One word and")]
    [InlineData("", "aaaaa")]
    public void ALongAnswerIsCutOnItsCardAlsoWithinAWord(string before, string beginning)
    {
        var feedback = new LLMResponseUserEvaluation();
        var card = Show("card", feedback);
        feedback.ReceiveResponse($$"""{"data": {"feedback_for_candidate": "{{before}}{{new string('a', 300)}}"} }""");
        EventsManager.Broadcast(new LLMPostResponseReceiveEvent(RequestSuccessful: true));
        Assert.StartsWith(beginning, card.Summary);
        Assert.EndsWith("…", card.Summary);
    }

    /// <summary>
    /// The text has a sentence end within the quotation, after “Six years.” for instance. Cutting
    /// there would leave the quotation open, so the card has to go back to the end of the first
    /// sentence, 151 characters in. This holds for the quotation marks of three languages.
    /// </summary>
    [Theory]
    [InlineData("say: “Six years. That’s long.”")]
    [InlineData("sage: „Sechs Jahre. Das ist lang.“")]
    [InlineData("dites : « Six ans. C’est long. »")]
    public void ACardEndsWithNoHalfQuotation(string end)
    {
        var feedback = new LLMResponseUserEvaluation();
        var card = Show("card", feedback);
        string whole = $"{new string('a', 150)}.";
        feedback.ReceiveResponse($$"""{"data": {"feedback_for_candidate": "{{whole}} Before it, {{end}} {{new string('b', 50)}}"} }""");
        EventsManager.Broadcast(new LLMPostResponseReceiveEvent(RequestSuccessful: true));
        Assert.Equal(whole, card.Summary);
    }

    private static void Add(string id, LLMActionData action, LLMResponseData response, params LLMRequest.StateData[] sources) =>
        Requests.Requests.Add(new LLMRequest { RequestID = id, Action = action, Response = response, StateIDs = [.. sources] });

    /// <summary>
    /// Asks for feedback from the backend of the talk, not from a recorded reply. The question and
    /// the answer are passed as session states, so both are set before the request is sent.
    /// </summary>
    private LLMResponseUserEvaluation Ask(string question, string answer)
    {
        string questions = File.ReadAllText(ContentFolder.PathOf("units/one-question/questions.json"));
        // Puts the questions into the unit's folder and builds the bank from the same text, so
        // that a question is the same wherever it is looked up.
        File.WriteAllText(Path.Combine(_talk.Content, "units", "talk", "questions.json"), questions);
        Session.SetState("question", question);
        Session.SetState("answer", answer);
        var feedback = new LLMResponseUserEvaluation();
        var bank = new KVTQuestionsBank { Questions = JObject.Parse(questions)["questions"]!.ToObject<List<KVTQuestion>>()! };
        Add("feedback", new LLMActionFeedback_KVTStandardQuestions { KVTQuestionsBank = bank, QuestionStateID = "{{question}}" }, feedback,
            new LLMRequest.StateData("candidate_answer", "answer"), new LLMRequest.StateData("CAR", "interviewFeedback"),
            new LLMRequest.StateData("Generic", "interviewFeedback"));
        Finish(LLMManager.Instance.SendActionRequest("feedback"));
        return feedback;
    }

    /// <summary>
    /// Makes a panel for a response that has not come yet. The id joins the parts: the request, the
    /// panel and the parameters of the criterion carry the same one.
    /// </summary>
    private IAnalysisPanel Show(string id, LLMResponseData response)
    {
        Add(id, new Asked(), response);
        // The fixed reply is needed for this one request only, and the recording ends with it.
        using (new RecordingBackend(_talk.App, "{}"))
            Finish(LLMManager.Instance.SendActionRequest(id));
        // The request was already answered with an empty object. Init takes the response back to
        // waiting, so that the panel becomes ready only when the test hands in an answer.
        response.Init();
        var entry = new AnalysisPanel { ID = id, Type = AnalysisPanelType.LLMFeedback };
        var config = new AnalysisUIConfig
        {
            ID = "test",
            ScoreCriterias = [new ScoreCriteria { ID = id, Type = ScoreCriteriaType.LLMFeedback, Parameters = id, GradeTypesInOrder = [ScoreCriteria.GradeType.Good] }],
        };
        return AnalysisPanels.Make(new SceneObject(id).Add<Canvas>(), entry, new AnalysisData { Identifiable = config }, config)!;
    }

    private void Finish(Task task) => _talk.App.RunUntil(() => task.IsCompleted);

    /// <summary>
    /// An action without parameters that can be sent as it is, for tests in which only the response
    /// matters.
    /// </summary>
    private sealed record Asked : LLMActionData
    {
        public override bool IsParametersSet() => true;
    }
}
