namespace Mirevo.Backend.Client;

/// <summary>The one failure that callers must handle themselves: the backend wants a newer application.</summary>
public sealed class RequestFailure(RestReply reply) : Exception(reply.Message)
{
    public const int UpgradeRequired = 426;

    public RestReply Reply { get; } = reply;
}
