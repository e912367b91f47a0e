using Dapper;
using Microsoft.Data.Sqlite;
using Mirevo.LocalServices.Classes;
using Mirevo.LocalServices.Content;

namespace Mirevo.LocalServices.Accounts;

/// <summary>Who may sign in, and as whom.</summary>
internal sealed class AccountStore(Database database, UnitList units)
{
    /// <summary>What a device sends that never signed in. A guest can be there all the same.</summary>
    private const string NoToken = "";

    /// <returns>Null for a code that nobody was given.</returns>
    public Login? SignIn(string code, string device)
    {
        using var connection = database.Open();
        var found = connection.QuerySingleOrDefault<CodeRow>(
            """
            SELECT Codes.Type, Codes.Account, Codes.User, Users.Name AS UserName, Codes.Class, Classes.Name AS ClassName,
                ClassLearners.ID AS ClassLearner
            FROM Codes
            LEFT JOIN Users ON Users.ID = Codes.User
            LEFT JOIN Classes ON Classes.ID = Codes.Class
            LEFT JOIN ClassLearners ON ClassLearners.Class = Codes.Class AND ClassLearners.User = Codes.User
            WHERE Codes.Code = @code
            """,
            new { code });
        return found is null ? null : ToLogin(found, connection, NewToken(found.Account, found.User, device));
    }

    /// <summary>Signs in a user whom another system vouches for; the first time makes them known here.</summary>
    public Login SignInFromIntegrator(string organisation, string userID, string device)
    {
        using var connection = database.Open();
        string user = $"{organisation}-{userID}";
        connection.Execute(
            "INSERT OR IGNORE INTO Users (ID, Name, Account) VALUES (@user, @userID, @organisation)",
            new { user, userID, organisation });
        return new Login
        {
            Type = "userLogin",
            Account = organisation,
            SessionToken = NewToken(organisation, user, device),
            User = user,
            UserName = userID,
            Content = units.Joined,
        };
    }

    /// <summary>The device keeps its token, or has none: so what it had is the guest's from now on.</summary>
    public Guest CreateGuest(string account, string device)
    {
        using var connection = database.Open();
        string user = Database.NewID();
        const string Name = ""; // The application has one in their language.
        connection.Execute(
            "INSERT INTO Users (ID, Name, Account) VALUES (@user, @Name, @account)", new { user, Name, account });
        if (account.Length == 0)
            connection.Execute("INSERT OR REPLACE INTO Tokens (Token, Account, User) VALUES (@NoToken, '', @user)", new { NoToken, user });
        string token = FindNewestToken(connection, account, device);
        // It may have kept another one. That of a learner stays theirs: they are still here if the guest does not get into a class.
        connection.Execute(
            """
            UPDATE Tokens SET User = @user WHERE Token = @token OR (Account = @account AND Device IN (@device, '')
                AND (User IS NULL OR User IN (SELECT ID FROM Users WHERE Name = @Name)))
            """,
            new { user, token, account, device, Name });
        return new Guest(token, user, Name, units.Joined, "", "", account);
    }

    /// <summary>The device keeps its token, but what comes with it is no longer this learner's.</summary>
    public void SignOut(string user, string token)
    {
        using var connection = database.Open();
        connection.Execute("UPDATE Tokens SET User = NULL WHERE Token = @token AND User = @user", new { token, user });
    }

    /// <summary>The device keeps the token that it got for the code: that is the learner's from now on.</summary>
    /// <returns>Null when the code's class has no such learner.</returns>
    public Login? JoinClass(string code, string classLearner, string device)
    {
        using var connection = database.Open();
        var found = connection.QuerySingleOrDefault<CodeRow>(
            """
            SELECT 'joinClass' AS Type, Codes.Account, Users.ID AS User, Users.Name AS UserName, Codes.Class,
                Classes.Name AS ClassName, ClassLearners.ID AS ClassLearner
            FROM Codes
            JOIN Classes ON Classes.ID = Codes.Class
            JOIN ClassLearners ON ClassLearners.Class = Codes.Class AND ClassLearners.ID = @classLearner
            JOIN Users ON Users.ID = ClassLearners.User
            WHERE Codes.Code = @code
            """,
            new { code, classLearner });
        if (found is null)
            return null;
        string token = FindNewestToken(connection, found.Account, device);
        connection.Execute("UPDATE Tokens SET User = @User WHERE Token = @token", new { found.User, token });
        return ToLogin(found, connection, token);
    }

    /// <summary>Knows a device and its learner again that the database had lost.</summary>
    public void Adopt(string account, string token, string? user, string name, string device)
    {
        using var connection = database.Open();
        if (user is not null)
            connection.Execute("INSERT OR IGNORE INTO Users (ID, Name, Account) VALUES (@user, @name, @account)", new { user, name, account });
        connection.Execute(
            "INSERT OR IGNORE INTO Tokens (Token, Account, User, Device) VALUES (@token, @account, @user, @device)",
            new { token, account, user, device });
    }

    public bool KnowsToken(string token)
    {
        using var connection = database.Open();
        return token != NoToken
            && connection.ExecuteScalar<bool>("SELECT EXISTS (SELECT 1 FROM Tokens WHERE Token = @token)", new { token });
    }

    /// <summary>The learner who is there with a token; null for a device that nobody has signed in on.</summary>
    public string? FindUser(string token)
    {
        using var connection = database.Open();
        return connection.ExecuteScalar<string?>("SELECT User FROM Tokens WHERE Token = @token", new { token });
    }

    private Login ToLogin(CodeRow row, SqliteConnection connection, string token) => new()
    {
        Type = row.Type,
        Account = row.Account,
        SessionToken = token,
        User = row.User ?? "",
        UserName = row.UserName ?? "",
        Content = units.Joined,
        Class = row.Class ?? "",
        ClassLearner = row.ClassLearner ?? "",
        Name = row.ClassName ?? "",
        DataSharing = connection.FindAgreement(row.Class),
        // Nobody has to sign in on a device that belongs to the account.
        Config = row.Type == "registerDevice" ? """{"allowAnonymous":"true"}""" : "",
    };

    private string NewToken(string account, string? user, string device)
    {
        using var connection = database.Open();
        string token = Database.NewID();
        connection.Execute(
            "INSERT INTO Tokens (Token, Account, User, Device) VALUES (@token, @account, @user, @device)",
            new { token, account, user, device });
        return token;
    }

    /// <summary>The one that a device got last. Older versions did not note whose token it was.</summary>
    private string FindNewestToken(SqliteConnection connection, string account, string device) =>
        connection.ExecuteScalar<string?>(
            "SELECT Token FROM Tokens WHERE Account = @account AND Device IN (@device, '') ORDER BY rowid DESC", new { account, device })
        ?? NewToken(account, null, device);

    private sealed record CodeRow
    {
        public string Type { get; init; } = "";

        public string Account { get; init; } = "";

        public string? User { get; init; }

        public string? UserName { get; init; }

        public string? Class { get; init; }

        public string? ClassName { get; init; }

        public string? ClassLearner { get; init; }
    }
}
