using Mirevo.Backend.Client;
using Mirevo.Core.Errors;

namespace Mirevo.Backend;

/// <summary>Finds out at the start whether the application can work.</summary>
/// <param name="ErrorCode">Null if all is well.</param>
/// <param name="Detail">What the check found, for the report.</param>
public sealed record Reachability(string? ErrorCode, string Detail = "")
{
    public static async Task<Reachability> Check()
    {
        if (!AppSettings.Features.Internet)
            return new Reachability(ErrorConsts.STARTUP_NO_INTERNET, "There is no network");
        var reply = await DirectCalls.Get("builds/ping.json", []);
        return reply.Succeeded
            ? new Reachability(ErrorCode: null)
            : new Reachability(ErrorConsts.STARTUP_SERVER_UNREACHABLE, reply.Message);
    }
}
