using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Mvc;
using Microsoft.AspNetCore.Routing;

namespace Mirevo.LocalServices.Classes;

internal sealed record NewLearners(string[] Users);

internal sealed record Enrolment(string Key, string Name, string Email);

internal static class ClassEndpoints
{
    public static void MapClasses(this IEndpointRouteBuilder routes, ClassStore classes)
    {
        routes.MapGet("/classes/{id}", (string id, [FromHeader] string sessionToken) =>
            classes.Find(id, sessionToken) is { } found ? Results.Ok(found) : Results.NotFound());

        routes.MapPost("/classes/{id}/classLearners", (string id, NewLearners body, [FromHeader] string sessionToken) =>
            classes.Find(id, sessionToken) is { AllowGuestJoin: true }
                ? Results.Ok(new { ids = classes.AddLearners(id, body.Users) })
                : Results.StatusCode(StatusCodes.Status403Forbidden));

        routes.MapPost("/users/enrol", (Enrolment body) =>
            classes.Enrol(body.Key, body.Name, body.Email) is { } learner
                ? Results.Ok(new { classLearnerID = learner })
                : Results.StatusCode(StatusCodes.Status403Forbidden));

        routes.MapGet("/classes/v3/{id}/assignments", (string id, [FromHeader] string sessionToken) =>
            classes.Assignments(id, sessionToken) is { } assignments ? Data(assignments) : Results.NotFound());

        routes.MapGet("/courses", ([FromHeader] string? sessionToken) =>
            Data($"[{string.Join(',', classes.Courses(sessionToken ?? ""))}]"));
    }

    private static IResult Data(string json) => Results.Text($$"""{"data":{{json}}}""", "application/json");
}
