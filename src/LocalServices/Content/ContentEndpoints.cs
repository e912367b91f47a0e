using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Routing;

namespace Mirevo.LocalServices.Content;

/// <summary>What anybody may read: the signs of life that the application looks for.</summary>
internal static class ContentEndpoints
{
    public static void MapContent(this IEndpointRouteBuilder routes)
    {
        routes.MapGet("/hello", static () => "hello");
        routes.MapGet("/builds/ping.json", static () => new { ping = "pong" });
    }
}
