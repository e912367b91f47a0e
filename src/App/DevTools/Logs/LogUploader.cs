using Mirevo.Backend.Client;
using Mirevo.Backend.Endpoints;

namespace Mirevo.DevTools.Logs;

/// <summary>Sends a part of the log to the makers' web platform.</summary>
public static class LogUploader
{
    /// <param name="logText">Tells how it goes.</param>
    public static async Task SubmitLogToMirevoDesk(string log, ScrollableTextDisplayUI logText)
    {
        logText.Tell("Please Wait..");
        var reply = await DirectCalls.Put(
            DebugTranscriptUpload.Url(),
            RequestHeaders.Full(),
            new DebugTranscriptUpload(log, AppSettings.BuildVersion, $"{AppSettings.Platform}"));
        if (!logText.Exists())
            return; // Nobody looks any longer.
        logText.Tell(reply.Succeeded
            ? "Upload complete. Please see the log on the developer tab on Mirevo Desk"
            : "Uploaded Failed. Please contact a member of the development team");
        logText.Tell("Finished");
    }
}
