using Mirevo.Engine;

namespace Mirevo.Core;

/// <summary>
/// The application's log, for all threads. What it does becomes an entry by kind, which the developer panels show; what
/// only helps to find a fault is a line of the engine's log.
/// </summary>
public static class MVLogger
{
    /// <summary>Raised on the main thread for each entry.</summary>
    public static event Action<string, LogClassification> OnLog
    {
        add => Book.Logged += value;
        remove => Book.Logged -= value;
    }

    private static LogBook Book => World.Current.Services.Get<LogBook>();

    /// <summary>Makes an entry, and a line of the engine's log except for warnings.</summary>
    /// <param name="error">Leaves a failure report, too.</param>
    public static void Log(string message, LogClassification classification = LogClassification.Info, Exception? error = null)
    {
        if (LogBook.Nearest is { } book)
            book.Log(message, classification, error);
        else
            LogBook.WriteLine(message, classification, error);
    }

    /// <summary>Only a line.</summary>
    public static void Info(string area, string text) => Engine.Log.Info(area, text);

    /// <summary>Only a line.</summary>
    public static void Warning(string area, string text) => Engine.Log.Warning(area, text);

    /// <summary>Only a line.</summary>
    /// <param name="error">Leaves a failure report, too.</param>
    public static void Error(string area, string text, Exception? error = null) => Engine.Log.Error(area, text, error);

    public static List<LogEntry> GetLogs(LogClassification classification) =>
        [.. Book.Entries.Where(entry => entry.Classification == classification)];

    public static IReadOnlyList<LogEntry> GetAllLogs() => Book.Entries;

    public static void ClearAllLogs() => Book.Clear();

    /// <summary>Everything that the engine reported while it was captured.</summary>
    public static string GetAllRawLogs() => Book.EngineLines.ToString();
}
