namespace Mirevo.Core.Settings;

/// <summary>Enciphered preferences that outlive a reset: what learners did, and the backend does not know yet.</summary>
public static class LastingEntries
{
    public const string WaitingEvents = "EVENTS_QUEUE";
    public const string UnconfirmedEvents = "EVENTS_UNCONFIRMED";
    public const string MissedSessions = "SESSIONS_MISSED";
    public const string MissedSignOuts = "SIGN_OUTS_MISSED";

    internal static IReadOnlyList<string> All { get; } = [WaitingEvents, UnconfirmedEvents, MissedSessions, MissedSignOuts];
}
