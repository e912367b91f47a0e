using Mirevo.Engine;

namespace Mirevo.Core;

/// <param name="Time">UTC.</param>
public readonly record struct LogEntry(LogClassification Classification, string Message, DateTime Time);

/// <summary>Keeps every entry for as long as the application runs.</summary>
public sealed class LogBook : IDisposable
{
    // Flows from the world's thread into the background work that it starts, as the engine's log does.
    private static readonly FlowingValue<LogBook> _nearest = new();

    private readonly World _world;
    private readonly List<LogEntry> _entries = [];

    public LogBook(World world)
    {
        _world = world;
        _nearest.Value = this;
        EngineLines = new EngineLogCapture(world.Clock);
    }

    public event Action<string, LogClassification>? Logged;

    /// <summary>That of the application which this thread works for; null on a thread that the system or a device made.</summary>
    public static LogBook? Nearest => World.IsOnThisThread ? World.Current.Services.Get<LogBook>() : _nearest.Value;

    /// <summary>For the main thread.</summary>
    public IReadOnlyList<LogEntry> Entries => _entries;

    public EngineLogCapture EngineLines { get; }

    /// <summary>Whatever the thread. Entries of other threads come in the next frame.</summary>
    public void Log(string message, LogClassification classification, Exception? error = null)
    {
        WriteLine(message, classification, error);
        var entry = new LogEntry(classification, message, _world.Clock.UtcNow);
        if (World.IsOnThisThread)
            Add(entry);
        else
            _world.Tasks.Post(_ => Add(entry), null);
    }

    public void Clear() => _entries.Clear();

    public void Dispose()
    {
        if (_nearest.Value == this)
            _nearest.Value = null;
    }

    internal static void WriteLine(string message, LogClassification classification, Exception? error)
    {
        string? colour = Colour(classification);
        string area = colour is null ? $"MV {classification}" : $"<color=#{colour}>MV {classification}</color>";
        if (error is not null)
            Engine.Log.Error(area, message, error);
        else if (colour is not null)
            Engine.Log.Info(area, message);
    }

    private void Add(LogEntry entry)
    {
        _entries.Add(entry);
        Logged?.Invoke(entry.Message, entry.Classification);
    }

    /// <summary>Warnings have none: they go to the developer panels only.</summary>
    private static string? Colour(LogClassification classification) => classification switch
    {
        LogClassification.Info => "FF9416",
        LogClassification.Transcript => "C068F6",
        LogClassification.Step => "0076FF",
        LogClassification.Network => "00FF00",
        LogClassification.Error => "FF0000",
        LogClassification.Voice => "00CFFF",
        _ => null,
    };
}
