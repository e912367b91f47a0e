/*
 * Reads classes, assignments and courses from the database and adds learners to classes. Find,
 * Assignments and Courses reach an account's rows through the Tokens table, so the session token
 * decides what is visible, while Enrol goes by the enrolment key. Enrol finds the class, then
 * looks for a learner already in it, and only then makes a user and hands it to AddLearner.
 * Nothing is kept between calls: each method opens its own connection and disposes of it on
 * return.
 */
using Dapper;

namespace Mirevo.LocalServices.Classes;

/// <summary>
/// Dapper builds this through its constructor, so the columns selected in Find must keep these
/// names and this order.
/// </summary>
internal sealed record ClassLearner(string Id, string DisplayName, string Email);

internal sealed record ClassData(
    ClassLearner[] ClassLearners, bool AllowGuestJoin, bool AllowSelfRegistration, string EnrolmentKey);

/// <summary>Classes as the people of their account see them.</summary>
internal sealed class ClassStore(Database database)
{
    /// <returns>Null unless the token's account has such a class.</returns>
    public ClassData? Find(string classID, string token)
    {
        using var connection = database.Open();
        // The tuple is filled by column position, not by name. It is nullable so that a missing
        // row differs from a class with both flags off.
        var row = connection.QuerySingleOrDefault<(bool Guests, bool Self, string Key)?>(
            """
            SELECT AllowGuestJoin, AllowSelfRegistration, EnrolmentKey FROM Classes
            JOIN Tokens ON Tokens.Account = Classes.Account
            WHERE Classes.ID = @classID AND Tokens.Token = @token
            """,
            new { classID, token });
        if (row is not { } found)
            return null;
        // This query does not look at the token, so it must stay behind the check above.
        var learners = connection.Query<ClassLearner>(
            """
            SELECT ClassLearners.ID AS Id, Users.Name AS DisplayName, ClassLearners.Email FROM ClassLearners
            JOIN Users ON Users.ID = ClassLearners.User WHERE Class = @classID AND Users.Name <> '' -- Guests have none.
            """,
            new { classID });
        return new ClassData([.. learners], found.Guests, found.Self, found.Key);
    }

    /// <summary>The class's assignments as JSON.</summary>
    public string? Assignments(string classID, string token)
    {
        using var connection = database.Open();
        // Null when the token's account has no such class, and also when the column itself is
        // null; the route answers 404 to both.
        return connection.QuerySingleOrDefault<string>(
            """
            SELECT Assignments FROM Classes JOIN Tokens ON Tokens.Account = Classes.Account
            WHERE Classes.ID = @classID AND Tokens.Token = @token
            """,
            new { classID, token });
    }

    /// <summary>The courses for everybody, and those of the token's account, each as JSON.</summary>
    public IEnumerable<string> Courses(string token)
    {
        using var connection = database.Open();
        // Dapper reads all rows into a list before it returns, so the result outlives the
        // connection; an unbuffered query would not. The subquery, unlike a join, keeps the
        // courses for everybody when the token is unknown.
        return connection.Query<string>(
            """
            SELECT Course FROM Courses
            WHERE Account = @Everybody OR Account IN (SELECT Account FROM Tokens WHERE Token = @token)
            """,
            new { token, DemoCourses.Everybody });
    }

    /// <summary>Makes a new learner of the class that has this key. Whoever is in it with the same name and address is no new one.</summary>
    public string? Enrol(string enrolmentKey, string name, string email)
    {
        using var connection = database.Open();
        // A class that does not allow self-registration is not found even with the right key. Two
        // matches would throw.
        var found = connection.QuerySingleOrDefault<(string ID, string Account)?>(
            "SELECT ID, Account FROM Classes WHERE EnrolmentKey = @enrolmentKey AND AllowSelfRegistration",
            new { enrolmentKey });
        if (found is not { } @class)
            return null;
        (name, email) = (name.Trim(), email.Trim());
        // Name and address are trimmed by now and compared without regard to case, so " Ana "
        // finds "ana" if the address matches too. NOCASE folds only ASCII letters: "É" and "é"
        // stay different.
        string? known = connection.ExecuteScalar<string?>(
            """
            SELECT ClassLearners.ID FROM ClassLearners JOIN Users ON Users.ID = ClassLearners.User
            WHERE Class = @ID AND Name = @name COLLATE NOCASE AND Email = @email COLLATE NOCASE
            """,
            new { @class.ID, name, email });
        if (known is not null)
            return known;
        string user = Database.NewID();
        // The new user goes into the class's account, as the caller has no token to take one from.
        connection.Execute(
            "INSERT INTO Users (ID, Name, Account) VALUES (@user, @name, @Account)", new { user, name, @class.Account });
        return AddLearner(@class.ID, user, email);
    }

    /// <summary>
    /// Returns the ID of the learner's row in the class, not the user's. It is read back because OR
    /// IGNORE may skip the insert when the row conflicts with one already there; the new ID is then
    /// dropped, and the old row keeps its ID and email.
    /// </summary>
    public string AddLearner(string classID, string user, string email = "")
    {
        using var connection = database.Open();
        connection.Execute(
            "INSERT OR IGNORE INTO ClassLearners (ID, Class, User, Email) VALUES (@id, @classID, @user, @email)",
            new { id = Database.NewID(), classID, user, email });
        return connection.QuerySingle<string>(
            "SELECT ID FROM ClassLearners WHERE Class = @classID AND User = @user", new { classID, user });
    }
}
