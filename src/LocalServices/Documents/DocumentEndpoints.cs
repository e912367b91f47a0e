/*
 * Maps the HTTP routes that list and serve stored PDF files, and those of the browser pages on
 * which learners add and delete them. The list depends on the user to whom the sessiontoken header
 * leads, while a file goes to whoever has its id. A client first asks for an upload address;
 * UploadPage trades the word in it for a page of its own, and the forms of that page post back to
 * the last of the slide routes.
 */
using System.Text.Json;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.Routing;
using Mirevo.LocalServices.Accounts;

namespace Mirevo.LocalServices.Documents;

internal static class DocumentEndpoints
{
    /// <summary>There is no mail here, so nobody can be written to, unless a demonstration wants it so.</summary>
    public static void MapDocuments(this IEndpointRouteBuilder routes, DocumentStore documents, AccountStore accounts, bool sendsMail)
    {
        var page = new UploadPage(documents, accounts);

        routes.MapGet("/documents/v2", (HttpRequest request, string? filters) =>
        {
            string owner = accounts.FindUser(TokenOf(request)) ?? "";
            return new
            {
                data = documents.Find(owner, ReadIDs(filters)).Select(document => new
                {
                    id = document.ID,
                    name = document.Name,
                    created = document.Created,
                    type = "presentation",
                    visibility = "private",
                    url = $"{request.Scheme}://{request.Host}/documents/files/{document.ID}",
                }),
            };
        });

        routes.MapGet("/documents/files/{id}", (string id) =>
            documents.FindFile(id) is { } path ? Results.File(path, "application/pdf") : Results.NotFound());

        routes.MapPost("/documents/forget", () =>
        {
            documents.DeleteAll(owner: "");
            return new { };
        });

        routes.MapGet("/documents/upload", (HttpRequest request) =>
            new { url = $"{request.Scheme}://{request.Host}{UploadPage.Path}/{page.Invite(TokenOf(request))}" });

        // The doubled braces leave a route parameter after interpolation: "/slides/{word}".
        routes.MapGet($"{UploadPage.Path}/{{word}}", page.Open);

        routes.MapPost($"{UploadPage.Path}/{{word}}", async (HttpContext context, string word) =>
        {
            // Without a Content-Length the comparison with null is false, so a chunked upload
            // counts as not too large here and meets the limit only while it is read.
            bool isTooLarge = context.Request.ContentLength > UploadPage.MostBytes;
            // This has to happen before the body is read, as the limit is fixed from then on. Null
            // lifts it, so that a body known to be too large can be read to its end below. The
            // limit counts the whole form, not just the file in it.
            context.Features.Get<IHttpMaxRequestBodySizeFeature>()?.MaxRequestBodySize = isTooLarge ? null : UploadPage.MostBytes;
            if (!isTooLarge)
                return await page.Take(context, word);
            await context.Request.Body.CopyToAsync(Stream.Null); // Browsers show no answer before they have sent everything.
            return page.Show(context, word, UploadPage.Notice.TooLarge);
        });

        routes.MapPost("/users/{id}/send-message", (string id) =>
            sendsMail ? Results.Ok(new { type = "upload-instructions" }) : Results.StatusCode(StatusCodes.Status501NotImplemented));
    }

    private static string TokenOf(HttpRequest request) => request.Headers["sessiontoken"].ToString();

    /// <summary>From a filter such as {"id":{"opp":"in","val":["a","b"]}}; whatever else it says shows everything.</summary>
    private static IReadOnlyCollection<string> ReadIDs(string? filters)
    {
        if (string.IsNullOrEmpty(filters))
            return [];
        try
        {
            using var filter = JsonDocument.Parse(filters);
            // A missing property throws KeyNotFoundException and a value of the wrong kind
            // InvalidOperationException, both caught below. The ids are copied into a list before
            // the JsonDocument is disposed. An empty "val" gives no ids, which Find takes for all.
            return [.. filter.RootElement.GetProperty("id").GetProperty("val").EnumerateArray().Select(static id => id.GetString() ?? "")];
        }
        catch (Exception error) when (error is JsonException or KeyNotFoundException or InvalidOperationException)
        {
            return [];
        }
    }
}
