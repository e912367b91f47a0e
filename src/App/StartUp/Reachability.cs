using Mirevo.Core.Errors;
using Mirevo.Voice.Diagnostics;

namespace Mirevo.StartUp;

/// <summary>Finds out at the start whether the application can work.</summary>
/// <param name="ErrorCode">Null if all is well.</param>
/// <param name="Detail">What the check found, for the report.</param>
public sealed record Reachability(string? ErrorCode, string Detail = "")
{
    /// <summary>Milliseconds after the first one.</summary>
    private const int SecondAttempt = 1000;

    public static async Task<Reachability> Check()
    {
        if (!InAppDiagnosticTests.InternetCheck().Ok)
            return new Reachability(ErrorConsts.STARTUP_NO_INTERNET, "There is no network");
        var storage = await InAppDiagnosticTests.CloudStoragePingCheck(CancellationToken.None);
        if (!storage.Ok)
        {
            // A single answer that gets lost is no reason to end the start.
            await MVAsyncUtilities.Delay(SecondAttempt);
            storage = await InAppDiagnosticTests.CloudStoragePingCheck(CancellationToken.None);
        }
        return storage.Ok
            ? new Reachability(ErrorCode: null)
            : new Reachability(ErrorConsts.STARTUP_SERVER_UNREACHABLE, storage.AdvancedReason ?? "");
    }
}
