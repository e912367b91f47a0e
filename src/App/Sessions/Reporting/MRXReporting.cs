using Mirevo.Backend.Client;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Saving;
using Mirevo.StepGraph;

namespace Mirevo.Sessions.Reporting;

/// <summary>
/// Reports to the regional backend: sessions at once, learning events in batches. Where <see cref="AppSettings.KeepsLearnerDataHere"/>
/// is set, nothing of that goes out, now or later.
/// </summary>
public sealed class MRXReporting : IReporting
{
    private readonly Clock _clock = World.Current.Clock;
    private readonly EventOutbox _events = new();
    private readonly MissedSessions _missed;
    private readonly MissedSignOuts _signOuts = new();
    private string _currentSessionID = "";

    /// <summary>The current session while the backend does not know it.</summary>
    private MissedSession? _unknown;

    /// <summary>The start of the current session while the backend has not answered.</summary>
    private PostSessionRequest? _awaited;

    public MRXReporting()
    {
        _missed = new MissedSessions(_events);
        _missed.OnStarted += GoOnWith;
    }

    public string Name => "mirevo";

    private static UserProfile? User => UserProfileManager.Instance?.UserProfile;

    // Stands still in a hard pause, and so do the batches.
    private float GameTime => (float)_clock.Time;

    public string GetCurrentSession() => _currentSessionID;

    public string GetCurrentUser() => User?.ID ?? "";

    public string GetCurrentUserName() => User?.DisplayName ?? "";

    public string GetLastError() => "";

    /// <summary>The account has signed in at the backend already. A password is nothing that it can check.</summary>
    public void SignIn(string name, string password, string context, Action<ResultCode>? callback)
    {
        Note("Login");
        callback?.Invoke(password.Length == 0 ? ResultCode.Ok : ResultCode.Fail);
    }

    public void SignOut()
    {
        Note("Logout");
        ForgetSession();
        SignOutAsync(GetCurrentUser()).Forget("Signing out");
    }

    /// <summary>What happens from now on belongs to no session, as somebody else may be here.</summary>
    public void ForgetSession() => (_currentSessionID, _unknown, _awaited) = ("", null, null);

    /// <summary>A session whose start fails has no id, and never that of the session before it.</summary>
    public void StartSession(string moduleID, string? unitID, string? assignmentID, Action<ResultCode, string>? callback)
    {
        bool skipped = User?.ModuleProgression.IsSkipped(moduleID, unitID, assignmentID) ?? false;
        var start = new PostSessionRequest(
            User?.ID, moduleID, $"{AppSettings.Platform}", User?.UserSessionConfig.ClassLearnerId, assignmentID, unitID, skipped);
        if (!skipped)
        {
            ForgetSession();
            _awaited = start;
        }
        if (AppSettings.KeepsLearnerDataHere)
        {
            callback?.Invoke(ResultCode.Fail, "");
            return;
        }
        if (AppSettings.Features.Internet)
        {
            StartAsync(start, callback).Forget("Starting a session");
            return;
        }
        Miss(start);
        callback?.Invoke(FailOffline(), "");
    }

    public void ResumeSession(string sessionID, Action<ResultCode>? callback)
    {
        Note($"ResumeSession {sessionID}");
        (_currentSessionID, _unknown, _awaited) = (sessionID, null, null);
        callback?.Invoke(ResultCode.Ok);
    }

    public void Checkpoint(string name, int completionPercentage, string saveState, Action<ResultCode>? callback)
    {
        if (AppSettings.KeepsLearnerDataHere)
        {
            callback?.Invoke(ResultCode.Fail);
            return;
        }
        if (_unknown is null)
        {
            SendSnapshot(saveState, callback);
            return;
        }
        _unknown.Snapshot = saveState;
        _missed.Change(_unknown);
        _missed.Save();
        callback?.Invoke(ResultCode.Fail);
    }

    public void UpdateSkippedSessionState(bool skipped, string sessionID, Action<ResultCode>? callback)
    {
        if (AppSettings.KeepsLearnerDataHere)
            callback?.Invoke(ResultCode.Fail);
        else
            PostState(sessionID, new PostSessionStateRequest(Snapshot: null, skipped), $" skipped: {skipped}", callback);
    }

    /// <summary>Without a connection the event waits for one; the caller still hears that it did not arrive.</summary>
    public void PostEvent(Verbs verb, string? subject, string meta, string? customisation, Action<ResultCode>? callback)
    {
        if (AppSettings.KeepsLearnerDataHere)
        {
            callback?.Invoke(ResultCode.Fail);
            return;
        }
        Note($"PostEvent {verb}, {subject}");
        bool isInside = StepSequencer.Instance is { InsideContent: true };
        Add(new Event
        {
            Time = new DateTimeOffset(_clock.UtcNow).ToUnixTimeMilliseconds(),
            Verb = TextUtils.CamelCase(verb.ToString()),
            Subject = subject ?? "",
            Customisation = customisation,
            Meta = meta,
            ClassLearner = User?.UserSessionConfig.ClassLearnerId,
            Assignment = isInside ? ContentTracker.Current.SelectedAssignmentID : null,
            Unit = isInside ? ContentTracker.Current.SelectedUniquePathwayUnitID : null,
            SessionID = _currentSessionID,
        });
        callback?.Invoke(AppSettings.Features.Internet ? ResultCode.Ok : FailOffline());
    }

    public void CompleteSession(string moduleID, Action<ResultCode>? callback) => Flush(callback);

    public void TerminateSession(string moduleID, Action<ResultCode>? callback) => callback?.Invoke(ResultCode.Ok);

    public void Update()
    {
        _events.Update(GameTime);
        _missed.Update(GameTime);
        _signOuts.Update(GameTime);
    }

    /// <summary>Tells the backend what it has missed, so that its answers hold that too.</summary>
    public Task SendMissed() => _missed.Send();

    /// <summary>Something that a learner did is only on this computer. It is sent later, whoever is here then.</summary>
    public bool HasMissed(string userID) => _missed.HasAnyOf(userID);

    /// <summary>Something of the same unit is only on this computer.</summary>
    public bool HasMissed(Session session) => _missed.HasAnyOf(session);

    /// <summary>What a learner did that is only on this computer so far.</summary>
    public List<Session> ReadMissed(string userID) => _missed.ReadAllOf(userID);

    /// <summary>For a session with which the learner's account may not be as far.</summary>
    public void SendLater(Session session)
    {
        if (!AppSettings.KeepsLearnerDataHere)
            _missed.Add(session);
    }

    /// <summary>Tells whether the learner leaves the session's unit out, again and again until the backend knows.</summary>
    public void SendSkipped(Session session)
    {
        if (AppSettings.KeepsLearnerDataHere)
            return;
        var waiting = _missed.AddSkipped(session);
        if (string.IsNullOrEmpty(session.ID))
            return;
        waiting.IsOnTheWay = true;
        ReportingManager.Handler.UpdateSkippedSessionState(
            session.Skipped, session.ID, result => _missed.Settle(waiting, result == ResultCode.Ok));
    }

    public void Flush(Action<ResultCode>? callback)
    {
        _events.Flush(GameTime);
        callback?.Invoke(ResultCode.Ok);
    }

    /// <summary>Puts what waits where the next start finds it.</summary>
    public void Keep()
    {
        _events.Keep();
        _missed.Save();
    }

    /// <summary>Also keeps what nobody has confirmed yet: rather twice than never.</summary>
    public void KeepAll()
    {
        _events.KeepAll();
        _missed.Save();
    }

    private static void Note(string text) => MVLogger.Log($"MRXReporting: {text}", LogClassification.Network);

    private static ResultCode FailOffline()
    {
        MVLogger.Warning("Reporting", "There is no connection to the backend");
        return ResultCode.Fail;
    }

    private static void PostState(
        string sessionID, PostSessionStateRequest state, string details, Action<ResultCode>? callback) =>
        Post(PostSessionStateRequest.Url(sessionID), state, result =>
        {
            Note($"PostSessionState {sessionID}{details}");
            callback?.Invoke(result);
        });

    private static void Post(string uri, object? body, Action<ResultCode> callback) =>
        PostAsync(uri, body, callback).Forget(uri);

    private static async Task PostAsync(string uri, object? body, Action<ResultCode> callback)
    {
        var reply = await DirectCalls.Post(uri, RequestHeaders.Full(), body);
        if (!reply.HasArrived)
            MVLogger.Warning("Reporting", $"{uri} failed: {reply.Message}");
        callback(reply.HasArrived ? ResultCode.Ok : ResultCode.Fail);
    }

    /// <summary>The newest one comes again later if it does not arrive, also if the application is killed before that is known.</summary>
    private void SendSnapshot(string snapshot, Action<ResultCode>? callback)
    {
        string id = _currentSessionID;
        _missed.DropSnapshot(id);
        MissedSession? kept = null;
        if (ScenarioManager.Instance?.CurrentSession is { } session && session.ID == id)
        {
            kept = MissedSession.Of(session, snapshot);
            kept.IsOnTheWay = true;
            _missed.Add(kept);
        }
        PostState(id, new PostSessionStateRequest(snapshot, Skipped: false), "", result =>
        {
            if (kept is not null)
                _missed.Settle(kept, result == ResultCode.Ok);
            callback?.Invoke(result);
        });
    }

    private void Add(Event item)
    {
        if (_unknown is null)
        {
            _events.Add(item);
            return;
        }
        _unknown.Events.Add(item);
        _missed.Change(_unknown);
    }

    /// <summary>The backend knows a session at last. Whoever goes on with it here must not begin another one there.</summary>
    private void GoOnWith(MissedSession started)
    {
        if (_unknown == started)
            (_currentSessionID, _unknown) = (started.ID!, null);
        var start = started.Start;
        if (start.User != User?.ID || _awaited?.IsOfSameUnit(start) == true || !_missed.IsNewest(started))
            return;
        var saved = ScenarioManager.Instance?.GetSession(new LocalSessionID(start.Module, start.Assignment, start.Unit));
        if (saved is null || !string.IsNullOrEmpty(saved.ID))
            return;
        saved.ID = started.ID;
        ScenarioManager.SaveSessionToLocalStorage(saved);
    }

    private async Task SignOutAsync(string user) => Note($"Logout {(await _signOuts.Send(user) ? "success" : "failed")}");

    /// <summary>What happens in the current session waits with it.</summary>
    private void Miss(PostSessionRequest start)
    {
        var missed = _missed.Add(start);
        if (ReferenceEquals(_awaited, start))
            (_unknown, _awaited) = (missed, null);
    }

    /// <summary>Meanwhile the learner may have left the unit, and somebody else may be here: the answer is not for them.</summary>
    private async Task StartAsync(PostSessionRequest start, Action<ResultCode, string>? callback)
    {
        var reply = await DirectCalls.Post(PostSessionRequest.Url(), RequestHeaders.Full(), start);
        var (answer, problem) = reply.Read<PostSessionResponse>();
        if (answer?.SessionID is { Length: > 0 } id)
        {
            if (ReferenceEquals(_awaited, start))
                (_currentSessionID, _awaited) = (id, null);
            Note($"StartSession {id} : module {start.Module} with user {start.User} & classLearner {start.ClassLearner}");
            callback?.Invoke(ResultCode.Ok, id);
            return;
        }
        MVLogger.Warning("Reporting", $"The session of {start.Module} could not start: {problem}");
        Miss(start);
        callback?.Invoke(ResultCode.Fail, "");
    }
}
