using System.Text.Json;
using Dapper;
using Microsoft.Data.Sqlite;

namespace Mirevo.LocalServices.Submissions;

/// <summary>
/// Keeps what learners handed in. Whoever knows its name, which nobody can guess, can read it: learners who sign in take along what
/// they handed in before.
/// </summary>
internal sealed class SubmissionStore(Database database)
{
    private static readonly JsonSerializerOptions _json = new(JsonSerializerDefaults.Web);

    /// <param name="sender">The learner who is signed in; empty for nobody.</param>
    public void Add(Submission submission, string sender)
    {
        using var connection = database.Open();
        Save(connection, submission, sender);
    }

    /// <returns>Null if there is nothing of that name.</returns>
    public Submission? Find(string id)
    {
        using var connection = database.Open();
        return Find(connection, id)?.Submission;
    }

    /// <summary>
    /// Changes it in one go: answers may come while others are being written. What another learner handed in stays as it is, and the
    /// sender gets a copy with a name of its own.
    /// </summary>
    public Submission? Change(string id, string sender, Func<Submission, Submission> change)
    {
        using var connection = database.Open();
        using var transaction = connection.BeginTransaction();
        if (Find(connection, id, transaction) is not var (known, owner))
            return null;
        var changed = change(owner == sender ? known : known with { ID = Database.NewID() });
        Save(connection, changed, sender, transaction);
        transaction.Commit();
        return changed;
    }

    private static (Submission Submission, string Sender)? Find(SqliteConnection connection, string id, SqliteTransaction? transaction = null) =>
        connection.QuerySingleOrDefault<(string? Content, string Sender)>(
            "SELECT Content, Sender FROM Submissions WHERE ID = @id", new { id }, transaction) is (string content, var sender)
            ? (JsonSerializer.Deserialize<Submission>(content, _json)!, sender)
            : null;

    private static void Save(SqliteConnection connection, Submission submission, string sender, SqliteTransaction? transaction = null) =>
        connection.Execute(
            "REPLACE INTO Submissions (ID, Sender, Content) VALUES (@ID, @sender, @content)",
            new { submission.ID, sender, content = JsonSerializer.Serialize(submission, _json) },
            transaction);
}
