namespace Mirevo.Sessions.Reporting;

/// <summary>Reports whose answer is waited for. They give true if all is well.</summary>
public static class ReportingTasks
{
    /// <returns>The backend's id of the session; null if it did not start there.</returns>
    public static Task<string?> StartSession(string moduleID, string? unitID, string? assignmentID)
    {
        var answer = new TaskCompletionSource<string?>(TaskCreationOptions.RunContinuationsAsynchronously);
        ReportingManager.Handler.StartSession(
            moduleID, unitID, assignmentID, (result, id) => answer.TrySetResult(result == ResultCode.Ok ? id : null));
        return answer.Task;
    }

    public static Task<bool> ResumeSession(string sessionID) =>
        Run(answer => ReportingManager.Handler.ResumeSession(sessionID, answer));

    public static Task<bool> CompleteSession(string moduleID) =>
        Run(answer => ReportingManager.Handler.CompleteSession(moduleID, answer));

    private static Task<bool> Run(Action<Action<ResultCode>> report)
    {
        var answer = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        report(result => answer.TrySetResult(result == ResultCode.Ok));
        return answer.Task;
    }
}
