using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Mirevo.LocalServices.Developers;

/// <summary>Takes logs of devices, and what developers report: for that it speaks as their issue tracker does.</summary>
internal static class DeveloperEndpoints
{
    /// <summary>The tracker's own, which ask for its own token.</summary>
    public const string Tracker = "/api/v3";

    public const string TokenHeader = "Shortcut-Token";

    public static void MapDevelopers(this IEndpointRouteBuilder routes, ReportShelf shelf, Action<string> log)
    {
        routes.MapPut("/logs", (DeviceLog body) =>
        {
            log($"A log of a device lies in {shelf.Keep(body)}");
            return new { message = "saved" };
        });

        routes.MapPost($"{Tracker}/files", async (HttpRequest request) =>
        {
            if (!request.HasFormContentType || (await request.ReadFormAsync()).Files.GetFile("file") is not { } file)
                return Results.BadRequest();
            return Results.Ok(new[] { new { id = await shelf.Keep(file) } });
        });

        routes.MapPost($"{Tracker}/stories", (Story body) =>
        {
            log($"A report of a developer lies in {shelf.Keep(body)}");
            return Results.Created((string?)null, new { name = body.Name });
        });
    }
}
