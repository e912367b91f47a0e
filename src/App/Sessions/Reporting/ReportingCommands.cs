/*
 * Registers a console command that sends a trial session through the application's own reporting
 * handler and logs the result. Register starts Run without awaiting it; Run awaits the new
 * session's id, then reports its state and two events under it. Whether or not the start succeeds,
 * the session that was current before is resumed at the end.
 */
using Mirevo.Engine;
using Mirevo.Engine.Timing;

namespace Mirevo.Sessions.Reporting;

/// <summary>Lets developers see from the console whether reports arrive.</summary>
internal static class ReportingCommands
{
    public static void Register(DeveloperConsole console) =>
        console.Register("TESTREPORTING", "Report a session of a unit, its state and two events to the backend", 1, arguments =>
            Run(arguments[0]).Forget("Testing the reports"));

    private static async Task Run(string moduleID)
    {
        var handler = ReportingManager.Handler;
        string playing = handler.GetCurrentSession();
        if (await ReportingTasks.StartSession(moduleID, unitID: null, assignmentID: null) is { } session)
        {
            // Without a snapshot, which would replace the learner's progress.
            handler.UpdateSkippedSessionState(skipped: false, session, Show);
            // Post takes no session id, so both events have to go out before the earlier session
            // is resumed below.
            ReportingManager.Post(Verbs.Read, "console", new ReadEvent("console"));
            ReportingManager.Post(Verbs.Clicked, "console", new ClickedEvent("console"));
            handler.Flush(callback: null);
        }
        else
        {
            Show(ResultCode.Fail);
        }
        handler.ResumeSession(playing, callback: null);
    }

    private static void Show(ResultCode result) => Log.Info("Console", $"The session's state was reported: {result}");
}
