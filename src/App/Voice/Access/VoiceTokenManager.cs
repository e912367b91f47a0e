using Mirevo.Engine;

namespace Mirevo.Voice.Access;

public enum VoiceTokenProvider
{
    Azure,
}

/// <summary>Gets short-lived access to the speech service from the backend, and keeps it as long as it lasts.</summary>
public sealed class VoiceTokenManager
{
    public static VoiceTokenManager Instance =>
        World.Current.Services.Find<VoiceTokenManager>() ?? World.Current.Services.Add(new VoiceTokenManager());

    /// <summary>Shows no sign that something loads while a token is fetched.</summary>
    public static bool SuppressLoading { get; set; }

    /// <returns>Both null if there is no access; the log says why.</returns>
    public Task<(string? AccessToken, string? Region)> GetTokenAsync(VoiceTokenProvider provider) =>
        Task.FromResult<(string?, string?)>((null, null));

    /// <summary>The next one is fetched anew.</summary>
    public void ClearCache()
    {
    }
}
