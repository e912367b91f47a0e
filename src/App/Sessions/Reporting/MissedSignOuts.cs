using Mirevo.Backend.Client;
using Mirevo.Engine.Timing;
using Newtonsoft.Json;

namespace Mirevo.Sessions.Reporting;

/// <summary>
/// Tells the backend that a learner has gone, again and again until it knows: before that, it takes whoever comes next for
/// them, as the device keeps its token.
/// </summary>
internal sealed class MissedSignOuts
{
    private const float FirstDelay = 1;
    private const float LongestDelay = 600;

    private List<SignedOut>? _all;
    private bool _isSending;
    private float _nextAttempt;
    private float _delay = FirstDelay;

    /// <param name="Token">That of the device when they left: it may have another one since.</param>
    private sealed record SignedOut(string User, string Token);

    private List<SignedOut> All => _all ??= Read();

    /// <summary>At once, so that it goes out before whatever the next learner asks for.</summary>
    /// <param name="user">Empty if nobody was signed in.</param>
    public async Task<bool> Send(string user)
    {
        var learner = new SignedOut(user, AppSettings.Persistent.DeviceSessionToken);
        if (user.Length > 0)
        {
            All.Add(learner);
            Save();
        }
        (_delay, _nextAttempt, _isSending) = (FirstDelay, 0, true);
        bool isKnown = await Tell(learner);
        _isSending = false;
        return isKnown;
    }

    /// <param name="gameTime">Seconds.</param>
    public void Update(float gameTime)
    {
        if (gameTime < _nextAttempt || _isSending || All.Count == 0 || !AppSettings.Features.Internet)
            return;
        _nextAttempt = gameTime + _delay;
        _delay = Math.Min(_delay * 2, LongestDelay);
        SendAll().Forget("Telling who has signed out");
    }

    private static List<SignedOut> Read()
    {
        try
        {
            return JsonConvert.DeserializeObject<List<SignedOut>>(SecurePlayerPrefs.GetString(LastingEntries.MissedSignOuts)) ?? [];
        }
        catch (JsonException error)
        {
            MVLogger.Error("Reporting", "Who has signed out cannot be read", error);
            return [];
        }
    }

    private async Task SendAll()
    {
        _isSending = true;
        foreach (var learner in All.ToList())
            await Tell(learner);
        _isSending = false;
    }

    private async Task<bool> Tell(SignedOut learner)
    {
        string uri = $"users/{Uri.EscapeDataString(learner.User)}/app-logout";
        var reply = await DirectCalls.Post(uri, RequestHeaders.Full(learner.Token));
        if (!reply.HasArrived)
            MVLogger.Warning("Reporting", $"{uri} failed: {reply.Message}");
        bool isUnknown = reply.Status is 401 or 403 or 404 or 410; // They or the token are gone there already.
        if ((reply.HasArrived || isUnknown || reply.IsRefused) && All.Remove(learner))
            Save();
        return reply.HasArrived;
    }

    private void Save()
    {
        SecurePlayerPrefs.SetString(LastingEntries.MissedSignOuts, All.Count == 0 ? "" : JsonConvert.SerializeObject(All));
        SecurePlayerPrefs.Save();
    }
}
