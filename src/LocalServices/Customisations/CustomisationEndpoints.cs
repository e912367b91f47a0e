/*
 * Lets the application look up customisations, which CustomisationShelf reads from the content
 * folder. The list route gives digests, chosen by unit or by the ids inside a JSON filter. The
 * route for one customisation gives its values flattened into a single object in the language
 * asked for, or a 404.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Mirevo.LocalServices.Customisations;

internal static class CustomisationEndpoints
{
    public static void MapCustomisations(this IEndpointRouteBuilder routes, CustomisationShelf customisations)
    {
        routes.MapGet("/customisations", (string? content, string? filters) =>
        {
            // Filters win: once they are given, content is ignored.
            if (filters is null)
                return Results.Ok(new { data = customisations.OfUnit(content ?? "") });
            return TryReadIDs(filters, out string[] ids)
                ? Results.Ok(new { data = customisations.WithIDs(ids) })
                : Results.BadRequest();
        });

        routes.MapGet("/customisations/{id}/app", (string id, string lang) =>
            customisations.Flat(id, lang) is { } values ? Results.Ok(new { msg = values }) : Results.NotFound());
    }

    /// <summary>Such as {"id": {"opp": "in", "val": ["one", "two"]}}.</summary>
    private static bool TryReadIDs(string filters, out string[] ids)
    {
        ids = [];
        try
        {
            // A missing "id" or "val" gives no ids and so an empty list, not an error. A "val"
            // that is no array, such as "one", throws and becomes a 400.
            ids = [.. JsonNode.Parse(filters)?["id"]?["val"]?.AsArray().GetValues<string>() ?? []];
            return true;
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or FormatException)
        {
            return false;
        }
    }
}
