using System.Net.Http.Headers;
using System.Text;
using Mirevo.Engine.Hosting;

namespace Mirevo.Backend.Client;

/// <summary>Sends requests and turns whatever becomes of them into a reply. It never retries.</summary>
public sealed class RestClient : IDisposable
{
    private readonly HttpClient _client = new(WebAccess.MakeHandler()) { Timeout = TimeSpan.FromSeconds(60) };

    /// <param name="body">JSON; null for a request without a body.</param>
    /// <param name="token">Ends the request, which then throws.</param>
    public Task<RestReply> Send(
        HttpMethod method,
        string url,
        IReadOnlyList<KeyValuePair<string, string>> headers,
        string? body = null,
        CancellationToken token = default) =>
        SendContent(
            method,
            url,
            headers,
            body is null ? null : new StringContent(body, Encoding.UTF8, new MediaTypeHeaderValue("application/json")),
            token);

    /// <summary>The same for a body of any kind, such as files.</summary>
    public async Task<RestReply> SendContent(
        HttpMethod method,
        string url,
        IReadOnlyList<KeyValuePair<string, string>> headers,
        HttpContent? body,
        CancellationToken token = default)
    {
        // Before the first sign-in a device may not know yet where its region's backend is.
        if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || !address.Scheme.StartsWith("http", StringComparison.Ordinal))
            return new RestReply(0, "", "The backend's address is not known");
        using var request = new HttpRequestMessage(method, address) { Content = body };
        foreach (var (name, value) in headers)
            request.Headers.TryAddWithoutValidation(name, value);
        try
        {
            using var response = await _client.SendAsync(request, token);
            int status = (int)response.StatusCode;
            string text = Decode(response.Content, await response.Content.ReadAsByteArrayAsync(token));
            string message = response.IsSuccessStatusCode ? "" : $"HTTP {status} {response.ReasonPhrase}";
            return new RestReply(status, text, message);
        }
        catch (Exception error) when (!token.IsCancellationRequested
            && error is HttpRequestException or TaskCanceledException or IOException)
        {
            return new RestReply(0, "", error is TaskCanceledException ? "No answer within 60 s" : error.Message);
        }
    }

    public void Dispose() => _client.Dispose();

    /// <summary>A reply with a charset that nobody knows is read as UTF-8, like one without.</summary>
    private static string Decode(HttpContent content, byte[] bytes)
    {
        string name = content.Headers.ContentType?.CharSet?.Trim('"') ?? "";
        var encoding = Encoding.GetEncodings().FirstOrDefault(one => one.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
        using var reader = new StreamReader(new MemoryStream(bytes), encoding?.GetEncoding() ?? Encoding.UTF8);
        return reader.ReadToEnd();
    }
}

/// <summary>What became of a request.</summary>
/// <param name="Status">The HTTP status; 0 if there was no answer at all.</param>
/// <param name="Text">The answer's text.</param>
/// <param name="Message">What went wrong, with the status in it; empty on success.</param>
public sealed record RestReply(int Status, string Text, string Message)
{
    public bool Succeeded => Message.Length == 0;

    /// <summary>The backend itself said so: a hotel's network may answer every request with a page of its own.</summary>
    public bool HasArrived => Succeeded && !Text.TrimStart().StartsWith('<');

    /// <summary>What was sent cannot be read, and would be refused again.</summary>
    public bool IsRefused => Status is 400 or 413 or 422;

    /// <summary>The answer's text as it may be logged.</summary>
    public string LogText => Secrets.Mask(Text);
}
