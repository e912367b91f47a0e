using Microsoft.AspNetCore.Http;
using Mirevo.LocalServices.Accounts;

namespace Mirevo.LocalServices;

/// <summary>
/// Lets only the application in: everything but public files needs the key. A session token may be missing, as on a
/// device that never signed in, but not wrong.
/// </summary>
internal sealed class Access(string apiKey, AccountStore accounts)
{
    private static readonly string[] _public = ["/hello", "/builds", "/content"];

    public Task Check(HttpContext context, RequestDelegate next)
    {
        bool isOpen = _public.Any(path => context.Request.Path.StartsWithSegments(path));
        if (isOpen || (context.Request.Headers["apikey"] == apiKey && IsTokenGood(context)))
            return next(context);
        context.Response.StatusCode = StatusCodes.Status401Unauthorized;
        return Task.CompletedTask;
    }

    private bool IsTokenGood(HttpContext context)
    {
        string? token = context.Request.Headers["sessiontoken"];
        return string.IsNullOrEmpty(token) || accounts.KnowsToken(token);
    }
}
