using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Mirevo.LocalServices.Customisations;

internal static class CustomisationEndpoints
{
    public static void MapCustomisations(this IEndpointRouteBuilder routes, CustomisationShelf customisations)
    {
        routes.MapGet("/customisations", (string? content, string? filters) => new
        {
            data = filters is null ? customisations.OfUnit(content ?? "") : customisations.WithIDs(ReadIDs(filters)),
        });

        routes.MapGet("/customisations/{id}/app", (string id, string lang) =>
            customisations.Flat(id, lang) is { } values ? Results.Ok(new { msg = values }) : Results.NotFound());
    }

    /// <summary>Such as {"id": {"opp": "in", "val": ["one", "two"]}}.</summary>
    private static string[] ReadIDs(string filters) =>
        [.. JsonNode.Parse(filters)?["id"]?["val"]?.AsArray().GetValues<string>() ?? []];
}
