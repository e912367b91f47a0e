using System.Collections.Concurrent;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;

namespace Mirevo.App.Tests.Backend;

/// <summary>One request as it came over the wire.</summary>
/// <param name="Line">Such as "GET /courses".</param>
/// <param name="Headers">Those of the backend's own that were sent, such as "apikey=key".</param>
public sealed record RecordedRequest(string Line, string Headers, string Body);

/// <summary>Answers everything with the same text and keeps the requests, for what a lenient server would not notice.</summary>
public sealed class RecordingBackend : IDisposable
{
    private static readonly string[] _headers = ["apikey", "sessiontoken", "appBundleVersion"];

    private readonly TestApp _app;
    private readonly WebApplication _server;
    private readonly ConcurrentQueue<RecordedRequest> _requests = new();

    public RecordingBackend(TestApp app, string reply)
    {
        _app = app;
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.UseUrls("http://127.0.0.1:0");
        _server = builder.Build();
        _server.Run(async context =>
        {
            _requests.Enqueue(await Read(context.Request));
            (context.Response.ContentType, context.Response.StatusCode) = (ContentType, Status);
            if (context.Request.Path == "/moved")
                context.Response.Redirect($"http://localhost:{context.Request.Host.Port}/elsewhere");
            else
                await context.Response.WriteAsync(reply);
        });
        Finish(_server.StartAsync());
        Keys.MirevoRegionalEndpoint.Set(_server.Urls.First());
        Keys.MirevoRegionalApikey.Set("key");
    }

    public string ContentType { get; set; } = "application/json";

    public int Status { get; set; } = StatusCodes.Status200OK;

    /// <summary>Waits for a request.</summary>
    /// <param name="line">As in <see cref="RecordedRequest.Line"/>.</param>
    public RecordedRequest Get(string line)
    {
        _app.RunUntil(() => _requests.Any(request => request.Line == line), line);
        return _requests.First(request => request.Line == line);
    }

    /// <summary>Runs frames until the task is done.</summary>
    public T Finish<T>(Task<T> task)
    {
        _app.RunUntil(() => task.IsCompleted);
        return task.GetAwaiter().GetResult();
    }

    public void Dispose() => Finish(_server.DisposeAsync().AsTask());

    private static async Task<RecordedRequest> Read(HttpRequest request)
    {
        using var reader = new StreamReader(request.Body);
        return new RecordedRequest(
            $"{request.Method} {request.Path}{request.QueryString}",
            string.Join(' ', _headers.Where(request.Headers.ContainsKey).Select(name => $"{name}={request.Headers[name]}")),
            await reader.ReadToEndAsync());
    }

    private void Finish(Task task) => _app.RunUntil(() => task.IsCompleted);
}
