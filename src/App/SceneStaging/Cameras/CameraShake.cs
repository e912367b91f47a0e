using Mirevo.Engine.Timing;

namespace Mirevo.SceneStaging.Cameras;

/// <summary>Shakes something up and down, such as the learner's view ("Camera") as a door slams.</summary>
public sealed class CameraShake : Component
{
    private Vector3 _rest;
    private ITween? _ramp;

    /// <summary>From 0 for still to 1.</summary>
    public float ShakeIntensity { get; set; }

    /// <summary>Metres. It only ever goes up from where it rests.</summary>
    public float VerticalMaxOffset { get; init; } = 0.2f;

    /// <summary>Without one, its own object shakes.</summary>
    public Transform? TargetTransform { get; set; }

    public float ShakeSpeed { get; init; } = 10;

    /// <summary>Seconds in which it gets stronger and weaker.</summary>
    public float RampDuration { get; init; } = 1;

    private Transform Target => TargetTransform ?? Transform;

    public void StartShake()
    {
        if (ShakeIntensity == 0)
            _rest = Target.LocalPosition;
        Ramp(1);
    }

    public void StopShake() => Ramp(0);

    protected override void OnStart() => _rest = Target.LocalPosition;

    protected override void Update()
    {
        if (ShakeIntensity != 0)
            Place(ShakeIntensity * VerticalMaxOffset * Noise((float)World.Clock.Time * ShakeSpeed));
    }

    protected override void OnDisable()
    {
        if (ShakeIntensity == 0)
            return;
        Place(0);
        ShakeIntensity = 0;
    }

    private void Place(float height) => Target.LocalPosition = _rest + Vector3.UnitY * height;

    private void Ramp(float intensity)
    {
        _ramp?.Kill();
        _ramp = Tween.Float(ShakeIntensity, intensity, RampDuration, value => ShakeIntensity = value).For(this).Then(() =>
        {
            if (intensity == 0)
                Place(0);
        });
    }

    /// <summary>Goes smoothly between 0 and 1 and never repeats.</summary>
    private static float Noise(float time)
    {
        float share = time - MathF.Floor(time);
        float way = share * share * (3 - 2 * share);
        return float.Lerp(ValueAt(MathF.Floor(time)), ValueAt(MathF.Floor(time) + 1), way);

        static float ValueAt(float step)
        {
            float value = MathF.Sin(step * 12.9898f) * 43758.547f;
            return value - MathF.Floor(value);
        }
    }
}
