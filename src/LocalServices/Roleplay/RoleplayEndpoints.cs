using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Mirevo.LocalServices.Roleplay.Answers;
using Mirevo.LocalServices.Roleplay.Chats;

namespace Mirevo.LocalServices.Roleplay;

/// <param name="Lang">The name of the language, such as "English (British)".</param>
/// <param name="Message">What the learner says first, if they begin.</param>
/// <param name="Meta">What a coach or an audience has to know.</param>
internal sealed record NewConversation(string Customisation, string Lang, string? Message = null, JsonObject? Meta = null);

/// <param name="RequestType">"chat", or "tip" for help.</param>
/// <param name="Meta">What the application knows of the moment in which help is wanted, and what of the message is "quotable".</param>
internal sealed record LearnerTurn(string RequestType, string Message, JsonObject? Meta = null);

/// <param name="ActionId">The name of the prompt.</param>
internal sealed record ModelAction(string ActionId, JsonObject Parameters);

/// <param name="PromptName">Names who answers.</param>
/// <param name="Customisation">Who they are, for a language model.</param>
/// <param name="Quotable">What of the message was typed, or heard well; null for all of it.</param>
internal sealed record NewChat(string PromptName, string Message, string Lang, string Customisation, string? Quotable = null);

/// <inheritdoc cref="NewChat"/>
internal sealed record ChatTurn(string Message, string? Quotable = null);

internal sealed record ModelRating(string FeedbackForPart, string UserFeedback, string EndUserId, string InferenceId);

internal sealed record ModelReport(
    string[] ReportTypes, string? FlowChatId = null, string? CustomisationId = null, string? SubmissionId = null, string? Context = null);

/// <summary>Free talks with people, and reports of answers that should not have been given.</summary>
internal static class RoleplayEndpoints
{
    /// <param name="settingsFile">Where learners write which language model they have.</param>
    public static void MapRoleplay(this IEndpointRouteBuilder routes, Conversations conversations, ModelAnswers answers, ChatTalks chats, string settingsFile, Action<string> log)
    {
        routes.MapPost("/llm/conversation", (NewConversation body, HttpRequest request, CancellationToken end) => Guard(async () =>
            await conversations.Open(body, request.Headers["chattype"].ToString(), end) is { } opened
                ? Results.Ok(Reply(opened.ID, opened.Turn))
                : Refuse(StatusCodes.Status404NotFound, "nobody", "Nobody can play this")));

        routes.MapPut("/llm/conversation/{id}", (string id, LearnerTurn body, CancellationToken end) => Guard(async () =>
            conversations.Find(id) is not { } partner ? Refuse(StatusCodes.Status404NotFound, "unknown", "There is no such conversation")
            : body.RequestType == "tip" ? Results.Ok(Reply(id, await partner.Help(body.Meta, end)))
            : Results.Ok(Reply(id, await partner.Answer(new LearnerWords(body.Message, (string?)body.Meta?["quotable"]), end)))));

        routes.MapPost("/llm/action", (ModelAction body, CancellationToken end) => Guard(async () =>
            await answers.Answer(body.ActionId, body.Parameters, end) switch
            {
                null => Refuse(StatusCodes.Status422UnprocessableEntity, "verdict", "Nobody here can judge this"),
                { Data.Count: 0 } => Refuse(StatusCodes.Status422UnprocessableEntity, "nothingToJudge", "There is nothing here to judge"),
                { } answer => Results.Ok(new { inferenceId = answer.ID, data = answer.Data }),
            }));

        routes.MapPost("/llm/chat", (NewChat body, CancellationToken end) => Guard(async () =>
            await chats.Open(body.PromptName, new ChatTurn(body.Message, body.Quotable), body.Lang, body.Customisation, end) is { } opened
                ? Results.Ok(new { chatId = opened.ID, reply = opened.Reply })
                : Refuse(StatusCodes.Status404NotFound, "nobody", "Nobody can play this")));

        routes.MapPut("/llm/chat/{id}", (string id, ChatTurn body, CancellationToken end) => Guard(async () =>
            await chats.Answer(id, body, end) is { } reply
                ? Results.Ok(new { chatId = id, reply })
                : Refuse(StatusCodes.Status404NotFound, "unknown", "There is no such chat, or no answer")));

        routes.MapPost("/llm/feedback", (ModelRating body) =>
        {
            answers.Rate(body.InferenceId, body.UserFeedback, body.FeedbackForPart);
            return body;
        });

        routes.MapPost("/llm/report", (ModelReport body) =>
        {
            string types = string.Join(", ", body.ReportTypes);
            log($"An answer was reported as {types}");
            return new { data = new { id = answers.Rate("", types, body.Context ?? "") } };
        });

        // What the learner's language model does wrong is told to them, not to the log alone.
        async Task<IResult> Guard(Func<Task<IResult>> answer)
        {
            try
            {
                return await answer();
            }
            catch (Exception error) when (ChatService.IsFailure(error))
            {
                log($"The language model gives no answer: {error.Message}");
                return Refuse(StatusCodes.Status502BadGateway, "model", error.Message, settingsFile);
            }
        }
    }

    private static IResult Refuse(int status, string code, string message, string? settingsFile = null) =>
        Results.Json(new { error = new { code, msg = message, statusCode = $"{status}", settingsFile } }, statusCode: status);

    private static object Reply(string id, Turn turn) => new
    {
        chatId = id,
        reply = new
        {
            data = turn.Lines.Select(static line => new Message(
                JsonSerializer.Serialize(new { message = line.Text, emotional_tone = line.Tone, emotional_intensity = "1" }), line.Speaker, TtsInstruction: line.Tone))
                .Concat(turn.Questions.Count > 0 ? [new Message(JsonSerializer.Serialize(turn.Questions), ComponentName: "QG")] : []),
            meta = turn.IsLast ? new[] { new { key = "terminate", value = "true" } } : [],
        },
    };

    private static object Reply(string id, Tip[] tips)
    {
        var texts = new Dictionary<string, string>();
        foreach (var (i, tip) in tips.Index())
            (texts[$"tip{i + 1}"], texts[$"tip{i + 1}_title"]) = (tip.Text, tip.Title);
        return new
        {
            chatId = id,
            reply = new { data = tips.Length > 0 ? new[] { new Message(JsonSerializer.Serialize(texts), MessageType: "tip") } : [], meta = Array.Empty<object>() },
        };
    }

    private sealed record Message(string Content, string Name = "", string MessageType = "chat", string TtsInstruction = "", string ComponentName = "");
}
