using System.Globalization;

namespace Mirevo.UI.Meters;

/// <summary>The time as a text: the learner's own, or that of a story, which begins with the clock and goes on from there.</summary>
public sealed class Clock : Component
{
    private double _start;
    private DateTime _clockTime;
    private string _fakeStartTime = "";
    private long _second = -1;

    /// <summary>Without one, the text of its own object.</summary>
    public Text? Text { get; set; }

    public string DisplayFormat { get; init; } = "hh:mm:ss";

    public bool FakeTime { get; init; } = true;

    /// <summary>Date and time, or the time alone: "14:05". Set later, the story goes on from there.</summary>
    public string FakeStartTime
    {
        get => _fakeStartTime;
        set
        {
            _fakeStartTime = value;
            _start = World.Clock.UnscaledTime;
            if (!DateTime.TryParse(value, CultureInfo.InvariantCulture, out _clockTime))
                MVLogger.Warning("Rooms", $"{this}: \"{value}\" is no time.");
        }
    }

    protected override void OnCreate() => Text ??= Object.GetOrAdd<Text>();

    protected override void Update()
    {
        var time = FakeTime ? _clockTime.AddSeconds(World.Clock.UnscaledTime - _start) : World.Clock.LocalNow;
        if (time.Ticks / TimeSpan.TicksPerSecond == _second)
            return;
        _second = time.Ticks / TimeSpan.TicksPerSecond;
        Text!.Value = time.ToString(DisplayFormat, CultureInfo.InvariantCulture);
    }
}
