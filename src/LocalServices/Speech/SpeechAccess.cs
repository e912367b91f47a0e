using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Mirevo.LocalServices.Speech;

/// <summary>Hands out short-lived access: to the cloud service if the learner has a key, otherwise to the speech of this computer.</summary>
internal sealed class SpeechAccess(SpeechSettings settings, HttpClient web)
{
    private static readonly TimeSpan _lifetime = TimeSpan.FromMinutes(10);

    private readonly ConcurrentDictionary<string, DateTimeOffset> _tokens = new();

    /// <exception cref="HttpRequestException">The cloud service does not give any.</exception>
    public async Task<SpeechToken> Issue(CancellationToken end)
    {
        if (settings.HasCloud)
            return new SpeechToken(await AskCloud(end), settings.CloudRegion, (int)_lifetime.TotalSeconds);
        string token = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));
        foreach (var (old, _) in _tokens.Where(static one => one.Value < DateTimeOffset.UtcNow))
            _tokens.TryRemove(old, out _);
        _tokens[token] = DateTimeOffset.UtcNow + _lifetime;
        return new SpeechToken(token, "localhost", (int)_lifetime.TotalSeconds);
    }

    /// <summary>Whether the token is still good.</summary>
    public bool Knows(string token) => _tokens.TryGetValue(token, out var end) && DateTimeOffset.UtcNow < end;

    private async Task<string> AskCloud(CancellationToken end)
    {
        string address = $"https://{settings.CloudRegion}.api.cognitive.microsoft.com/sts/v1.0/issueToken";
        using var request = new HttpRequestMessage(HttpMethod.Post, address);
        request.Headers.Add("Ocp-Apim-Subscription-Key", settings.CloudKey);
        using var response = await web.SendAsync(request, end);
        response.EnsureSuccessStatusCode();
        return await response.Content.ReadAsStringAsync(end);
    }
}

/// <param name="Region">A part of the address of the service.</param>
internal sealed record SpeechToken(string AccessToken, string Region, int ExpiresInSeconds);
