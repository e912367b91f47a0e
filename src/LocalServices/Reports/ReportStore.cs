/*
 * Keeps learners' sessions and events in the database through Dapper. Start creates the session
 * row whose id Save and Add later look for, and both answer false if it is not there. Each call
 * opens its own connection, and Save and Add also work in a transaction, which is rolled back when
 * it is disposed without a commit. How snapshots compare is left to UnitProgress.
 */
using Dapper;
using Mirevo.LocalServices.Profiles;

namespace Mirevo.LocalServices.Reports;

internal sealed record NewSession(
    string Module,
    string DeviceType,
    bool Skipped,
    string? User = null,
    string? ClassLearner = null,
    string? Assignment = null,
    string? Unit = null);

/// <summary>A checkpoint sends a snapshot; marking a unit as skipped sends none.</summary>
internal sealed record SessionState(bool Skipped, string? Snapshot = null);

internal sealed record LearningEvent(
    long Time,
    string Verb,
    string Subject,
    float Result,
    string? Meta = null,
    string? Customisation = null,
    string? ClassLearner = null,
    string? Assignment = null,
    string? Unit = null);

/// <summary>What learners did, session by session.</summary>
internal sealed class ReportStore(Database database)
{
    /// <summary>
    /// The id is made here and not by the caller. Optional texts that are null are stored as empty
    /// strings.
    /// </summary>
    public string Start(NewSession session)
    {
        using var connection = database.Open();
        string id = Database.NewID();
        connection.Execute(
            """
            INSERT INTO Sessions (ID, User, Module, Unit, Assignment, ClassLearner, DeviceType, Skipped, Updated)
            VALUES (@id, @user, @Module, @unit, @assignment, @classLearner, @DeviceType, @Skipped, @now)
            """,
            new
            {
                id,
                user = session.User ?? "",
                session.Module,
                unit = session.Unit ?? "",
                assignment = session.Assignment ?? "",
                classLearner = session.ClassLearner ?? "",
                session.DeviceType,
                session.Skipped,
                now = Now,
            });
        return id;
    }

    /// <summary>A state that arrives late replaces none that is further.</summary>
    /// <returns>False if there is no such session.</returns>
    public bool Save(string sessionID, SessionState state)
    {
        using var connection = database.Open();
        using var transaction = connection.BeginTransaction();
        bool isSnapshot = !string.IsNullOrEmpty(state.Snapshot);
        // Nothing has been written yet, so leaving without a commit loses nothing. The caller gets
        // true because the session exists and already holds the state that counts.
        if (isSnapshot && IsFurther())
            return true;
        // Only one column changes: a skip leaves the stored snapshot alone, and a snapshot leaves
        // the skip mark. The text put into the SQL is one of these two constants, while values go
        // in as parameters.
        string change = isSnapshot ? "Snapshot = @Snapshot" : "Skipped = @Skipped";
        int found = connection.Execute(
            $"UPDATE Sessions SET {change}, Updated = @now WHERE ID = @sessionID",
            new { sessionID, state.Snapshot, state.Skipped, now = Now },
            transaction);
        transaction.Commit();
        // The count of updated rows tells whether the session exists, so no query is needed
        // beforehand.
        return found > 0;

        // With no restart in either, a stored 60 percent stays when 40 arrives, but gives way to
        // 80. After a newer restart even 0 replaces 60, since the stored session began before it.
        // On a full tie CountsOver is true and the new snapshot is written. If no snapshot is
        // stored, or there is no such session, this is false and the update decides.
        bool IsFurther() =>
            connection.ExecuteScalar<string?>("SELECT Snapshot FROM Sessions WHERE ID = @sessionID", new { sessionID }, transaction) is { } known
            && !StoredSession.ReadProgress(state.Snapshot).CountsOver(StoredSession.ReadProgress(known), DateTime.UtcNow);
    }

    /// <summary>Stores all events or none. What happens outside a unit comes without a session.</summary>
    public bool Add(string sessionID, LearningEvent[] events)
    {
        using var connection = database.Open();
        using var transaction = connection.BeginTransaction();
        // An empty id means no session and skips the check. Any other id must exist, even when the
        // batch is empty.
        if (sessionID != "" && !Exists())
            return false;
        foreach (var item in events)
        {
            connection.Execute(
                """
                INSERT INTO Events
                    (Session, Time, Verb, Subject, Meta, Customisation, ClassLearner, Assignment, Unit, Result)
                VALUES
                    (@sessionID, @Time, @Verb, @Subject, @meta, @Customisation, @ClassLearner, @Assignment, @Unit, @Result)
                """,
                new
                {
                    sessionID,
                    item.Time,
                    item.Verb,
                    item.Subject,
                    meta = item.Meta ?? "",
                    item.Customisation,
                    item.ClassLearner,
                    item.Assignment,
                    item.Unit,
                    item.Result,
                },
                transaction);
        }
        // If an insert throws, this is not reached, and disposing the transaction takes back the
        // events before it.
        transaction.Commit();
        return true;

        bool Exists() => connection.ExecuteScalar<bool>(
            "SELECT EXISTS (SELECT 1 FROM Sessions WHERE ID = @sessionID)", new { sessionID }, transaction);
    }

    /// <summary>
    /// Milliseconds since 1970 in UTC, read anew at each use.
    /// </summary>
    private static long Now => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
}
