/*
 * Posts texts to speech services over one HttpClient that the current world's services hold. Post
 * is the general request, used directly with a provider's own key; the public Speak adds the token
 * and region of the Azure service and hands over to the private Speak, which checks them and calls
 * Post. Failures reach the callers as exceptions, and these decide what to log.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Text;
using Mirevo.Engine;
using Mirevo.Engine.Hosting;
using Mirevo.Voice.Access;

namespace Mirevo.Voice.Synthesis;

/// <summary>Sends texts to services that speak them. Whatever goes wrong throws, and its message says what.</summary>
internal sealed class SpeechRequests : IDisposable
{
    private readonly HttpClient _client = new(WebAccess.MakeHandler());

    /// <summary>
    /// Made on first use and then found again, so that requests in one world share a client.
    /// </summary>
    public static SpeechRequests Current =>
        World.Current.Services.Find<SpeechRequests>() ?? World.Current.Services.Add(new SpeechRequests());

    /// <summary>Has the speech service speak.</summary>
    /// <returns>A WAV file of 24 kHz.</returns>
    public async Task<byte[]> Speak(string markup)
    {
        var tokens = VoiceTokenManager.Instance;
        try
        {
            // Only a 401 leads to a second try, with a fresh token. If that fails as well, its
            // exception goes to the caller, so nothing loops.
            return await Speak(markup, await tokens.GetTokenAsync(VoiceTokenProvider.Azure));
        }
        catch (HttpRequestException error) when (error.StatusCode == HttpStatusCode.Unauthorized)
        {
            // A service that was started again, or whose clock is ahead, no longer knows the token.
            return await Speak(markup, await tokens.ForceRefreshTokenAsync(VoiceTokenProvider.Azure));
        }
    }

    /// <returns>The body of the answer.</returns>
    public async Task<byte[]> Post(Uri address, string token, string body, string contentType, params (string Name, string Value)[] headers)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, address);
        request.Headers.Authorization = new AuthenticationHeaderValue("Bearer", token);
        request.Headers.UserAgent.ParseAdd(BuildInfo.ProductName);
        foreach (var (name, value) in headers)
            request.Headers.Add(name, value);
        // The content type must be bare, such as "application/json": MediaTypeHeaderValue throws a
        // FormatException if parameters follow.
        request.Content = new StringContent(body, Encoding.UTF8, new MediaTypeHeaderValue(contentType));
        using var response = await _client.SendAsync(request);
        if (response.IsSuccessStatusCode)
            return await response.Content.ReadAsByteArrayAsync();
        // The status code has to go along: Speak renews the token on 401, and TTSProviderBase sets
        // TTSService.IsMute on 501.
        throw new HttpRequestException(
            $"HTTP {(int)response.StatusCode} {response.ReasonPhrase}: {await response.Content.ReadAsStringAsync()}", null, response.StatusCode);
    }

    public void Dispose() => _client.Dispose();

    private async Task<byte[]> Speak(string markup, (string? Token, string? Region) access)
    {
        // A null or empty token or region stops here, before anything is sent. This exception is
        // no HttpRequestException, so it causes no token refresh.
        if (access is not { Token: { Length: > 0 } token, Region: { Length: > 0 } region })
            throw new InvalidOperationException("Failed to obtain an access token or region.");
        return await Post(
            SpeechHosts.ToSpeech(region), token, markup, "application/ssml+xml", ("X-Microsoft-OutputFormat", "riff-24khz-16bit-mono-pcm"));
    }
}
