/*
 * Counts its own Update calls and, whenever the interval has passed on the real-time clock, turns
 * the count into frames per second, shows it and begins again at zero.
 */
using Mirevo.Engine;

namespace Mirevo.DevTools.Overlays;

/// <summary>Counts frames, and tells twice a second how many there are.</summary>
public sealed class DebugUI : BoxComponent
{
    /// <summary>Seconds.</summary>
    private const double FpsCounterUpdateInterval = 0.5;

    private Text _text = null!;
    private int _fpsAccumulator;
    private double _fpsCounterNextUpdateTime;

    /// <summary>Tells the log, too.</summary>
    public bool UseDebug { get; set; }

    protected override void Build() => _text = Object.Add<Text>();

    /// <summary>
    /// Set at the start, so that the first count also covers a full interval.
    /// </summary>
    protected override void OnStart() => _fpsCounterNextUpdateTime = World.Clock.RealTime + FpsCounterUpdateInterval;

    protected override void Update()
    {
        _fpsAccumulator++;
        if (World.Clock.RealTime <= _fpsCounterNextUpdateTime)
            return;
        // Dividing by the interval scales the count up to a second: 30 frames in 0.5 seconds show
        // as 60 FPS.
        int currentFps = (int)(_fpsAccumulator / FpsCounterUpdateInterval);
        _fpsAccumulator = 0;
        _fpsCounterNextUpdateTime += FpsCounterUpdateInterval;
        _text.Value = $"{currentFps} FPS";
        if (UseDebug)
            Log.Info("Frames", _text.Value);
    }
}
