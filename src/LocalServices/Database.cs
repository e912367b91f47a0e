using Dapper;
using Microsoft.Data.Sqlite;
using Mirevo.Engine;
using SQLitePCL;

namespace Mirevo.LocalServices;

/// <summary>The database file. Connections are pooled: open one for each piece of work.</summary>
internal sealed class Database : IDisposable
{
    private const string Schema = """
        CREATE TABLE IF NOT EXISTS Users (
            ID TEXT PRIMARY KEY, Name TEXT NOT NULL, Account TEXT NOT NULL, Avatar TEXT, Outfit TEXT,
            CompletedOnboarding INTEGER NOT NULL DEFAULT 0, Agreements TEXT NOT NULL DEFAULT '[]');
        CREATE TABLE IF NOT EXISTS Classes (
            ID TEXT PRIMARY KEY, Name TEXT NOT NULL, Account TEXT NOT NULL, AllowGuestJoin INTEGER NOT NULL,
            AllowSelfRegistration INTEGER NOT NULL, EnrolmentKey TEXT NOT NULL, Assignments TEXT NOT NULL DEFAULT '[]');
        CREATE TABLE IF NOT EXISTS ClassLearners (
            ID TEXT PRIMARY KEY, Class TEXT NOT NULL, User TEXT NOT NULL, Email TEXT NOT NULL DEFAULT '',
            UNIQUE (Class, User));
        CREATE TABLE IF NOT EXISTS ClassAgreements (
            Class TEXT PRIMARY KEY, ID TEXT NOT NULL, Text TEXT NOT NULL, Url TEXT NOT NULL,
            AnonymiseData INTEGER NOT NULL, Mandatory INTEGER NOT NULL);
        CREATE TABLE IF NOT EXISTS Codes (
            Code TEXT PRIMARY KEY, Type TEXT NOT NULL, Account TEXT NOT NULL, User TEXT, Class TEXT);
        CREATE TABLE IF NOT EXISTS Tokens (
            Token TEXT PRIMARY KEY, Account TEXT NOT NULL, User TEXT, Device TEXT NOT NULL DEFAULT '');
        CREATE TABLE IF NOT EXISTS Courses (ID TEXT PRIMARY KEY, Account TEXT NOT NULL, Course TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS Sessions (
            ID TEXT PRIMARY KEY, User TEXT NOT NULL, Module TEXT NOT NULL, Unit TEXT NOT NULL, Assignment TEXT NOT NULL,
            ClassLearner TEXT NOT NULL, DeviceType TEXT NOT NULL, Skipped INTEGER NOT NULL, Snapshot TEXT,
            Updated INTEGER NOT NULL);
        CREATE INDEX IF NOT EXISTS SessionsOfUser ON Sessions (User);
        CREATE TABLE IF NOT EXISTS Events (
            Session TEXT NOT NULL, Time INTEGER NOT NULL, Verb TEXT NOT NULL, Subject TEXT NOT NULL, Meta TEXT NOT NULL,
            Customisation TEXT, ClassLearner TEXT, Assignment TEXT, Unit TEXT, Result REAL NOT NULL);
        CREATE TABLE IF NOT EXISTS Documents (ID TEXT PRIMARY KEY, User TEXT NOT NULL, Name TEXT NOT NULL, Created TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS Submissions (ID TEXT PRIMARY KEY, Sender TEXT NOT NULL, Content TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS Answers (ID TEXT PRIMARY KEY, Question TEXT NOT NULL, Answer TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS Opinions (ID TEXT PRIMARY KEY, Answer TEXT NOT NULL, Opinion TEXT NOT NULL, About TEXT NOT NULL);
        """;

    private readonly string _connection;

    /// <param name="log">Told when a damaged file gives way to a new one.</param>
    public Database(string folder, Action<string> log)
    {
        Directory.CreateDirectory(folder);
        if (!OperatingSystem.IsWindows()) // Whoever else uses this computer has nothing to read here.
            File.SetUnixFileMode(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        string path = Path.Combine(folder, "mirevo.db");
        _connection = new SqliteConnectionStringBuilder { DataSource = path }.ToString();
        try
        {
            Check();
            MakeTables();
        }
        catch (SqliteException error) when (error.SqliteErrorCode is raw.SQLITE_CORRUPT or raw.SQLITE_NOTADB)
        {
            log($"The database is damaged and starts anew; the old one is kept as {path}.damaged");
            PutAside(path);
            MakeTables();
            IsStartedAnew = true;
        }
    }

    /// <summary>There was a file, but it was damaged.</summary>
    public bool IsStartedAnew { get; }

    public SqliteConnection Open()
    {
        var connection = new SqliteConnection(_connection);
        connection.Open();
        // With a write-ahead log this keeps the file whole through a crash, without waiting for the disk each time.
        // SQLite waits for other writers in steps of a millisecond, the provider in steps of 150.
        connection.Execute("PRAGMA synchronous = NORMAL; PRAGMA busy_timeout = 10000");
        return connection;
    }

    /// <summary>The pool would keep the file open, and Windows would let nobody delete or replace it.</summary>
    public void Dispose()
    {
        using var connection = new SqliteConnection(_connection);
        SqliteConnection.ClearPool(connection);
    }

    public static string NewID() => Guid.NewGuid().ToString("N");

    /// <summary>With the files beside it, or the new database would take over what they hold.</summary>
    private static void PutAside(string path)
    {
        SqliteConnection.ClearAllPools();
        foreach (string end in new[] { "", "-wal", "-shm" })
        {
            if (File.Exists(path + end))
                PatientFile.Move(path + end, $"{path}.damaged{end}");
        }
    }

    /// <summary>A page inside may be damaged, or an index no longer fit its table, which otherwise shows only when somebody needs it.</summary>
    private void Check()
    {
        using var connection = Open();
        if (connection.ExecuteScalar<string>("PRAGMA integrity_check(1)") is { } found and not "ok")
            throw new SqliteException(found, raw.SQLITE_CORRUPT);
    }

    private void MakeTables()
    {
        using var connection = Open();
        connection.Execute("PRAGMA journal_mode = WAL");
        connection.Execute(Schema);
        if (!connection.ExecuteScalar<bool>("SELECT EXISTS (SELECT 1 FROM pragma_table_info('Tokens') WHERE name = 'Device')"))
            connection.Execute("ALTER TABLE Tokens ADD Device TEXT NOT NULL DEFAULT ''"); // Made by an older version.
        // Those gave guests a name, by which others could be them. Whoever joined a class by name has an address, too.
        connection.Execute("UPDATE Users SET Name = '' WHERE Name = 'Guest' AND ID IN (SELECT User FROM ClassLearners WHERE Email = '')");
    }
}
