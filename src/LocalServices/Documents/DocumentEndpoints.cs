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
        var page = new UploadPage(documents);
        accounts.LearnerChanged += () => page.Owner = null;

        routes.MapGet("/documents/v2", (HttpRequest request, string? filters) =>
        {
            string owner = accounts.FindUser(request.Headers["sessiontoken"].ToString()) ?? "";
            page.Owner = owner;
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

        routes.MapGet("/documents/upload", (HttpContext context) => page.Show(context, UploadPage.Notice.None));

        routes.MapPost("/documents/upload", async (HttpContext context) =>
        {
            bool isTooLarge = context.Request.ContentLength > UploadPage.MostBytes;
            context.Features.Get<IHttpMaxRequestBodySizeFeature>()?.MaxRequestBodySize = isTooLarge ? null : UploadPage.MostBytes;
            if (!isTooLarge)
                return await page.Take(context);
            await context.Request.Body.CopyToAsync(Stream.Null); // Browsers show no answer before they have sent everything.
            return page.Show(context, UploadPage.Notice.TooLarge);
        });

        routes.MapPost("/users/{id}/send-message", (string id) =>
            sendsMail ? Results.Ok(new { type = "upload-instructions" }) : Results.StatusCode(StatusCodes.Status501NotImplemented));
    }

    /// <summary>From a filter such as {"id":{"opp":"in","val":["a","b"]}}; whatever else it says shows everything.</summary>
    private static IReadOnlyCollection<string> ReadIDs(string? filters)
    {
        if (string.IsNullOrEmpty(filters))
            return [];
        try
        {
            using var filter = JsonDocument.Parse(filters);
            return [.. filter.RootElement.GetProperty("id").GetProperty("val").EnumerateArray().Select(static id => id.GetString() ?? "")];
        }
        catch (Exception error) when (error is JsonException or KeyNotFoundException or InvalidOperationException)
        {
            return [];
        }
    }
}
