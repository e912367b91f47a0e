namespace Mirevo.Sessions.Reporting;

/// <summary>Reports whose answer is waited for. They give true if all is well.</summary>
public static class ReportingTasks
{
    public static Task<bool> StartSession(string moduleID, string? unitID, string? assignmentID) =>
        Run(answer => ReportingManager.Handler.StartSession(moduleID, unitID, assignmentID, answer));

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
