using System.Text.Json;
using Dapper;
using Microsoft.Data.Sqlite;

namespace Mirevo.LocalServices.Submissions;

/// <summary>Keeps what learners handed in. Only who handed it in can see and change it.</summary>
internal sealed class SubmissionStore(Database database)
{
    private static readonly JsonSerializerOptions _json = new(JsonSerializerDefaults.Web);

    /// <param name="sender">The learner who is signed in; empty for nobody.</param>
    public void Add(Submission submission, string sender)
    {
        using var connection = database.Open();
        connection.Execute(
            "INSERT INTO Submissions (ID, Sender, Content) VALUES (@ID, @sender, @content)",
            new { submission.ID, sender, content = JsonSerializer.Serialize(submission, _json) });
    }

    /// <returns>Null if this learner handed in nothing of that name.</returns>
    public Submission? Find(string id, string sender)
    {
        using var connection = database.Open();
        return Find(connection, id, sender);
    }

    /// <summary>For whoever was told the name, which nobody can guess.</summary>
    public Submission? Find(string id)
    {
        using var connection = database.Open();
        return connection.ExecuteScalar<string>("SELECT Content FROM Submissions WHERE ID = @id", new { id }) is { } content ? Read(content) : null;
    }

    /// <summary>Changes it in one go: answers may come while others are being written.</summary>
    public Submission? Change(string id, string sender, Func<Submission, Submission> change)
    {
        using var connection = database.Open();
        using var transaction = connection.BeginTransaction();
        if (Find(connection, id, sender, transaction) is not { } known)
            return null;
        var changed = change(known);
        connection.Execute(
            "UPDATE Submissions SET Content = @content WHERE ID = @id",
            new { id, content = JsonSerializer.Serialize(changed, _json) },
            transaction);
        transaction.Commit();
        return changed;
    }

    private static Submission? Find(SqliteConnection connection, string id, string sender, SqliteTransaction? transaction = null) =>
        connection.ExecuteScalar<string>(
            "SELECT Content FROM Submissions WHERE ID = @id AND Sender = @sender", new { id, sender }, transaction) is { } content
            ? Read(content)
            : null;

    private static Submission? Read(string content) => JsonSerializer.Deserialize<Submission>(content, _json);
}
