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
    private long _count;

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
            _count++;
            if (_lines.Count > MostLines)
                _lines.Dequeue();
        }
    }

    /// <summary>What is new since the last call.</summary>
    /// <param name="read">How many lines were read so far.</param>
    public string[] ReadSince(ref long read)
    {
        lock (_lock)
        {
            string[] news = [.. _lines.TakeLast((int)Math.Min(_count - read, MostLines))];
            read = _count;
            return news;
        }
    }

    public override string ToString()
    {
        lock (_lock)
            return string.Join('\n', _lines);
    }
}
