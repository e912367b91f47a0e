using System.Text.Json;
using Dapper;
using Microsoft.Data.Sqlite;
using Mirevo.LocalServices.Content;
using Mirevo.LocalServices.Customisations;

namespace Mirevo.LocalServices;

/// <summary>People, two classes and a course to begin with.</summary>
public static class DemoData
{
    private const string Account = "demo";

    /// <summary>
    /// Robin of the class, anybody of the class, Sam with a code of their own, a shared device, and Kim of a class that
    /// asks to see how its learners are doing.
    /// </summary>
    public static IReadOnlyList<string> Codes { get; } = ["47192001", "47192002", "47192003", "47192004", "47192005"];

    internal static void Fill(Database database, UnitList units, CustomisationShelf customisations)
    {
        // Whoever needs the onboarding gets it before any other unit.
        string[] playable = [.. units.IDs.Where(static unit => unit != "onboarding")];
        string? customisation = customisations.OfUnit(playable.FirstOrDefault("")).Select(static one => (string?)one["id"]).FirstOrDefault();
        using var connection = database.Open();
        using var transaction = connection.BeginTransaction();
        connection.Execute(
            "INSERT OR IGNORE INTO Users (ID, Name, Account) VALUES (@ID, @Name, @Account)",
            new[] { "Robin", "Amina", "Jonas", "Sam", "Kim" }.Select(static name => new { ID = name.ToLowerInvariant(), Name = name, Account }));
        AddClass(connection, "interviews", "Job interviews", isOpen: true, playable, customisation, "robin", "amina", "jonas");
        AddClass(connection, "speeches", "Speeches", isOpen: false, playable, null, "kim");
        connection.Execute(
            """
            INSERT OR REPLACE INTO ClassAgreements (Class, ID, Text, Url, AnonymiseData, Mandatory)
            VALUES ('speeches', 'speeches-sharing', 'We go through your progress together every Friday.', '', 0, 0)
            """);
        connection.Execute(
            "INSERT OR REPLACE INTO Codes (Code, Type, Account, User, Class) VALUES (@Code, @Type, @Account, @User, @Class)",
            new[]
            {
                new { Code = Codes[0], Type = "joinClass", Account, User = (string?)"robin", Class = (string?)"interviews" },
                new { Code = Codes[1], Type = "preJoinClass", Account, User = (string?)null, Class = (string?)"interviews" },
                new { Code = Codes[2], Type = "userLogin", Account, User = (string?)"sam", Class = (string?)null },
                new { Code = Codes[3], Type = "registerDevice", Account, User = (string?)null, Class = (string?)null },
                new { Code = Codes[4], Type = "joinClass", Account, User = (string?)"kim", Class = (string?)"speeches" },
            });
        connection.Execute(
            "INSERT OR REPLACE INTO Courses (ID, Account, Course) VALUES ('first-interview', @Account, @course)",
            new { Account, course = JsonSerializer.Serialize(Course(playable)) });
        transaction.Commit();
    }

    /// <param name="isOpen">Guests and new learners may join it.</param>
    private static void AddClass(
        SqliteConnection connection, string id, string name, bool isOpen, string[] units, string? customisation, params string[] learners)
    {
        connection.Execute(
            """
            INSERT OR REPLACE INTO Classes
                (ID, Name, Account, AllowGuestJoin, AllowSelfRegistration, EnrolmentKey, Assignments)
            VALUES (@id, @name, @Account, @isOpen, @isOpen, @id || '-2026', @assignments)
            """,
            new { id, name, Account, isOpen, assignments = JsonSerializer.Serialize(Assignments(id, units, customisation)) });
        connection.Execute(
            "INSERT OR IGNORE INTO ClassLearners (ID, Class, User) VALUES (@id || '-' || @user, @id, @user)",
            learners.Select(user => new { id, user }));
    }

    /// <summary>The course in its order, and its first unit alone, perhaps as the teacher has customised it.</summary>
    private static object[] Assignments(string classID, string[] units, string? customisation) =>
    [
        new
        {
            id = $"{classID}-course",
            @class = classID,
            type = "pathway",
            courseId = "first-interview",
            course = Course(units),
            enforceOrder = true,
        },
        new
        {
            id = $"{classID}-unit",
            @class = classID,
            type = "module",
            module = new { contentId = units.FirstOrDefault(), customisationId = customisation },
        },
    ];

    private static object Course(string[] units) => new
    {
        id = "first-interview",
        title = new { en = "Your first interview", fr = "Votre premier entretien", de = "Dein erstes Gespräch" },
        units = units.Select(static (unit, index) => new { id = $"first-interview-{index}", contentId = unit, order = index }),
        enforceOrder = true,
    };
}
