/*
 * Maps the HTTP routes by which a client reports what a learner does. A client first posts to
 * /sessions and gets an id, which it then names when it sends states and events. ReportStore does
 * the storing, and its false becomes a 404 here.
 */
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Mirevo.LocalServices.Reports;

internal sealed record EventBatch(string DeviceType, LearningEvent[] Events, string? SessionID = null);

internal static class ReportEndpoints
{
    public static void MapReports(this IEndpointRouteBuilder routes, ReportStore reports, Action<string> log)
    {
        routes.MapPost("/sessions", (NewSession body) =>
        {
            string id = reports.Start(body);
            log($"Session {id} of unit {body.Module} started");
            return new { sessionID = id };
        });

        routes.MapPost("/sessions/{id}/state", (string id, SessionState body) =>
        {
            // True also covers a late snapshot that was not stored, so the client hears "saved"
            // and need not send it again.
            if (!reports.Save(id, body))
                return Results.NotFound();
            log($"Session {id}: state of {body.Snapshot?.Length ?? 0} characters, skipped {body.Skipped}");
            return Results.Ok(new { message = "saved" });
        });

        routes.MapPost("/events", (EventBatch body) =>
        {
            // JSON may hold null in the array whatever the C# type says. One such item refuses the
            // whole batch before the store reads its fields.
            if (Array.Exists(body.Events, static item => item is null))
                return Results.BadRequest();
            if (!reports.Add(body.SessionID ?? "", body.Events))
                return Results.NotFound();
            log($"Session {body.SessionID}: {string.Join(", ", body.Events.Select(static item => item.Verb))}");
            return Results.Ok(new { message = "saved" });
        });
    }
}
