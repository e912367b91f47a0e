using Mirevo.Backend.Client;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Saving;

namespace Mirevo.Sessions.Reporting;

/// <content>How they get to the backend.</content>
internal sealed partial class MissedSessions
{
    private async Task SendAll()
    {
        var accounts = new Dictionary<string, List<Session>?>();
        foreach (var session in All.Where(static one => !one.IsOnTheWay).ToList())
        {
            if (!AppSettings.CanReport
                || !await IsCompared(session, accounts)
                || !await TryStart(session)
                || !await TrySendState(session))
            {
                continue;
            }
            _delay = FirstDelay;
            events.Return([.. session.Events.Select(item => item with { SessionID = session.ID })]);
            All.Remove(session);
            events.Keep(); // First, so that the events are in one of the two places whatever happens.
            Save();
        }
    }

    /// <summary>The learner may have come further on another computer while this one had no connection. Then that stays.</summary>
    /// <param name="accounts">How far learners are by what their accounts have answered; null for no answer.</param>
    /// <returns>False if the account does not answer, or there is nothing left to tell it.</returns>
    private async Task<bool> IsCompared(MissedSession session, Dictionary<string, List<Session>?> accounts)
    {
        if (session.Start.User is not { Length: > 0 } user)
            return true;
        if (!accounts.TryGetValue(user, out var known))
            accounts[user] = known = await ProfileExchange.ReadSessions(user);
        if (known is null)
            return false;
        if (session.Read() is not { } missed)
            return true;
        if (!known.Exists(one => LocalSessionID.Of(one) == LocalSessionID.Of(missed) && one.CountsOver(missed)))
        {
            known.Add(missed);
            return true;
        }
        session.Snapshot = null;
        if (session is not { Events: [], Skipped: null })
            return true;
        All.Remove(session);
        Save();
        return false;
    }

    private async Task<bool> TryStart(MissedSession session)
    {
        if (session.ID is not null)
            return true;
        var reply = await DirectCalls.Post(PostSessionRequest.Url(), RequestHeaders.Full(), session.Start);
        var (answer, problem) = reply.Read<PostSessionResponse>();
        if (answer?.SessionID is not { Length: > 0 } id)
        {
            MVLogger.Warning("Reporting", $"A missed session of {session.Start.Module} {(reply.IsRefused ? "was refused" : "waits")}: {problem}");
            if (reply.IsRefused)
                All.Remove(session);
            return false;
        }
        session.ID = id;
        OnStarted?.Invoke(session);
        Save();
        return true;
    }

    private static async Task<bool> TrySendState(MissedSession session)
    {
        // The learner may go on meanwhile: then there is something newer.
        while (session.Snapshot is { } snapshot)
        {
            if (!await TryPost(session, new PostSessionStateRequest(session.SnapshotWithID(), Skipped: false)))
                return false;
            if (session.Snapshot == snapshot)
                session.Snapshot = null;
        }
        while (session.Skipped is { } skipped)
        {
            if (!await TryPost(session, new PostSessionStateRequest(Snapshot: null, skipped)))
                return false;
            if (session.Skipped == skipped)
                session.Skipped = null;
        }
        return true;
    }

    private static async Task<bool> TryPost(MissedSession session, PostSessionStateRequest state)
    {
        var reply = await DirectCalls.Post(PostSessionStateRequest.Url(session.ID!), RequestHeaders.Full(), state);
        return reply.HasArrived || reply.IsRefused;
    }
}
