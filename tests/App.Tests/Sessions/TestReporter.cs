/*
 * Takes the place of a reporting service and turns the calls into short lines in Told, which tests
 * compare literally. Calls that take a callback go through Answer, which records first and then
 * calls back: at once, or when AnswerAll is called if IsSlow was set. IsDown turns immediate
 * answers into failures. Session IDs are counted from server-1, so a test can tell by the number
 * how many starts have succeeded.
 */
using Mirevo.Sessions.Reporting;

namespace Mirevo.App.Tests.Sessions;

/// <summary>Answers at once, unless told otherwise, and remembers what it was told.</summary>
public sealed class TestReporter : IReporting
{
    private string _session = "";
    private int _sessions;
    private Action<ResultCode>? _late;

    public bool IsDown { get; set; }

    public bool IsSlow { get; set; }

    public List<string> Told { get; } = [];

    /// <summary>The session as it was sent last.</summary>
    public string State { get; private set; } = "";

    public string Name => "Test";

    public string GetCurrentSession() => _session;

    public string GetCurrentUser() => "";

    public string GetCurrentUserName() => "";

    public string GetLastError() => "";

    public void SignIn(string name, string password, string context, Action<ResultCode>? callback) => Answer("in", callback);

    public void SignOut() => Told.Add("out");

    public void StartSession(string moduleID, string? unitID, string? assignmentID, Action<ResultCode, string>? callback)
    {
        // A failed start neither counts nor replaces the current session: after server-1 and a
        // failure, the next success is server-2.
        if (!IsDown)
            _session = $"server-{++_sessions}";
        // Taken now, so that a late answer carries the ID of this start even if another follows or
        // IsDown changes meanwhile.
        string id = IsDown ? "" : _session;
        Answer($"start {moduleID}", result => callback?.Invoke(result, id));
    }

    public void ResumeSession(string sessionID, Action<ResultCode>? callback)
    {
        _session = sessionID;
        Answer($"resume {sessionID}", callback);
    }

    public void Checkpoint(string name, int completionPercentage, string saveState, Action<ResultCode>? callback)
    {
        // Set before answering and whatever IsDown says: it is what was sent, not what was
        // accepted.
        State = saveState;
        Answer($"checkpoint {name} {completionPercentage}", callback);
    }

    public void UpdateSkippedSessionState(bool skipped, string sessionID, Action<ResultCode>? callback) =>
        Answer($"skipped {sessionID} {skipped}", callback);

    public void PostEvent(Verbs verb, string? subject, string meta, string? customisation, Action<ResultCode>? callback) =>
        Answer($"{verb} {subject} {meta}", callback);

    public void CompleteSession(string moduleID, Action<ResultCode>? callback) => Answer($"complete {moduleID}", callback);

    public void TerminateSession(string moduleID, Action<ResultCode>? callback) => Answer($"end {moduleID}", callback);

    public void Update()
    {
    }

    public void Flush(Action<ResultCode>? callback) => Answer("flush", callback);

    /// <summary>Tells whoever waited while it was slow.</summary>
    public void AnswerAll()
    {
        // Cleared first, so that calls which the callbacks make are answered at once. Those who
        // waited get Ok even if IsDown is set.
        IsSlow = false;
        _late?.Invoke(ResultCode.Ok);
    }

    private void Answer(string what, Action<ResultCode>? callback)
    {
        Told.Add(what);
        // Slow takes precedence over down. A null callback leaves the waiting ones as they are.
        if (IsSlow)
            _late += callback;
        else
            callback?.Invoke(IsDown ? ResultCode.Fail : ResultCode.Ok);
    }
}
