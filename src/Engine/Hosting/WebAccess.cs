/*
 * Builds the handler chain for HTTP requests. CarefulRedirects sits outside and sends one request
 * after another through a SocketsHttpHandler, which asks ProxyForOthers about the way to each
 * host.
 */
using System.Net;

namespace Mirevo.Engine.Hosting;

/// <summary>The way into the web: through this computer's proxy if it has one, but directly to services that run here.</summary>
public static class WebAccess
{
    /// <summary>
    /// The inner handler must not follow redirects itself, or CarefulRedirects would never see them
    /// and could not choose the headers.
    /// </summary>
    public static HttpMessageHandler MakeHandler() => new CarefulRedirects
    {
        InnerHandler = new SocketsHttpHandler { Proxy = new ProxyForOthers(), AllowAutoRedirect = false },
    };

    /// <summary>Follows redirects, but shows keys and tokens only to the host that they are for.</summary>
    private sealed class CarefulRedirects : DelegatingHandler
    {
        private const int MostRedirects = 10;

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
        {
            var response = await base.SendAsync(request, token);
            // After ten redirects, or at one that is not followed, the caller gets the redirect
            // response itself and no exception.
            for (int i = 0; i < MostRedirects && FindTarget(request, response) is { } target; i++)
            {
                request = Redirect(request, target, response.StatusCode);
                response.Dispose();
                response = await base.SendAsync(request, token);
            }
            return response;
        }

        private static Uri? FindTarget(HttpRequestMessage request, HttpResponseMessage response)
        {
            if (response.StatusCode is not (HttpStatusCode.Moved or HttpStatusCode.Found or HttpStatusCode.SeeOther
                    or HttpStatusCode.TemporaryRedirect or HttpStatusCode.PermanentRedirect)
                || response.Headers.Location is not { } location)
            {
                return null;
            }
            // Location may be relative: "/b" in the answer to a request for "/a/c" leads to "/b"
            // on the same host.
            var target = new Uri(request.RequestUri!, location);
            // A step from https down to http is not followed, nor is one to any other scheme.
            bool isSafe = target.Scheme == Uri.UriSchemeHttps
                || (target.Scheme == Uri.UriSchemeHttp && request.RequestUri!.Scheme == Uri.UriSchemeHttp);
            return isSafe ? target : null;
        }

        private static HttpRequestMessage Redirect(HttpRequestMessage request, Uri target, HttpStatusCode status)
        {
            // Statuses 307 and 308 repeat method and body. After the others a POST becomes a GET
            // without a body, while GET and HEAD stay as they are.
            bool isSame = status is HttpStatusCode.TemporaryRedirect or HttpStatusCode.PermanentRedirect
                || request.Method == HttpMethod.Get || request.Method == HttpMethod.Head;
            var next = new HttpRequestMessage(isSame ? request.Method : HttpMethod.Get, target) { Content = isSame ? request.Content : null };
            // Authority is host and port, so another port counts as another host. Each request is
            // built from the one before, so headers dropped here stay dropped even if a later
            // redirect leads back.
            if (target.Authority != request.RequestUri!.Authority)
            {
                next.Headers.Range = request.Headers.Range; // Tells nobody anything.
                return next;
            }
            foreach (var (name, values) in request.Headers)
                next.Headers.TryAddWithoutValidation(name, values);
            return next;
        }
    }

    /// <summary>
    /// Passes everything on to the default proxy at the time of each call, except that loopback
    /// hosts such as localhost are bypassed whatever that proxy says.
    /// </summary>
    private sealed class ProxyForOthers : IWebProxy
    {
        public ICredentials? Credentials
        {
            get => HttpClient.DefaultProxy.Credentials;
            set => HttpClient.DefaultProxy.Credentials = value;
        }

        public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);

        public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
    }
}
