using Mirevo.Engine.Timing;

namespace Mirevo.Core;

public readonly record struct LogEntry(LogClassification Classification, string Message);

/// <summary>Keeps every entry for as long as the application runs.</summary>
public sealed class LogBook(Clock clock)
{
    private readonly List<LogEntry> _entries = [];

    public event Action<string, LogClassification>? Logged;

    public IReadOnlyList<LogEntry> Entries => _entries;

    public EngineLogCapture EngineLines { get; } = new(clock);

    public void Log(string message, LogClassification classification)
    {
        if (Colour(classification) is { } colour)
            Engine.Log.Info($"<color=#{colour}>MV {classification}</color>", message);
        _entries.Add(new LogEntry(classification, message));
        Logged?.Invoke(message, classification);
    }

    public void Clear() => _entries.Clear();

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
