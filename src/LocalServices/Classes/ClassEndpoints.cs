/*
 * Maps the routes that read a class, its assignments and the courses, and those that add learners.
 * Where a class is named by its ID, ClassStore gets the session token from the header and returns
 * null unless the class belongs to the token's account; the handlers turn that into 404 or 403.
 * Assignments and courses are JSON text already, so Data wraps them without parsing.
 */
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Mvc;
using Microsoft.AspNetCore.Routing;
using Mirevo.LocalServices.Accounts;

namespace Mirevo.LocalServices.Classes;

internal sealed record NewLearners(string[] Users);

internal sealed record Enrolment(string Key, string Name, string Email);

internal static class ClassEndpoints
{
    public static void MapClasses(this IEndpointRouteBuilder routes, ClassStore classes, AccountStore accounts)
    {
        // A class of another account gives the same 404 as one that does not exist.
        routes.MapGet("/classes/{id}", (string id, [FromHeader] string sessionToken) =>
            classes.Find(id, sessionToken) is { } found ? Results.Ok(found) : Results.NotFound());

        // Whoever is in a class can be signed in with its code: nobody brings others.
        routes.MapPost("/classes/{id}/classLearners", (string id, NewLearners body, [FromHeader] string sessionToken) =>
            classes.Find(id, sessionToken) is { AllowGuestJoin: true }
                && body.Users is [var user] && user == accounts.FindUser(sessionToken)
                ? Results.Ok(new { ids = new[] { classes.AddLearner(id, user) } })
                : Results.StatusCode(StatusCodes.Status403Forbidden));

        // Needs no session token: the enrolment key alone picks the class. Null means that no
        // class open to self-registration has it.
        routes.MapPost("/users/enrol", (Enrolment body) =>
            classes.Enrol(body.Key, body.Name, body.Email) is { } learner
                ? Results.Ok(new { classLearnerID = learner })
                : Results.StatusCode(StatusCodes.Status403Forbidden));

        routes.MapGet("/classes/v3/{id}/assignments", (string id, [FromHeader] string sessionToken) =>
            classes.Assignments(id, sessionToken) is { } assignments ? Data(assignments) : Results.NotFound());

        // The header is optional here; without it the courses for everybody are still listed. No
        // courses at all give {"data":[]}.
        routes.MapGet("/courses", ([FromHeader] string? sessionToken) =>
            Data($"[{string.Join(',', classes.Courses(sessionToken ?? ""))}]"));
    }

    /// <summary>
    /// The text goes in unescaped, so it must be valid JSON by itself.
    /// </summary>
    private static IResult Data(string json) => Results.Text($$"""{"data":{{json}}}""", "application/json");
}
