using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Newtonsoft.Json;

namespace Mirevo.Sessions.Reporting;

/// <summary>
/// Sends sessions later whose start did not reach the backend: start, newest snapshot and events, in this order. Until then
/// they lie enciphered in the preferences, where they outlive the application and whoever signs out.
/// </summary>
/// <param name="events">Gets a session's events once that has its id.</param>
internal sealed partial class MissedSessions(EventOutbox events)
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
        var session = new MissedSession { Start = start };
        Add(session);
        return session;
    }

    public void Add(MissedSession session)
    {
        All.Add(session);
        _delay = FirstDelay;
        Save();
    }

    /// <summary>Of a session that waits already, the newer state goes out.</summary>
    public void Add(Session session)
    {
        var added = MissedSession.Of(session, Session.ToJson(session));
        if (All.Find(one => one.ID == added.ID && one.IsOfSameUnit(added.Start) && one.Read()?.IsFurtherThan(session) != true) is not { } known)
        {
            Add(added);
            return;
        }
        known.Snapshot = added.Snapshot;
        Save();
    }

    /// <summary>Only the newest word on whether a unit is left out goes out.</summary>
    public MissedSession AddSkipped(Session session)
    {
        var added = MissedSession.Of(session, snapshot: null);
        var same = All.FindAll(one => one.ID == added.ID && one.IsOfSameUnit(added.Start));
        same.ForEach(static one => one.Skipped = null);
        var unknown = added.ID is null ? same.LastOrDefault() : null; // The backend has to hear of the session first.
        (unknown ?? added).Skipped = session.Skipped;
        if (unknown is null)
            Add(added);
        else
            Save();
        return unknown ?? added;
    }

    /// <summary>What a learner did that the backend does not know.</summary>
    public List<Session> ReadAllOf(string userID) =>
        [.. All.Where(one => one.Start.User == userID).Select(static one => one.Read()).OfType<Session>()];

    /// <summary>The backend does not know yet how far a learner is somewhere.</summary>
    public bool HasAnyOf(string userID) => All.Exists(one => one.Start.User == userID);

    /// <summary>What was on its way has arrived, or has to come again.</summary>
    public void Settle(MissedSession session, bool hasArrived)
    {
        session.IsOnTheWay = false;
        if (hasArrived)
            All.Remove(session);
        Save();
    }

    /// <summary>The learner has not begun the unit anew since, as far as that was missed.</summary>
    public bool IsNewest(MissedSession session) => All.FindLast(one => one.Start.IsOfSameUnit(session.Start)) == session;

    /// <summary>Something of the unit waits.</summary>
    public bool HasAnyOf(Session session) => All.Exists(one => one.IsOfSameUnit(MissedSession.Of(session, null).Start));

    /// <summary>A newer snapshot is on its way.</summary>
    public void DropSnapshot(string id)
    {
        foreach (var one in All.Where(one => one.ID == id))
            one.Snapshot = null;
    }

    /// <summary>Something was added to a session, of which there may have been nothing left to tell.</summary>
    public void Change(MissedSession session)
    {
        if (!All.Contains(session))
            All.Add(session);
        _isChanged = true;
    }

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
        _all.RemoveAll(static one => one.IsDone);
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
}
