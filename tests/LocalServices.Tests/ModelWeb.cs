using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;
using Mirevo.Engine.Hosting;

namespace Mirevo.LocalServices.Tests;

/// <summary>A web server that has one file and may break off in the middle of it.</summary>
internal sealed class ModelWeb : IDisposable
{
    private readonly WebApplication _application;

    public ModelWeb(byte[] file)
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.UseUrls("http://127.0.0.1:0");
        _application = builder.Build();
        _application.Run(async context =>
        {
            if (context.Request.Path == "/")
            {
                context.Response.Redirect($"http://localhost:{context.Request.Host.Port}/file"); // As large files usually are.
                return;
            }
            int start = (int)(context.Request.GetTypedHeaders().Range?.Ranges.Single().From ?? 0);
            Starts.Add(start);
            (context.Response.StatusCode, context.Response.ContentLength) = (start > 0 ? 206 : 200, file.Length - start);
            await context.Response.Body.WriteAsync(file.AsMemory(start, Math.Max(0, Most - start)));
            await context.Response.Body.FlushAsync();
            if (Most < file.Length)
                context.Abort();
        });
        _application.StartAsync().GetAwaiter().GetResult();
    }

    /// <summary>Where it breaks off.</summary>
    public int Most { get; set; }

    /// <summary>From which byte on it was asked, each time.</summary>
    public List<int> Starts { get; } = [];

    /// <summary>Leads here, whatever is asked for.</summary>
    public HttpMessageHandler MakeWay() => new Detour(new Uri(_application.Urls.First()));

    public void Dispose() => ((IDisposable)_application).Dispose();

    private sealed class Detour(Uri target) : DelegatingHandler(WebAccess.MakeHandler())
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
        {
            request.RequestUri = target;
            return base.SendAsync(request, token);
        }
    }
}
