using Mirevo.Sessions.Reporting;

namespace Mirevo.Sessions.Steps;

/// <summary>Sends the backend how far a session is, so that it can be continued on another device.</summary>
internal static class CheckpointReport
{
    /// <summary>Nobody waits for the answer.</summary>
    public static void Send(Session session, string name, int percentage) => ReportingManager.Handler.Checkpoint(
        name, percentage, Session.ToJson(session), result => MVLogger.Log(
            result == ResultCode.Ok ? "Checkpoint save OK" : "Checkpoint save failed", LogClassification.Network));
}
