using System.Globalization;
using Mirevo.Engine;
using Mirevo.Engine.Timing;

namespace Mirevo.Core;

/// <summary>The last lines that the engine reported, warnings left out. It is added to <see cref="Log.Sink"/>.</summary>
public sealed class EngineLogCapture(Clock clock)
{
    private const int MostLines = 500;

    private readonly Lock _lock = new();
    private readonly Queue<string> _lines = new();

    /// <summary>Takes a line from whichever thread reported it.</summary>
    public void Add(LogLine line)
    {
        if (line.Level == LogLevel.Warning)
            return;
        string type = line.Error is not null ? "Exception" : line.Level == LogLevel.Error ? "Error" : "Log";
        string text = string.Create(
            CultureInfo.InvariantCulture, $"{clock.LocalNow:HH:mm:ss} [{type}] {line.Message}\n{line.Error}");
        lock (_lock)
        {
            _lines.Enqueue(text);
            if (_lines.Count > MostLines)
                _lines.Dequeue();
        }
    }

    public override string ToString()
    {
        lock (_lock)
            return string.Join('\n', _lines);
    }
}
