namespace Mirevo.Core.Settings;

/// <summary>Enciphered preferences that outlive a reset: what learners did, and the backend does not know yet.</summary>
public static class LastingEntries
{
    public const string WaitingEvents = "EVENTS_QUEUE";
    public const string UnconfirmedEvents = "EVENTS_UNCONFIRMED";
    public const string MissedSessions = "SESSIONS_MISSED";
    public const string MissedSignOuts = "SIGN_OUTS_MISSED";

    /// <summary>A plain one: the layout of the preferences. Without this and the next one, a start wipes all of them.</summary>
    public const string PreferencesVersion = "prefsVersion";

    /// <summary>A plain one: the deployment option to which the preferences belong.</summary>
    public const string DeploymentOption = "deploymentOptionName";

    internal static IReadOnlyList<string> OfPreferences { get; } = [PreferencesVersion, DeploymentOption];

    internal static IReadOnlyList<string> All { get; } = [WaitingEvents, UnconfirmedEvents, MissedSessions, MissedSignOuts];
}
