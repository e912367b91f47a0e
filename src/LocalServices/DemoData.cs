/*
 * Fills the database with people, classes, courses and codes to try the application with. Fill
 * first works out the tasks from the units and customisations at hand, then writes all rows in one
 * transaction. It can run again on a filled database: classes, their agreement, codes and courses
 * are replaced, while people and their places in classes stay as they are. Class assignments hold
 * whole courses as JSON, not just their ids, so a changed course has to be written in both places,
 * as Fill does. LogoFor stands apart and needs no database.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Dapper;
using Microsoft.Data.Sqlite;
using Mirevo.LocalServices.Content;
using Mirevo.LocalServices.Customisations;

namespace Mirevo.LocalServices;

/// <summary>People, two classes and three courses to begin with.</summary>
public static class DemoData
{
    private const string Account = "demo";

    /// <summary>With so many, learners see the kinds of content first.</summary>
    private const int ManyTasks = 11;

    /// <summary>
    /// Robin of the class, anybody of the class, Sam with a code of their own, a shared device, and Kim of a class that
    /// asks to see how its learners are doing.
    /// </summary>
    public static IReadOnlyList<string> Codes { get; } = ["47192001", "47192002", "47192003", "47192004", "47192005"];

    internal static void Fill(Database database, UnitList units, CustomisationShelf customisations)
    {
        // Whoever needs the onboarding gets it before any other unit.
        string[] playable = [.. units.Open.Where(static unit => unit != "onboarding")];
        var courses = new DemoCourses(playable, units.IDs);
        // Follows the order of the playable units, and within a unit the order of the
        // customisation files. Customisations of hidden units do not appear.
        JsonObject[] prepared = [.. playable.SelectMany(customisations.OfUnit)];
        // Prepared units come before plain ones, so whoever takes the first module gets a prepared
        // one if there is any.
        object[] modules = [.. prepared.Where(static one => !IsRoleplay(one)).Select(PreparedUnit), .. playable.Select(PlainUnit)];
        object[] roleplays = [.. prepared.Where(IsRoleplay).Select(PreparedUnit)];
        // Whoever serves other units may have no quizzes.
        object[] checks = units.IDs.Contains("mirevo.quiz") ? [Task("check", courses.FirstCheck)] : [];
        using var connection = database.Open();
        // Dapper gets its commands from the connection, which hands them its open transaction, so
        // the calls below need not name it. If one of them throws, nothing is committed and
        // disposal rolls all of it back.
        using var transaction = connection.BeginTransaction();
        // Dapper runs the statement once for each element. IGNORE matters: REPLACE would delete
        // the row and set avatar, outfit, onboarding and agreements back to their defaults.
        connection.Execute(
            "INSERT OR IGNORE INTO Users (ID, Name, Account) VALUES (@ID, @Name, @Account)",
            new[] { "Robin", "Amina", "Jonas", "Sam", "Kim" }.Select(static name => new { ID = name.ToLowerInvariant(), Name = name, Account }));
        // Take(1) gives one element or none, so this class has between one and four tasks.
        AddClass(
            connection, "interviews", "Job interviews", isOpen: true,
            [Task("course", courses.FirstInterview), .. checks, .. modules.Take(1), .. roleplays.Take(1)], "robin", "amina", "jonas");
        // The courses stand last and are the first to be cut: seven modules and two roleplays
        // leave room for both, but with eight modules the speaking course falls out.
        object[] many =
            [.. modules, .. roleplays, Task("course", courses.FirstInterview), Task("speaking", courses.SpeakUp)];
        AddClass(connection, "speeches", "Speeches", isOpen: false, [.. many.Take(ManyTasks)], "kim");
        connection.Execute(
            """
            INSERT OR REPLACE INTO ClassAgreements (Class, ID, Text, Url, AnonymiseData, Mandatory)
            VALUES ('speeches', 'speeches-sharing', 'We go through your progress together every Friday.', '', 0, 0)
            """);
        // The casts to string? give all elements the same anonymous type, without which new[]
        // would not compile.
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
        // SpeakUp is stored under Everybody instead of the demo account, as it is meant for all
        // learners.
        connection.Execute(
            "INSERT OR REPLACE INTO Courses (ID, Account, Course) VALUES (@ID, @Account, @Course)",
            new[]
            {
                new { courses.FirstCheck.ID, Account, Course = JsonSerializer.Serialize(courses.FirstCheck.Value) },
                new { courses.FirstInterview.ID, Account, Course = JsonSerializer.Serialize(courses.FirstInterview.Value) },
                new { courses.SpeakUp.ID, Account = DemoCourses.Everybody, Course = JsonSerializer.Serialize(courses.SpeakUp.Value) },
            });
        transaction.Commit();
    }

    /// <summary>Kim's debate club has one for the wall; empty for all others.</summary>
    public static string LogoFor(string? user)
    {
        if (user != "kim")
            return "";
        // The logo must be embedded in this assembly under exactly this name; otherwise the stream
        // is null and the copy below fails. The result is bare Base64, without a data prefix.
        using var file = typeof(DemoData).Assembly.GetManifestResourceStream("logo.png")!;
        using var bytes = new MemoryStream();
        file.CopyTo(bytes);
        return Convert.ToBase64String(bytes.ToArray());
    }

    /// <param name="isOpen">Guests and new learners may join it.</param>
    private static void AddClass(
        SqliteConnection connection, string id, string name, bool isOpen, object[] tasks, params string[] learners)
    {
        // The one flag isOpen fills both columns, for guests and for self-registration. REPLACE
        // brings the tasks up to date when the units have changed.
        connection.Execute(
            """
            INSERT OR REPLACE INTO Classes
                (ID, Name, Account, AllowGuestJoin, AllowSelfRegistration, EnrolmentKey, Assignments)
            VALUES (@id, @name, @Account, @isOpen, @isOpen, @id || '-2026', @assignments)
            """,
            new { id, name, Account, isOpen, assignments = JsonSerializer.Serialize(tasks) });
        // The row's ID is made of both names, such as interviews-robin, so a second run meets the
        // same row and leaves it alone, with the Email it may have by then.
        connection.Execute(
            "INSERT OR IGNORE INTO ClassLearners (ID, Class, User) VALUES (@id || '-' || @user, @id, @user)",
            learners.Select(user => new { id, user }));
    }

    private static object Task(string id, DemoCourses.Course course) =>
        new { id, type = "pathway", courseId = course.ID, course = course.Value, enforceOrder = true };

    /// <summary>
    /// The prefixes "unit-" and "prepared-" keep task ids apart even if a customisation is named
    /// like a unit.
    /// </summary>
    private static object PlainUnit(string unit) => new { id = $"unit-{unit}", type = "module", module = new { contentId = unit } };

    /// <summary>
    /// The unit alone decides this, and it is asked only of customisations: the plain unit
    /// difficult-talk is still listed as a module.
    /// </summary>
    private static bool IsRoleplay(JsonObject customisation) => (string?)customisation["content"] == "difficult-talk";

    /// <summary>A unit as its teacher wants it.</summary>
    private static object PreparedUnit(JsonObject customisation)
    {
        // Both casts rely on the digest from OfUnit: it sets the id, and its content equals the
        // unit that was asked for, so neither is null.
        string id = (string)customisation["id"]!;
        var module = new { contentId = (string)customisation["content"]!, customisationId = id };
        return new { id = $"prepared-{id}", type = IsRoleplay(customisation) ? "roleplay" : "module", module };
    }
}
