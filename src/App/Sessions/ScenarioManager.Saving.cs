using Mirevo.Engine;
using Mirevo.Sessions.Profiles;
using Mirevo.Sessions.Saving;

namespace Mirevo.Sessions;

/// <content>The sessions that are kept on this computer.</content>
public sealed partial class ScenarioManager
{
    private static SessionFiles Files => World.Current.Services.Get<SessionFiles>();

    public static string GetSessionPath(LocalSessionID localSessionID) => Files.PathOf(localSessionID);

    /// <summary>Null if there is none.</summary>
    public static Session? LoadSessionFromLocalStorage(string path) => Files.Read(path);

    /// <summary>A saved session that started later is left as it is.</summary>
    /// <returns>The path of the session's file.</returns>
    public static string SaveSessionToLocalStorage(Session session) => Files.Save(session);

    public static List<Session> LoadSessionsFromLocalStorage() => Files.ReadAll();

    public static void DeleteSessionFromLocalStorage() => Files.DeleteAll();

    public static bool IsMatchSession(Session session, LocalSessionID id) => LocalSessionID.Of(session) == id;

    /// <summary>Makes a session and keeps it, without playing the unit.</summary>
    public static Session CreateBaseSession(string scenarioID, string? unitID, string? assignmentID, bool skipped)
    {
        var session = MakeSession(scenarioID, unitID, assignmentID);
        session.Skipped = skipped;
        SaveSessionToLocalStorage(session);
        return session;
    }

    /// <summary>The current session if it has this id, else the saved one.</summary>
    public Session? GetSession(LocalSessionID localSessionId) =>
        CurrentSession is { } current && IsMatchSession(current, localSessionId)
            ? current
            : LoadSessionFromLocalStorage(GetSessionPath(localSessionId));

    /// <summary>Keeps the current session, and tells other programs how far it is.</summary>
    public void SaveCurrentSessionToLocalStorage()
    {
        if (CurrentSession is not { } session)
        {
            MVLogger.Log("currentSession is null", LogClassification.Error);
            return;
        }
        if (session.Completed)
            Status.CompleteSession(session.ScenarioID!, session.SecondsPlayed);
        else
            Status.UpdateSession(session.ScenarioID!, session.PercentageComplete(), session.SecondsPlayed);
        SaveSessionToLocalStorage(session);
    }

    private static Session MakeSession(string scenarioID, string? unitID, string? assignmentID) => new()
    {
        ScenarioID = scenarioID,
        UnitID = unitID,
        AssignmentID = assignmentID,
        UserID = UserProfileManager.Instance?.UserProfile.ID,
        Locale = AppSettings.CurrentLanguageCode,
        StartDateTime = StoredTime.Now,
        DeviceID = AppSettings.DeviceID,
        Platform = AppSettings.Platform.ToString(),
        BuildVersion = AppSettings.BuildVersion,
        Version = Session.CURRENT_VERSION,
    };
}
