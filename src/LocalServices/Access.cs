using System.Net.Http.Headers;
using Microsoft.AspNetCore.Http;
using Mirevo.LocalServices.Accounts;
using Mirevo.LocalServices.Developers;
using Mirevo.LocalServices.Documents;
using Mirevo.LocalServices.Speech;

namespace Mirevo.LocalServices;

/// <summary>
/// Lets only the application in: everything but public files needs the key. A session token may be missing, as on a
/// device that never signed in, but not wrong. Speech and the tracker take tokens of their own, as they do everywhere.
/// </summary>
internal sealed class Access(string apiKey, AccountStore accounts, SpeechAccess speech)
{
    private static readonly string[] _public = ["/hello", "/builds", "/content", "/reader", UploadPage.Path, "/documents/files"];
    private static readonly string[] _speech = ["/speech", "/cognitiveservices"];
    private static readonly string[] _tracker = [DeveloperEndpoints.Tracker];

    public Task Check(HttpContext context, RequestDelegate next)
    {
        bool isOpen = IsBelow(context, _public)
            || (IsBelow(context, _speech) && HasSpeechToken(context.Request))
            || (IsBelow(context, _tracker) && context.Request.Headers[DeveloperEndpoints.TokenHeader] == apiKey);
        if (isOpen || (context.Request.Headers["apikey"] == apiKey && IsTokenGood(context)))
            return next(context);
        context.Response.StatusCode = StatusCodes.Status401Unauthorized;
        return Task.CompletedTask;
    }

    private static bool IsBelow(HttpContext context, string[] paths) =>
        paths.Any(path => context.Request.Path.StartsWithSegments(path));

    private bool HasSpeechToken(HttpRequest request) =>
        AuthenticationHeaderValue.TryParse(request.Headers.Authorization, out var access)
        && access is { Scheme: "Bearer", Parameter: { } token }
        && (token == apiKey || speech.Knows(token));

    private bool IsTokenGood(HttpContext context)
    {
        string? token = context.Request.Headers["sessiontoken"];
        return string.IsNullOrEmpty(token) || accounts.KnowsToken(token);
    }
}
