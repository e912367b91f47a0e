using System.Text.Json;
using Dapper;
using Microsoft.Data.Sqlite;

namespace Mirevo.LocalServices.Submissions;

/// <summary>
/// Keeps what learners handed in. What somebody with an account handed in is theirs alone. Learners who sign in take along what they
/// handed in without one: whoever knows its name, which nobody can guess, can read it.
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

    /// <returns>Null if there is nothing of that name that this learner may read.</returns>
    public Submission? Find(string id, string sender)
    {
        using var connection = database.Open();
        return Find(connection, id, sender)?.Submission;
    }

    /// <summary>For a coach, who was told the name.</summary>
    public Submission? Find(string id)
    {
        using var connection = database.Open();
        return connection.ExecuteScalar<string>("SELECT Content FROM Submissions WHERE ID = @id", new { id }) is { } content ? Read(content) : null;
    }

    /// <summary>
    /// Changes it in one go: answers may come while others are being written. What was taken along stays as it is, and the sender gets
    /// a copy with a name of its own.
    /// </summary>
    public Submission? Change(string id, string sender, Func<Submission, Submission> change)
    {
        using var connection = database.Open();
        using var transaction = connection.BeginTransaction();
        if (Find(connection, id, sender, transaction) is not var (known, owner))
            return null;
        var changed = change(owner == sender ? known : known with { ID = Database.NewID() });
        Save(connection, changed, sender, transaction);
        transaction.Commit();
        return changed;
    }

    private static (Submission Submission, string Owner)? Find(
        SqliteConnection connection, string id, string sender, SqliteTransaction? transaction = null) =>
        connection.QuerySingleOrDefault<(string? Content, string Sender)>(
            """
            SELECT Content, Sender FROM Submissions WHERE ID = @id
            AND (Sender = @sender OR Sender NOT IN (SELECT ID FROM Users WHERE Name <> '')) -- Guests have none.
            """,
            new { id, sender },
            transaction) is (string content, var owner)
            ? (Read(content), owner)
            : null;

    private static Submission Read(string content) => JsonSerializer.Deserialize<Submission>(content, _json)!;

    private static void Save(SqliteConnection connection, Submission submission, string sender, SqliteTransaction? transaction = null) =>
        connection.Execute(
            "REPLACE INTO Submissions (ID, Sender, Content) VALUES (@ID, @sender, @content)",
            new { submission.ID, sender, content = JsonSerializer.Serialize(submission, _json) },
            transaction);
}
