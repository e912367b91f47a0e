using Mirevo.Backend.Client;

namespace Mirevo.Backend.Endpoints;

/// <summary>Asks for access to a speech service.</summary>
public static class VoiceSessionTokenRequest
{
    /// <param name="provider">In lower case, such as "azure".</param>
    public static string Url(string provider) => $"voice/session_token?provider={Uri.EscapeDataString(provider)}";
}

/// <summary>Comes in an <see cref="APIDataWrapper{T}"/>.</summary>
/// <param name="ExpiresInSeconds">Then a new one is needed.</param>
public sealed record VoiceSessionTokenResponse(string? AccessToken, string? Region, int ExpiresInSeconds);
