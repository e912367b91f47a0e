using System.Net;

namespace Mirevo.Engine.Hosting;

/// <summary>The way into the web: through this computer's proxy if it has one, but directly to services that run here.</summary>
public static class WebAccess
{
    public static HttpMessageHandler MakeHandler() => new SocketsHttpHandler { Proxy = new ProxyForOthers() };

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
