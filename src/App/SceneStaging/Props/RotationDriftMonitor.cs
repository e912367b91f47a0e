/*
 * Remembers the yaw of each target at the start and logs at intervals how far it has turned since.
 * OnStart fills the list of starting angles, and Update pairs it with the targets by position, so
 * both must keep the same order.
 */
using System.Globalization;
using Mirevo.Engine;

namespace Mirevo.SceneStaging.Props;

/// <summary>Logs how far things have turned that should stand still.</summary>
public sealed class RotationDriftMonitor : Component
{
    private readonly List<float> _starts = [];
    private float _timer;

    public IReadOnlyList<Target> Targets { get; init; } = [];

    /// <summary>Seconds.</summary>
    public float LogInterval { get; init; } = 5;

    public sealed record Target(string Label, Transform? Transform);

    /// <summary>From -180 to 180 degrees.</summary>
    internal static float Drift(float start, float now)
    {
        // From 350 to 10 the difference of -340 becomes 20; from 10 to 350 it is 340, which
        // becomes -20.
        float drift = Core.Numbers.Math.Angle360(now - start);
        return drift > 180 ? drift - 360 : drift;
    }

    /// <summary>
    /// A target without a transform still adds a 0, which keeps the later entries aligned.
    /// </summary>
    protected override void OnStart() => _starts.AddRange(Targets.Select(static target => YawOf(target.Transform)));

    protected override void Update()
    {
        _timer += World.Clock.Delta;
        if (_timer < LogInterval)
            return;
        // Time beyond the interval is dropped, not carried over.
        _timer = 0;
        MVLogger.Info("Rooms", "=== ROTATION DRIFT CHECK ===");
        foreach (var (target, start) in Targets.Zip(_starts).Where(static pair => pair.First.Transform is not null))
        {
            float drift = Drift(start, YawOf(target.Transform));
            MVLogger.Info("Rooms", string.Format(CultureInfo.InvariantCulture, "{0} drift: {1:F4} degrees", target.Label, drift));
        }
    }

    private static float YawOf(Transform? transform) => transform?.EulerAngles.Y ?? 0;
}
