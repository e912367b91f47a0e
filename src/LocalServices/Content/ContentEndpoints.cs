/*
 * Maps the routes for signs of life, news, packs, archives and sheets, and answers them from the
 * content folder. MapContent builds one PackShelf and one SheetShelf, which its handlers then
 * share. The notice and the sheets are read during the request, so a changed one is served without
 * a restart. A pack file, archive or sheet that is not found becomes a 404, while a missing notice
 * becomes an empty object.
 */
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Mirevo.Engine.Packs.Catalogues;

namespace Mirevo.LocalServices.Content;

/// <summary>
/// What anybody may read (the signs of life that the application looks for, news, and the packs), and documents of the authors.
/// </summary>
internal static class ContentEndpoints
{
    public static void MapContent(this IEndpointRouteBuilder routes, string contentFolder, AuthoredContent content)
    {
        var packs = new PackShelf(contentFolder, content);
        string notice = Path.Combine(contentFolder, "notification.json");
        routes.MapGet("/hello", static () => "hello");
        routes.MapGet("/builds/ping.json", static () => new { ping = "pong" });
        routes.MapGet("/notification", () => Results.Text(File.Exists(notice) ? File.ReadAllText(notice) : "{}", "application/json"));
        routes.MapGet($"/content/{PackCatalogue.FileName}", () =>
            Results.Text(packs.Describe().Write(), "application/json"));
        // The catch-all lets path hold slashes, since Find compares it with the whole path below
        // the pack's folder.
        routes.MapGet("/content/{pack}/{**path}", (string pack, string path) => packs.Find(pack, path) is { } file
            ? Results.File(file, enableRangeProcessing: true)
            : Results.NotFound());
        routes.MapGet("/reader/{archive}", (string archive) =>
            SheetShelf.Choose(Directory.EnumerateFiles, Path.Combine(contentFolder, "reader"), archive) is { } file
                ? Results.File(file)
                : Results.NotFound());
        var sheets = new SheetShelf(contentFolder);
        // Takes the first cell of the second line of voices/Meta.csv: "version,note\n7,x" gives
        // "7". The "0" stands for a missing sheet.
        routes.MapGet("/remote-config", () => new { voiceProfileBankVersion = sheets.Find("voices,Meta")?.Split('\n')[1].Split(',')[0] ?? "0" });
        routes.MapPost("/files", (FileRequest request) =>
            request.Type == "spreadsheet" && sheets.Find(request.Path) is { } table ? Results.Ok(new { data = table }) : Results.NotFound());
    }

    private sealed record FileRequest(string Type, string Path);
}
