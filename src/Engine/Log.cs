namespace Mirevo.Engine;

public enum LogLevel
{
    Info,
    Warning,
    Error,
}

public readonly record struct LogLine(LogLevel Level, string Area, string Text, Exception? Error = null)
{
    public string Message => $"[{Area}] {Text}";

    public override string ToString() => Error is null ? Message : $"{Message}: {Error}";
}

/// <summary>
/// Where the engine reports. The application sets <see cref="Sink"/>; until then lines go to standard error.
/// </summary>
public static class Log
{
    // Flows from a world's thread into the background work that it starts, so that tests side by side keep apart.
    private static readonly FlowingValue<Action<LogLine>> _sink = new();

    public static Action<LogLine>? Sink
    {
        get => _sink.Value;
        set => _sink.Value = value;
    }

    public static void Info(string area, string text) => Write(new LogLine(LogLevel.Info, area, text));

    public static void Warning(string area, string text) => Write(new LogLine(LogLevel.Warning, area, text));

    public static void Error(string area, string text, Exception? error = null) =>
        Write(new LogLine(LogLevel.Error, area, text, error));

    private static void Write(LogLine line)
    {
        if (Sink is { } sink)
            sink(line);
        else if (!_sink.IsOver)
            Console.Error.WriteLine(line);
    }
}
