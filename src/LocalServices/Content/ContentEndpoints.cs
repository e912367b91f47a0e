using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Mirevo.Engine.Packs.Catalogues;

namespace Mirevo.LocalServices.Content;

/// <summary>What anybody may read: the signs of life that the application looks for, and the packs.</summary>
internal static class ContentEndpoints
{
    public static void MapContent(this IEndpointRouteBuilder routes, PackShelf packs)
    {
        routes.MapGet("/hello", static () => "hello");
        routes.MapGet("/builds/ping.json", static () => new { ping = "pong" });
        routes.MapGet($"/content/{PackCatalogue.FileName}", () =>
            Results.Text(packs.Describe().Write(), "application/json"));
        routes.MapGet("/content/{pack}/{**path}", (string pack, string path) => packs.Find(pack, path) is { } file
            ? Results.File(file, enableRangeProcessing: true)
            : Results.NotFound());
    }
}
