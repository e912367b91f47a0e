namespace Mirevo.Sessions.Reporting;

public enum ResultCode
{
    Ok,
    Fail,
}

/// <summary>
/// A place to which learning is reported. Everything returns at once; an answer that takes time comes through the
/// callback, on the main thread.
/// </summary>
public interface IReporting
{
    string Name { get; }

    /// <summary>The backend's id of the session in progress; empty if there is none.</summary>
    string GetCurrentSession();

    string GetCurrentUser();

    string GetCurrentUserName();

    string GetLastError();

    void SignIn(string name, string password, string context, Action<ResultCode>? callback);

    void SignOut();

    /// <summary>For a unit that the learner leaves out this only notes that: the current session goes on.</summary>
    /// <param name="callback">Also gets the backend's id of the session, which is empty after a failure.</param>
    void StartSession(string moduleID, string? unitID, string? assignmentID, Action<ResultCode, string>? callback);

    void ResumeSession(string sessionID, Action<ResultCode>? callback);

    void Checkpoint(string name, int completionPercentage, string saveState, Action<ResultCode>? callback);

    void UpdateSkippedSessionState(bool skipped, string sessionID, Action<ResultCode>? callback);

    /// <param name="meta">The event's payload as JSON.</param>
    void PostEvent(Verbs verb, string? subject, string meta, string? customisation, Action<ResultCode>? callback);

    void CompleteSession(string moduleID, Action<ResultCode>? callback);

    void TerminateSession(string moduleID, Action<ResultCode>? callback);

    /// <summary>Once a frame.</summary>
    void Update();

    /// <summary>Sends what waits without waiting for its time.</summary>
    void Flush(Action<ResultCode>? callback);
}
