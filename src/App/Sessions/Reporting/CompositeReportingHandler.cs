/*
 * Fans reporting calls out through Tell, which gives the caller's callback to the primary handler
 * and null to the additional ones, so a caller gets no answers from the latter. Questions about
 * the session, the user or the last error go to the primary handler alone and yield an empty
 * string while there is none. Handlers can be registered in either order. Until a primary one is
 * set, calls still reach the additional handlers, but a waiting callback gets Fail at once.
 */
namespace Mirevo.Sessions.Reporting;

/// <summary>
/// Passes every call on to one primary handler, whose answers count, and then to further ones, which are only told.
/// </summary>
public sealed class CompositeReportingHandler : IReporting
{
    private readonly List<IReporting> _additional = [];
    private IReporting? _primary;

    public string Name => _primary?.Name ?? "CompositeHandler";

    public void SetPrimaryHandler(IReporting handler) => _primary = handler;

    public void AddHandler(IReporting handler)
    {
        // The name is the key: a second handler with the same name is logged and dropped, and the
        // first one stays.
        if (GetAdditionalHandler(handler.Name) is null)
            _additional.Add(handler);
        else
            MVLogger.Log($"[CompositeReportingHandler] Handler '{handler.Name}' already registered, skipping duplicate");
    }

    /// <summary>
    /// Searches the additional handlers only, by exact, case-sensitive name; the primary handler is
    /// not found here, whereas HasHandler counts it too.
    /// </summary>
    public IReporting? GetAdditionalHandler(string name) => _additional.Find(handler => handler.Name == name);

    public bool HasHandler(string name) => _primary?.Name == name || GetAdditionalHandler(name) is not null;

    public string GetCurrentSession() => _primary?.GetCurrentSession() ?? "";

    public string GetCurrentUser() => _primary?.GetCurrentUser() ?? "";

    public string GetCurrentUserName() => _primary?.GetCurrentUserName() ?? "";

    public string GetLastError() => _primary?.GetLastError() ?? "";

    public void SignIn(string name, string password, string context, Action<ResultCode>? callback)
    {
        Log($"Signed in as {name}"); // The context carries the session token: it stays out.
        Tell(callback, (handler, answer) => handler.SignIn(name, password, context, answer));
    }

    public void SignOut()
    {
        Log("Signed out");
        Tell(null, static (handler, _) => handler.SignOut());
    }

    public void StartSession(string moduleID, string? unitID, string? assignmentID, Action<ResultCode, string>? callback)
    {
        Log($"Started session for module {moduleID} with unit {unitID} and assignment {assignmentID}");
        string started = "";
        // Tell knows only callbacks with a result, so the id travels in the captured variable.
        // Without a primary handler it is still empty, and the caller gets Fail and "".
        Action<ResultCode>? tell = callback is null ? null : result => callback(result, started);
        Tell(tell, (handler, answer) => handler.StartSession(moduleID, unitID, assignmentID, answer is null ? null : (result, id) =>
        {
            // Must be set before the answer is given, because that call reads it to pass the id
            // on.
            started = id;
            answer(result);
        }));
    }

    public void ResumeSession(string sessionID, Action<ResultCode>? callback)
    {
        Log($"Resumed session {sessionID}");
        Tell(callback, (handler, answer) => handler.ResumeSession(sessionID, answer));
    }

    public void Checkpoint(string name, int completionPercentage, string saveState, Action<ResultCode>? callback)
    {
        Log($"Posted checkpoint {name} with completion percentage {completionPercentage}");
        Tell(callback, (handler, answer) => handler.Checkpoint(name, completionPercentage, saveState, answer));
    }

    public void UpdateSkippedSessionState(bool skipped, string sessionID, Action<ResultCode>? callback) =>
        Tell(callback, (handler, answer) => handler.UpdateSkippedSessionState(skipped, sessionID, answer));

    public void PostEvent(Verbs verb, string? subject, string meta, string? customisation, Action<ResultCode>? callback)
    {
        // Only the log depends on the verb: events with other verbs leave no line here but still
        // reach the handlers.
        if (verb == Verbs.Passed)
            Log($"Posted event {verb} for {subject} and meta: {meta} and customisation: {customisation ?? "null"}");
        Tell(callback, (handler, answer) => handler.PostEvent(verb, subject, meta, customisation, answer));
    }

    public void CompleteSession(string moduleID, Action<ResultCode>? callback)
    {
        Log($"Completed session for module {moduleID}");
        Tell(callback, (handler, answer) => handler.CompleteSession(moduleID, answer));
    }

    public void TerminateSession(string moduleID, Action<ResultCode>? callback)
    {
        Log($"Terminated session for module {moduleID}");
        Tell(callback, (handler, answer) => handler.TerminateSession(moduleID, answer));
    }

    public void Flush(Action<ResultCode>? callback)
    {
        Log("Flushed reporting");
        Tell(callback, static (handler, answer) => handler.Flush(answer));
    }

    public void Update()
    {
        _primary?.Update();
        foreach (var handler in _additional)
            handler.Update();
    }

    /// <summary>
    /// Callers log before they pass a call on, so "Completed session" shows that the call was made,
    /// not that a handler succeeded.
    /// </summary>
    private static void Log(string text) =>
        MVLogger.Log($"[CompositeReportingHandler] {text}", LogClassification.Network);

    private void Tell(Action<ResultCode>? callback, Action<IReporting, Action<ResultCode>?> call)
    {
        if (_primary is not null)
            call(_primary, callback);
        else
            callback?.Invoke(ResultCode.Fail); // Whoever waits for an answer must not wait for ever.
        // Runs after the primary handler's call, in order of registration. If that handler answers
        // at once, the callback has already run by now. A handler must not call AddHandler from
        // here, as changing the list during the loop makes it throw.
        foreach (var handler in _additional)
            call(handler, null);
    }
}
