/*
 * Maps the routes by which a client hands in a first answer, reads its report and adds to it or
 * marks it as submitted. Each handler finds the sender from the session token, goes through the
 * store and answers with a report written afresh from what is kept.
 */
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Mirevo.LocalServices.Accounts;
using Mirevo.LocalServices.Roleplay;

namespace Mirevo.LocalServices.Submissions;

/// <summary>Answers are handed in, and come back with what there is to say about them.</summary>
internal static class SubmissionEndpoints
{
    public static void MapSubmissions(
        this IEndpointRouteBuilder routes, SubmissionStore submissions, ReportWriter reports, AccountStore accounts, Conversations conversations, Action<string> log)
    {
        routes.MapPost("/submissions", async (NewSubmission body, string lang, HttpRequest request, CancellationToken end) =>
        {
            if (!IsReadable(body.Meta))
                return Results.BadRequest();
            // The beginning is kept without measurements and transcript, because With files these
            // under the answer's section index.
            var submission = new Submission
            {
                ID = Database.NewID(),
                Created = DateTime.UtcNow,
                Language = lang,
                Beginning = body with { Metrics = body.Metrics with { Metrics = null, Transcript = null } },
            }.With(body.Metrics, body.Meta);
            string sender = SenderOf(request);
            // Change below reads this record again by the same name and sender, so answers that
            // arrive during the wait for the language model are kept.
            submissions.Add(submission, sender);
            log($"Submission {submission.ID}: an answer of {body.Metrics.CaptureDuration:0} s");
            // Only now: whatever becomes of the language model, the answer is there.
            return await conversations.TellHowItWent(body.ChatId, end) is { } talk
                ? Reply(submissions.Change(submission.ID, sender, known => known.With(body.Metrics, body.Meta, talk)))
                : Reply(submission);
        });

        routes.MapGet("/submissions/{id}", (string id, HttpRequest request) => Reply(submissions.Find(id, SenderOf(request))));

        routes.MapPut("/submissions/{id}", (
            string id, SubmissionChange body, bool submit, bool submitAiCoach, string lang, HttpRequest request) =>
        {
            if (!IsReadable(body.Meta))
                return Results.BadRequest();
            log($"Submission {id}: an answer of {body.Metrics?.CaptureDuration ?? 0:0} s, submitted {submit}");
            // Both marks can only be set: a later change that passes false leaves them. Where the
            // store makes a copy for the sender, the reply carries the new ID.
            return Reply(submissions.Change(id, SenderOf(request), known => known.With(body.Metrics, body.Meta) with
            {
                Language = lang,
                IsSubmitted = known.IsSubmitted || submit,
                IsCoachSubmitted = known.IsCoachSubmitted || submitAiCoach,
            }));
        });

        // An unknown name and one that this sender may not read both end as 404.
        IResult Reply(Submission? submission) =>
            submission is null ? Results.NotFound() : Results.Ok(new { data = reports.Write(submission) });

        // Without a known token the sender is empty, which the store takes as nobody signed in.
        string SenderOf(HttpRequest request) => accounts.FindUser(request.Headers["sessiontoken"].ToString()) ?? "";
    }

    /// <summary>
    /// With reads the index as an int and would throw on anything else. A missing index passes, as
    /// no answer is filed then; 2 passes, but "2", 1.5 or an object does not.
    /// </summary>
    private static bool IsReadable(JsonObject? meta) =>
        meta?["sectionIndex"] is null or JsonValue && (meta?["sectionIndex"] as JsonValue)?.TryGetValue<int>(out _) != false;
}
