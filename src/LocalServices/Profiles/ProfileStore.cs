/*
 * Keeps profiles in the Users table and adds to each, when it is read, a summary of every unit for
 * which sessions have something to tell. The agreements lie in one column as JSON, which Save
 * writes and Find reads back. Save only updates, so the user must exist already; a missing one
 * gives null from Find and false from Save.
 */
using System.Text.Json;
using Dapper;
using Mirevo.LocalServices.Accounts;
using Mirevo.LocalServices.Classes;

namespace Mirevo.LocalServices.Profiles;

internal sealed record Agreement(string AgreementKey, bool Value);

/// <summary>
/// Each of the Sessions is a JSON text of its own, so clients receive strings that they have to
/// parse once more.
/// </summary>
internal sealed record Profile(
    string? Avatar, string? DisplayName, string? Outfit, string[] Sessions, bool CompletedOnboarding, Agreement[] Agreements);

/// <summary>
/// The members without a default must be in the body. Avatar and Outfit may be left out, but Save
/// then writes null over what was there.
/// </summary>
internal sealed record ProfileUpdate(
    bool CompletedOnboarding, Agreement[] Agreements, string? Avatar = null, string? Outfit = null);

internal sealed record ClassOfLearner(string Name, DataSharing DataSharing);

/// <summary>What is kept of each learner from one device to the next.</summary>
internal sealed class ProfileStore(Database database)
{
    public Profile? Find(string user)
    {
        using var connection = database.Open();
        var row = connection.QuerySingleOrDefault<Row>(
            "SELECT Avatar, Name, Outfit, CompletedOnboarding, Agreements FROM Users WHERE ID = @user", new { user });
        if (row is null)
            return null;
        // Summarise takes the last session of a unit for the newest, so the order matters; rowid
        // settles equal times. GroupBy keeps this order within each group.
        var sessions = connection.Query<StoredSession>(
            "SELECT ID, Module, Unit, Assignment, Snapshot, Skipped FROM Sessions WHERE User = @user ORDER BY Updated, rowid", new { user });
        // The same unit under two assignments makes two groups, and so two summaries.
        var units = sessions.GroupBy(static one => (one.Module, one.Unit, one.Assignment));
        return new Profile(
            row.Avatar,
            row.Name,
            row.Outfit,
            [.. units.Select(static unit => StoredSession.Summarise([.. unit], DateTime.UtcNow)).OfType<string>()],
            row.CompletedOnboarding,
            JsonSerializer.Deserialize<Agreement[]>(row.Agreements)!);
    }

    public bool Save(string user, ProfileUpdate profile)
    {
        using var connection = database.Open();
        return connection.Execute(
            """
            UPDATE Users SET Avatar = @Avatar, Outfit = @Outfit, CompletedOnboarding = @CompletedOnboarding,
                Agreements = @agreements
            WHERE ID = @user
            """,
            new
            {
                user,
                profile.Avatar,
                profile.Outfit,
                profile.CompletedOnboarding,
                agreements = JsonSerializer.Serialize(profile.Agreements),
            }) > 0;
    }

    /// <summary>The class that a learner entry stands for; null when the user has no such entry.</summary>
    public ClassOfLearner? FindClass(string user, string classLearner)
    {
        using var connection = database.Open();
        // The tuple is nullable so that no row can be told from a row. Its members are filled by
        // position, so they must keep the order of the selected columns.
        var found = connection.QuerySingleOrDefault<(string ID, string Name)?>(
            """
            SELECT Classes.ID, Classes.Name FROM ClassLearners JOIN Classes ON Classes.ID = ClassLearners.Class
            WHERE ClassLearners.ID = @classLearner AND ClassLearners.User = @user
            """,
            new { classLearner, user });
        return found is { } row ? new ClassOfLearner(row.Name, connection.FindAgreement(row.ID)) : null;
    }

    /// <summary>
    /// Dapper fills these by column name, so a renamed property needs the same name in the query of
    /// Find.
    /// </summary>
    private sealed record Row
    {
        public string? Avatar { get; init; }

        public string? Name { get; init; }

        public string? Outfit { get; init; }

        public bool CompletedOnboarding { get; init; }

        /// <summary>
        /// By default Dapper leaves a property alone where the column is NULL, so Find then reads
        /// an empty array.
        /// </summary>
        public string Agreements { get; init; } = "[]";
    }
}
