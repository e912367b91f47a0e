namespace Mirevo.Engine.Hosting;

/// <summary>Shows web pages in the system's browser.</summary>
/// <param name="open">Hands an address to the system, and returns false if that failed.</param>
public sealed class WebBrowser(Func<string, bool> open)
{
    /// <returns>False if that failed, which is logged.</returns>
    public bool Open(string address)
    {
        // Some texts come from outside, and other kinds of addresses can start programs.
        bool isPage = Uri.TryCreate(address, UriKind.Absolute, out var page)
            && (page.Scheme == Uri.UriSchemeHttps || page.Scheme == Uri.UriSchemeHttp);
        if (isPage && open(page!.AbsoluteUri))
            return true;
        Log.Warning("Web", $"A link to \"{page?.Host}\" could not be opened.");
        return false;
    }
}
