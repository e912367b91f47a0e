using System.Globalization;

namespace Mirevo.Voice.Recognition;

public sealed record TelemetryEvent(string Name, DateTime Timestamp, IReadOnlyDictionary<string, string> Properties)
{
    public override string ToString()
    {
        string properties = string.Join(", ", Properties.Select(static pair => $"{pair.Key}={pair.Value}"));
        return string.Create(
            CultureInfo.InvariantCulture, $"{Timestamp:HH:mm:ss.fff} {Name}{(properties.Length > 0 ? $" ({properties})" : "")}");
    }
}

public sealed record MetricStatistics(string Name, int Count, double Min, double Max, double Average, double Latest)
{
    public override string ToString() => string.Create(
        CultureInfo.InvariantCulture, $"{Name}: Count={Count}, Min={Min:F2}, Max={Max:F2}, Avg={Average:F2}, Latest={Latest:F2}");
}

/// <summary>What happened on the way to the speech service, for whoever looks for the reason of a failure.</summary>
public sealed record DiagnosticsReport
{
    public required DateTime GeneratedAt { get; init; }

    /// <summary>Those that are still kept.</summary>
    public required int TotalEvents { get; init; }

    public required IReadOnlyDictionary<string, int> Counters { get; init; }

    public required IReadOnlyDictionary<string, MetricStatistics> Metrics { get; init; }

    public override string ToString() => string.Join('\n',
    [
        string.Create(CultureInfo.InvariantCulture, $"=== Diagnostics Report ({GeneratedAt:yyyy-MM-dd HH:mm:ss}) ==="),
        $"Total Events: {TotalEvents}",
        "",
        "Counters:",
        .. Counters.OrderByDescending(static counter => counter.Value).Select(static counter => $"  {counter.Key}: {counter.Value}"),
        "",
        "Metrics:",
        .. Metrics.Values.Select(static metric => $"  {metric}"),
    ]);
}

/// <summary>Counts and measures what happens between the application and the speech service, in memory only.</summary>
/// <param name="maxEvents">Older events are forgotten; their counters stay.</param>
public sealed class SpeechRecognitionTelemetry(int maxEvents, TimeProvider? time = null)
{
    private const int LongestSeries = 1000;

    private readonly TimeProvider _time = time ?? TimeProvider.System;
    private readonly Queue<TelemetryEvent> _events = new();
    private readonly OrderedDictionary<string, Queue<double>> _metrics = [];
    private readonly OrderedDictionary<string, int> _counters = [];

    /// <summary>Oldest first.</summary>
    public IReadOnlyCollection<TelemetryEvent> Events => _events;

    public void RecordEvent(string name, params (string Key, string Value)[] properties)
    {
        _events.Enqueue(new TelemetryEvent(
            name, _time.GetUtcNow().UtcDateTime, properties.ToDictionary(static one => one.Key, static one => one.Value)));
        if (_events.Count > maxEvents)
            _events.Dequeue();
        IncrementCounter(name);
    }

    public void IncrementCounter(string name, int amount = 1) => _counters[name] = GetCounter(name) + amount;

    public int GetCounter(string name) => _counters.GetValueOrDefault(name);

    public void RecordMetric(string name, double value)
    {
        if (!_metrics.TryGetValue(name, out var series))
            _metrics[name] = series = new Queue<double>();
        series.Enqueue(value);
        if (series.Count > LongestSeries)
            series.Dequeue();
    }

    /// <returns>Null if nothing was measured under this name.</returns>
    public MetricStatistics? GetMetricStatistics(string name) => _metrics.TryGetValue(name, out var series)
        ? new MetricStatistics(name, series.Count, series.Min(), series.Max(), series.Average(), series.Last())
        : null;

    public DiagnosticsReport GetDiagnostics() => new()
    {
        GeneratedAt = _time.GetUtcNow().UtcDateTime,
        TotalEvents = _events.Count,
        Counters = new OrderedDictionary<string, int>(_counters),
        Metrics = new OrderedDictionary<string, MetricStatistics>(
            _metrics.Keys.Select(name => KeyValuePair.Create(name, GetMetricStatistics(name)!))),
    };

    public void Clear()
    {
        _events.Clear();
        _metrics.Clear();
        _counters.Clear();
    }
}
