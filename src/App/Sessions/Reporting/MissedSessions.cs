using Mirevo.Backend.Client;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Profiles;
using Newtonsoft.Json;

namespace Mirevo.Sessions.Reporting;

/// <summary>
/// Sends sessions later whose start did not reach the backend: start, newest snapshot and events, in this order. Until then
/// they lie enciphered in the preferences, where they outlive the application and whoever signs out.
/// </summary>
/// <param name="events">Gets a session's events once that has its id.</param>
internal sealed class MissedSessions(EventOutbox events)
{
    private const float SaveInterval = 3;
    private const float FirstDelay = 30;
    private const float LongestDelay = 3600;

    private List<MissedSession>? _all;
    private Task? _sending;
    private bool _isChanged;
    private float _nextSave;
    private float _nextAttempt = FirstDelay;
    private float _delay = FirstDelay;

    /// <summary>The backend knows the session now.</summary>
    public event Action<MissedSession>? OnStarted;

    private List<MissedSession> All => _all ??= Read();

    public MissedSession Add(PostSessionRequest start)
    {
        var session = new MissedSession { Start = start, Snapshot = TakeSnapshot(start) };
        Add(session);
        return session;
    }

    public void Add(MissedSession session)
    {
        All.Add(session);
        _delay = FirstDelay;
        Save();
    }

    /// <summary>What a learner did that the backend does not know.</summary>
    public List<Session> ReadAllOf(string userID) =>
        [.. All.Where(one => one.Start.User == userID).Select(static one => one.Read()).OfType<Session>()];

    /// <summary>The backend does not know yet how far a learner is somewhere.</summary>
    public bool HasAnyOf(string userID) => All.Exists(one => one.Start.User == userID);

    /// <summary>A snapshot that was on its way has arrived, or has to come again.</summary>
    public void Settle(MissedSession session, bool hasArrived)
    {
        session.IsOnTheWay = false;
        if (hasArrived || session.Snapshot is null)
            All.Remove(session);
        Save();
    }

    /// <summary>The learner has not begun the unit anew since, as far as that was missed.</summary>
    public bool IsNewest(MissedSession session) => All.FindLast(one => one.Start.IsOfSameUnit(session.Start)) == session;

    /// <summary>A newer snapshot is on its way.</summary>
    public void DropSnapshot(string id)
    {
        foreach (var one in All.Where(one => one.ID == id))
            one.Snapshot = null;
    }

    /// <summary>
    /// A later play-through of a unit goes on from the snapshot of a missed one, which must not come after its own.
    /// </summary>
    public string? TakeSnapshot(PostSessionRequest start)
    {
        string? newest = null;
        foreach (var one in All.Where(one => !one.IsOnTheWay && one.IsOfSameUnit(start)))
        {
            newest = one.Snapshot ?? newest;
            one.Snapshot = null;
            _isChanged = true;
        }
        return newest;
    }

    /// <summary>Something was added to a session.</summary>
    public void Change() => _isChanged = true;

    /// <param name="gameTime">Seconds.</param>
    public void Update(float gameTime)
    {
        if (_isChanged && gameTime >= _nextSave)
        {
            _nextSave = gameTime + SaveInterval;
            Save();
        }
        if (gameTime < _nextAttempt || All.Count == 0 || !AppSettings.CanReport)
            return;
        _nextAttempt = gameTime + _delay;
        _delay = Math.Min(_delay * 2, LongestDelay);
        Send().Forget("Sending missed sessions");
    }

    /// <summary>Sends what can be sent now.</summary>
    public Task Send() => _sending is { IsCompleted: false } ? _sending : _sending = SendAll();

    public void Save()
    {
        if (_all is null)
            return;
        _isChanged = false;
        SecurePlayerPrefs.SetString(LastingEntries.MissedSessions, _all.Count == 0 ? "" : JsonConvert.SerializeObject(_all));
        SecurePlayerPrefs.Save();
    }

    private static List<MissedSession> Read()
    {
        string stored = SecurePlayerPrefs.GetString(LastingEntries.MissedSessions);
        try
        {
            return JsonConvert.DeserializeObject<List<MissedSession>>(stored) ?? [];
        }
        catch (JsonException error)
        {
            Log.Error("Reporting", "The missed sessions cannot be read and are kept aside", error);
            SecurePlayerPrefs.SetString($"{LastingEntries.MissedSessions}_DAMAGED", stored);
            return [];
        }
    }

    private async Task SendAll()
    {
        foreach (var session in All.Where(static one => !one.IsOnTheWay).ToList())
        {
            if (!AppSettings.CanReport || !await IsWanted(session) || !await TryStart(session) || !await TrySendSnapshot(session))
                continue;
            _delay = FirstDelay;
            events.Return([.. session.Events.Select(item => item with { SessionID = session.ID })]);
            All.Remove(session);
            events.Keep(); // First, so that the events are in one of the two places whatever happens.
            Save();
        }
    }

    /// <summary>
    /// The account may be further. It shows the newest session of a unit, so less practice would hide more; and the learner may have
    /// gone on with a session on another computer, while this one had no connection.
    /// </summary>
    private async Task<bool> IsWanted(MissedSession session)
    {
        bool mayBeKnown = session.IsUnsure || session.ID is not null;
        if (!mayBeKnown || string.IsNullOrEmpty(session.Start.User) || session.Read() is not { } missed)
            return true;
        var known = await ProfileExchange.ReadSessions(session.Start.User);
        if (!session.IsUnsure)
        {
            if (known?.Exists(one => one.ID == missed.ID && one.SecondsPlayed > missed.SecondsPlayed) == true)
                session.Snapshot = null;
            return true;
        }
        if (known is null)
            return false;
        session.IsUnsure = false;
        if (!ProfileExchange.IsAsFar(known, missed))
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
        Save();
        OnStarted?.Invoke(session);
        return true;
    }

    private static async Task<bool> TrySendSnapshot(MissedSession session)
    {
        while (session.Snapshot is { } snapshot)
        {
            var state = new PostSessionStateRequest(session.SnapshotWithID(), Skipped: false);
            var reply = await DirectCalls.Post(PostSessionStateRequest.Url(session.ID!), RequestHeaders.Full(), state);
            if (!reply.HasArrived && !reply.IsRefused)
                return false;
            if (session.Snapshot == snapshot) // Else the learner has come further meanwhile.
                session.Snapshot = null;
        }
        return true;
    }
}
