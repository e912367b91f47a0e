/*
 * Hands out speech service tokens from a cache with one entry per provider, and asks the backend
 * when the entry is missing or has run out. GetTokenAsync decides between the two;
 * ForceRefreshTokenAsync skips the cache, repeats Fetch through a RetryPolicy and stores what it
 * gets. Callers receive a pair of nulls instead of an exception once the attempts are used up.
 * Fetches that are not quiet share one loading screen, which a counter keeps open until the last
 * of them ends.
 */
using Mirevo.Backend.Client;
using Mirevo.Backend.Endpoints;
using Mirevo.Engine;

namespace Mirevo.Voice.Access;

public enum VoiceTokenProvider
{
    Azure,
}

/// <summary>Gets a learner short-lived access to the speech service from the backend, and keeps it as long as it lasts.</summary>
public sealed class VoiceTokenManager
{
    /// <summary>
    /// Taken off the lifetime that the backend reports, so that a token is replaced before it
    /// really ends: one of 600 seconds is used for 540. With 60 or less it counts as expired at
    /// once, and the next call fetches again.
    /// </summary>
    private const int ExpiryBufferSeconds = 60;
    private const int MaxRefreshAttempts = 3;

    private readonly Dictionary<VoiceTokenProvider, TokenCache> _cache = [];
    /// <summary>
    /// Fetches under way that are not quiet, counted even while the screen is suppressed, so that
    /// each HideLoading matches a ShowLoading.
    /// </summary>
    private int _loadingCount;
    private ILoadingScreen? _screen;
    private bool _suppressLoading;

    public static VoiceTokenManager Instance => Stay.OfLearner.Get<VoiceTokenManager>();

    /// <summary>Nobody sees that a token is fetched.</summary>
    public static bool SuppressLoading
    {
        get => Instance._suppressLoading;
        set => Instance._suppressLoading = value;
    }

    /// <param name="isQuiet">The learner need not see that one is fetched.</param>
    /// <returns>Both null if there is no access; the log says why.</returns>
    public async Task<(string? AccessToken, string? Region)> GetTokenAsync(VoiceTokenProvider provider, bool isQuiet = false)
    {
        var now = World.Current.Clock.UtcNow;
        if (!_cache.TryGetValue(provider, out var token) || now >= token.ExpiryTime)
            return await ForceRefreshTokenAsync(provider, isQuiet);
        MVLogger.Log(
            $"[VoiceTokenManager] Already have a valid {provider} token (expires {token.ExpiryTime:HH:mm:ss} UTC) - no refresh needed.",
            LogClassification.Voice);
        return (token.AccessToken, token.Region);
    }

    /// <summary>Gets a new one, whatever the old one is still worth.</summary>
    public async Task<(string? AccessToken, string? Region)> ForceRefreshTokenAsync(VoiceTokenProvider provider, bool isQuiet = false)
    {
        if (!isQuiet)
            ShowLoading();
        try
        {
            var second = TimeSpan.FromSeconds(1);
            // A new policy for each call, so earlier failures don't use up its attempts. The waits
            // are 1 second after the first failure and 2 after the second; the third ends it
            // without a wait.
            var token = await new RetryPolicy(MaxRefreshAttempts, second, maxDelay: 4 * second, useJitter: false)
                .ExecuteAsync(() => Fetch(provider));
            _cache[provider] = token;
            MVLogger.Log(
                $"[VoiceTokenManager] Successfully obtained a new {provider} token (expires {token.ExpiryTime:HH:mm:ss} UTC).",
                LogClassification.Voice);
            return (token.AccessToken, token.Region);
        }
        catch (RetryExhaustedException error)
        {
            MVLogger.Log(
                $"[VoiceTokenManager] Failed to refresh token for {provider} after {MaxRefreshAttempts} attempts. "
                + $"Last error: {error.InnerException?.Message}",
                LogClassification.Error);
            // The cache is left alone, so an older token that has not expired can still be
            // returned by GetTokenAsync.
            return (null, null);
        }
        finally
        {
            if (!isQuiet)
                HideLoading();
        }
    }

    /// <summary>The next one is fetched anew.</summary>
    public void ClearCache() => _cache.Clear();

    private static async Task<TokenCache> Fetch(VoiceTokenProvider provider)
    {
        // The enum member's name goes into the request, as "azure" for Azure, so renaming the
        // member changes what is asked for.
        string address = VoiceSessionTokenRequest.Url(provider.ToString().ToLowerInvariant());
        var reply = await APIHelper.Get<APIDataWrapper<VoiceSessionTokenResponse>>(address, NetworkConnections.Service.Mirevo);
        // An incomplete reply throws, which makes the policy try again and keeps it out of the
        // cache.
        return reply?.Data switch
        {
            null => throw new InvalidDataException("Received null response from voice token endpoint"),
            { AccessToken: { Length: > 0 } token, Region: { Length: > 0 } region, ExpiresInSeconds: var seconds } =>
                new TokenCache(token, region, World.Current.Clock.UtcNow.AddSeconds(seconds - ExpiryBufferSeconds)),
            _ => throw new InvalidDataException("Token endpoint returned empty accessToken or region"),
        };
    }

    private void ShowLoading()
    {
        // Only the fetch that raises the count from 0 can open the screen; those that join it
        // later rely on what it did.
        if (_loadingCount++ > 0 || _suppressLoading)
            return;
        _screen = World.Current.Services.Find<ILoadingScreen>();
        _screen?.ShowLoading(
            Localisation.GetText("dialog/voiceServicesLoading/title"), Localisation.GetText("dialog/voiceServicesLoading/message"));
    }

    private void HideLoading()
    {
        if (--_loadingCount > 0)
            return;
        // Null if the screen was suppressed or none was found, and then there is nothing to close.
        _screen?.HideLoading();
        _screen = null;
    }

    private sealed record TokenCache(string AccessToken, string Region, DateTime ExpiryTime);
}
