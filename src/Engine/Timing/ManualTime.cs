/*
 * Derives timestamp and UTC time from one tick count that Advance moves, so a Clock reading it
 * sees both change together.
 */
namespace Mirevo.Engine.Timing;

/// <summary>Time that stands still until it is advanced: for tests and benchmarks.</summary>
public sealed class ManualTime : TimeProvider
{
    private readonly DateTimeOffset _origin;
    private long _ticks;

    public ManualTime(DateTimeOffset? start = null) =>
        _origin = start ?? new DateTimeOffset(2030, 1, 1, 9, 0, 0, TimeSpan.Zero);

    /// <summary>
    /// Timestamps count TimeSpan ticks, which lets GetUtcNow add them to the origin unconverted.
    /// </summary>
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public override long GetTimestamp() => Interlocked.Read(ref _ticks);

    public override DateTimeOffset GetUtcNow() => _origin.AddTicks(GetTimestamp());

    public void Advance(double seconds) => Interlocked.Add(ref _ticks, (long)(seconds * TimeSpan.TicksPerSecond));
}
