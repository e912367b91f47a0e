/*
 * Checks how voice tokens are fetched, kept and renewed, and how the loading sign goes with it. A
 * test backend built on the application gives the tokens and can be told to fail. The sign is a
 * small fake, registered as a service, that logs when it is shown and hidden.
 */
using Mirevo.LocalServices;
using Mirevo.Voice.Access;

namespace Mirevo.App.Tests.Voice.Access;

public sealed class VoiceTokenTests : IDisposable
{
    private readonly TestApp _app = new();
    private readonly TestBackend _backend;
    private readonly LoadingScreen _screen = new();

    public VoiceTokenTests()
    {
        _backend = new TestBackend(_app);
        _app.World.Services.Add<ILoadingScreen>(_screen);
    }

    /// <summary>
    /// The backend was built on the application, so it goes first.
    /// </summary>
    public void Dispose()
    {
        _backend.Dispose();
        _app.Dispose();
    }

    [Fact]
    public void ATokenServesUntilShortlyBeforeItsEnd()
    {
        string? first = GetToken();
        Assert.NotNull(first);
        // At 530 s the token is still handed out from the cache, and at 550 s a new one is
        // fetched.
        _app.Time.Advance(530);
        Assert.Equal(first, GetToken());
        // Two calls but one pair of entries: a token from the cache shows no sign.
        Assert.Equal(["shown", "hidden"], _screen.Log);
        _app.Time.Advance(20);
        Assert.NotEqual(first, GetToken());

        string? latest = GetToken();
        // An empty cache forces a third fetch, and SuppressLoading keeps it off the sign, so the
        // log stays at the two pairs of the first two fetches.
        VoiceTokenManager.Instance.ClearCache();
        VoiceTokenManager.SuppressLoading = true;
        Assert.NotEqual(latest, GetToken());
        Assert.Equal(4, _screen.Log.Count);
    }

    [Fact]
    public void ThreeFailuresGiveNoneAndCloseTheSign()
    {
        // Two errors and one reply without a region make up the three attempts, all under a single
        // showing of the sign. The faults are then used up, so the next call gets a token.
        _backend.Faults.Add(new Fault { Path = "/voice", Calls = 2, Status = 500 });
        _backend.Faults.Add(new Fault { Path = "/voice", Reply = """{"data":{"accessToken":"x","region":""}}""" });
        Assert.Null(GetToken());
        Assert.Equal(["shown", "hidden"], _screen.Log);
        Assert.Contains(_app.Lines, static line => line.Text.Contains(
            "after 3 attempts. Last error: Token endpoint returned empty accessToken or region"));
        Assert.NotNull(GetToken());
    }

    private string? GetToken() => _backend.Finish(VoiceTokenManager.Instance.GetTokenAsync(VoiceTokenProvider.Azure)).AccessToken;

    private sealed class LoadingScreen : ILoadingScreen
    {
        public List<string> Log { get; } = [];

        /// <summary>
        /// An empty title is logged differently, so the expected log also proves that the sign had
        /// a title.
        /// </summary>
        public void ShowLoading(string title, string message) => Log.Add(title.Length > 0 ? "shown" : "without a text");

        public void HideLoading() => Log.Add("hidden");
    }
}
