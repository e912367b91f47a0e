/*
 * Answers each reporting call that takes a callback with Ok, synchronously, before the call
 * returns. It holds no state, so calls may come in any order, and the session, user and error
 * getters give an empty string rather than null. A null callback is skipped.
 */
namespace Mirevo.Sessions.Reporting;

/// <summary>For platforms that report by themselves: everything is well, and nothing is done.</summary>
public class ThirdPartyIntegrationReporting : IReporting
{
    public string Name => nameof(ThirdPartyIntegrationReporting);

    public string GetCurrentSession() => "";

    public string GetCurrentUser() => "";

    public string GetCurrentUserName() => "";

    public string GetLastError() => "";

    /// <summary>
    /// The one member that a derived class can override; an override has to invoke the callback
    /// itself, or whoever waits for the answer gets none.
    /// </summary>
    public virtual void SignIn(string name, string password, string context, Action<ResultCode>? callback) =>
        callback?.Invoke(ResultCode.Ok);

    public void SignOut()
    {
    }

    /// <summary>
    /// The id is empty, not null: with this answer, ReportingTasks.StartSession gives "", which its
    /// callers take for a started session.
    /// </summary>
    public void StartSession(string moduleID, string? unitID, string? assignmentID, Action<ResultCode, string>? callback) =>
        callback?.Invoke(ResultCode.Ok, "");

    public void ResumeSession(string sessionID, Action<ResultCode>? callback) => callback?.Invoke(ResultCode.Ok);

    public void Checkpoint(string name, int completionPercentage, string saveState, Action<ResultCode>? callback) =>
        callback?.Invoke(ResultCode.Ok);

    public void UpdateSkippedSessionState(bool skipped, string sessionID, Action<ResultCode>? callback) =>
        callback?.Invoke(ResultCode.Ok);

    public void PostEvent(Verbs verb, string? subject, string meta, string? customisation, Action<ResultCode>? callback) =>
        callback?.Invoke(ResultCode.Ok);

    public void CompleteSession(string moduleID, Action<ResultCode>? callback) => callback?.Invoke(ResultCode.Ok);

    public void TerminateSession(string moduleID, Action<ResultCode>? callback) => callback?.Invoke(ResultCode.Ok);

    public void Update()
    {
    }

    public void Flush(Action<ResultCode>? callback) => callback?.Invoke(ResultCode.Ok);
}
