/*
 * Carries a free talk to the backend and back: Open starts it and gets its id, Answer sends what
 * the learner said, and AskForTips asks for help under the same id. All three go through Send,
 * which fills in the response object and handles failure; on success the caller passes on the
 * content, then sets the status and broadcasts the event. Results are shared through the unit's
 * conversation, RoleplayState and the session's state, so callers read them there and not from a
 * return value.
 */
using Mirevo.Analysis.Reports;
using Mirevo.Avatars;
using Mirevo.Backend.Client;
using Mirevo.Backend.Endpoints;
using Mirevo.Engine;
using Mirevo.LanguageModel;
using Mirevo.LanguageModel.Coaching;
using Mirevo.Sessions;
using Mirevo.Sessions.Customisations;
using Newtonsoft.Json;

namespace Mirevo.Roleplay;

/// <summary>
/// Talks with the backend about a free talk. What comes of it stands in the unit's <see cref="LLMConversation"/>, what was said
/// in <see cref="RoleplayState"/>.
/// </summary>
public static class LLMConversationManager
{
    private const string InitialMessageKey = "chatInitialMessage";
    private const string Terminate = "terminate";
    private const string Quotable = "quotable";

    /// <summary>None without a unit.</summary>
    public static LLMConversation? Conversation => ScenarioManager.Instance?.CurrentScenario?.LlmRequestsData.Conversation;

    /// <param name="userFirstMessage">What the learner says first, if they begin.</param>
    /// <param name="overrides">Keys of the session's state that go along.</param>
    /// <param name="nodeId">The step.</param>
    public static async Task Open(TalkKind kind, string? userFirstMessage, IEnumerable<string> overrides, string nodeId, CancellationToken token)
    {
        // A unit must be loaded, as in the other two requests; without one there is no
        // conversation to write to.
        var conversation = Conversation!;
        (conversation.ID, conversation.InitResponse, conversation.ChatResponse) = ("", new(), new());
        // Id and both responses start afresh, so nothing of an earlier talk can be taken for an
        // answer to this one.
        var response = conversation.InitResponse;
        string? customisation = ContentTracker.Current.SelectedCustomisationID;
        // An audience asks about what was said, whatever the customisation.
        if (!LLMRequestsData.CanUseLLM || (string.IsNullOrEmpty(customisation) && kind.Mode != LLMConversationMode.QnA))
        {
            response.Status = LLMResponseStatus.Failed;
            return;
        }
        // If the learner does not begin, the customisation's own initial message goes along
        // instead.
        var body = new LLMConversationInitRequest(
            customisation ?? "",
            RoleplayLanguages.GetLocaleDisplayName(RoleplayLanguages.Current),
            string.IsNullOrEmpty(userFirstMessage)
                ? CustomisationsStorage.Current.GetCurrentCustomisationValue<string>(InitialMessageKey)
                : userFirstMessage,
            AvatarManager.GetUserAvatarInfo(),
            ReadOverrides(overrides),
            MakeMeta(kind));
        // The mode travels as a header in lower case, so QnA becomes "qna".
        KeyValuePair<string, string> mode = new("chattype", $"{kind.Mode}".ToLowerInvariant());
        // Only null means failure, which Send has already recorded and broadcast. An empty id
        // passes.
        if (await Send(HttpMethod.Post, LLMConversationInitRequest.Url(), body, response, token, mode) is not { } id)
            return;
        conversation.ID = id;
        // The questions are stored before the status turns to Success, so whoever waits for that
        // finds them.
        if (kind.Mode == LLMConversationMode.QnA)
            RoleplayState.Current.Questions = ReadQuestions(response.Reply);
        response.Status = LLMResponseStatus.Success;
        RoleplayConversationTracker.Current.RecordConversationStart(id, kind.Mode, nodeId);
        EventsManager.Broadcast(new LLMPostResponseReceiveEvent(RequestSuccessful: true));
    }

    /// <summary>Sends what the learner has said.</summary>
    public static async Task Answer(CancellationToken token)
    {
        var conversation = Conversation!;
        // A new object for each request, so an earlier Success or Failed does not stand for this
        // one.
        var response = conversation.ChatResponse = new();
        if (!LLMRequestsData.CanUseLLM)
        {
            response.Status = LLMResponseStatus.Failed;
            return;
        }
        var (meta, state) = (new Dictionary<string, string>(), RoleplayState.Current);
        // The clear wording goes along only if there is one that differs in kind from the message
        // sent; otherwise the meta stays empty.
        if (state.QuotableMessage is { } clear)
            meta[Quotable] = clear;
        var body = new LLMConversationRequest("chat", state.UserMessage, meta);
        if (await Send(HttpMethod.Put, LLMConversationRequest.Url(conversation.ID), body, response, token) is null)
            return;
        // Applied before the status and the event, so that listeners already see the new session
        // state and whether the talk has ended.
        Apply(response.Reply);
        response.Status = LLMResponseStatus.Success;
        EventsManager.Broadcast(new LLMPostResponseReceiveEvent(RequestSuccessful: true));
    }

    /// <summary>Asks for help with what to say next, which then stands in <see cref="RoleplayState.Tips"/>.</summary>
    public static async Task AskForTips(TalkKind kind, CancellationToken token)
    {
        var conversation = Conversation!;
        var response = conversation.ChatResponse = new();
        if (!LLMRequestsData.CanUseLLM)
        {
            response.Status = LLMResponseStatus.Failed;
            return;
        }
        // The message is empty, since the learner has said nothing yet. Only a talk with an
        // audience needs its transcript and question described.
        var body = new LLMConversationRequest("tip", "", kind.Mode == LLMConversationMode.QnA ? DescribeQuestion(kind) : null);
        if (await Send(HttpMethod.Put, LLMConversationRequest.Url(conversation.ID), body, response, token) is null)
            return;
        Apply(response.Reply);
        var state = RoleplayState.Current;
        // The tips carry the number of the current exchange, by which later ones can be told
        // apart.
        state.Tips = HelpTips.Read(state.CurrentExchangeId, response.Reply.Data);
        response.Status = LLMResponseStatus.Success;
        EventsManager.Broadcast(new LLMPostResponseReceiveEvent(RequestSuccessful: true));
    }

    private static Dictionary<string, string> DescribeQuestion(TalkKind kind)
    {
        var meta = new Dictionary<string, string> { ["presentation_transcript"] = BuildQnATranscript(kind.SectionIndex, static part => part.Text) };
        var state = RoleplayState.Current;
        // Exchanges count from 1 here and questions from 0: exchange 2 takes the question at index
        // 1. At exchange 0, or past the last question, the entry is left out.
        if (state.Questions.ElementAtOrDefault(state.CurrentExchangeId - 1) is { Length: > 0 } question)
            meta["last_question"] = question;
        return meta;
    }

    /// <summary>What the other side has to know beforehand.</summary>
    private static Dictionary<string, object>? MakeMeta(TalkKind kind) => kind.Mode switch
    {
        LLMConversationMode.AICoach => DescribeCoach(kind.Category),
        LLMConversationMode.QnA => new()
        {
            ["transcript"] = BuildQnATranscript(kind.SectionIndex, static part => part.Text),
            [Quotable] = BuildQnATranscript(kind.SectionIndex, static part => part.ClearText ?? part.Text),
        },
        _ when RoleplayState.Current.QuotableMessage is { } clear => new() { [Quotable] = clear }, // The learner has opened the talk.
        _ => null,
    };

    private static Dictionary<string, object> DescribeCoach(AICoachCategory category)
    {
        string name = AICoachSettingsHelper.GetSelectedCoach()?.DisplayName ?? "";
        var meta = new Dictionary<string, object>();
        // Only self-reflection refers to a submission, and only if there is one with an id.
        if (category == AICoachCategory.SelfReflection && RoleplayConversationTracker.Current.GetSubmissionId() is { Length: > 0 } submission)
            meta["submissionId"] = submission;
        meta["avatar1"] = new { avatarName = name };
        meta["avatarName"] = name;
        meta["coachStyle"] = AICoachSettingsHelper.GetSelectedStyle()?.SystemPromptModifier ?? "";
        return meta;
    }

    /// <summary>None if there are none that could be read.</summary>
    private static List<string> ReadQuestions(LLMConversationReply reply)
    {
        try
        {
            // Without a message that has questions the content is empty, which is read as null and
            // gives an empty list. Null and blank entries are dropped: ["Why?", null, " "] leaves
            // one question.
            string? content = Array.Find(reply.Data, static message => message.HasQuestions)?.Content;
            return [.. (JsonConvert.DeserializeObject<string?[]>(content ?? "") ?? []).OfType<string>().Where(static text => !string.IsNullOrWhiteSpace(text))];
        }
        catch (JsonException error)
        {
            MVLogger.Log($"The audience has no questions: {error.Message}", LogClassification.Error);
            return [];
        }
    }

    /// <summary>What the learner said in one answer of their last report.</summary>
    private static string BuildQnATranscript(int sectionIndex, Func<Transcript.Part, string> read)
    {
        // The parts are joined with spaces, leaving out empty ones. The reader passed in decides
        // whether the plain or the clear text is taken. A missing report or an index out of range
        // gives an empty transcript.
        if (RoleplayConversationTracker.Current.GetReport()?.Sections?.ElementAtOrDefault(sectionIndex) is { } section)
            return string.Join(' ', (section.Transcript?.Parts ?? []).Select(read).Where(static text => !string.IsNullOrEmpty(text)));
        MVLogger.Log("LLMConversationInitRequest: No submitted report found, returning empty QnA transcript");
        return "";
    }

    private static Dictionary<string, string> ReadOverrides(IEnumerable<string> keys)
    {
        var session = ScenarioManager.Instance!.CurrentSession;
        // Repeated keys have to go first, because ToDictionary throws on duplicates. Keys without
        // a value are left out, so "a", "a", "b" with only "a" set yields one entry.
        return keys.Distinct()
            .Select(key => KeyValuePair.Create(key, session?.GetState(key) ?? ""))
            .Where(static pair => pair.Value.Length > 0)
            .ToDictionary();
    }

    /// <returns>The conversation's id; null after a failure.</returns>
    private static async Task<string?> Send(
        HttpMethod method, string path, object body, LLMConversationResponse response, CancellationToken token, params KeyValuePair<string, string>[] headers)
    {
        // Set before the request goes out, so that anyone watching the response sees that it is
        // under way.
        response.Status = LLMResponseStatus.Waiting;
        var client = World.Current.Services.Get<RestClient>();
        string address = NetworkConnections.URL(NetworkConnections.Service.Mirevo, path);
        var reply = await client.Send(method, address, [.. RequestHeaders.Key(), .. headers], RecordJson.Write(body), token);
        var (answer, problem) = reply.Read<Wire>();
        if (answer is not null)
        {
            // Absent parts become empty objects, so the callers can read the reply without
            // checking for null.
            response.Reply = answer.Reply ?? new();
            response.Error = answer.Error ?? new();
            // A single tip among the data is enough to leave the former messages in place.
            if (!Array.Exists(response.Reply.Data, static message => message.IsTip))
                RoleplayState.Current.Messages = response.Reply.Data; // Help is no part of the talk.
            // An answer without an id gives an empty text, since null is kept for failure.
            return answer.ChatId ?? "";
        }
        // Error and status are in place before the event, so its listeners can read why the
        // request failed.
        response.Error = LLMError.Read(reply.Text);
        response.Status = LLMResponseStatus.Failed;
        MVLogger.Log($"LLM LLMResponse failed. {problem}");
        EventsManager.Broadcast(new LLMPostResponseReceiveEvent(RequestSuccessful: false));
        return null;
    }

    private static void Apply(LLMConversationReply reply)
    {
        // Without the key the flag keeps its value. "True" ends the talk, and any other text that
        // is not empty sets the flag back to false.
        if (reply.GetMetaValue(Terminate) is { Length: > 0 } ends)
            RoleplayState.Current.LLMTerminatedChat = ends.Equals("true", StringComparison.OrdinalIgnoreCase);
        // Each entry, the one for ending included, becomes session state under its own key, where
        // later steps can read it. A null value is stored as the literal of an empty text.
        foreach (var (key, value) in reply.Meta)
            ScenarioManager.Instance!.CurrentSession?.SetState(key, TextUtils.AsLiteral(value ?? ""));
    }

    /// <summary>
    /// The shape of the backend's answer. Each part may be absent, which Send makes up for.
    /// </summary>
    private sealed record Wire(string? ChatId, LLMError? Error, LLMConversationReply? Reply);
}
