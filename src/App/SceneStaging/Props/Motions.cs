using Mirevo.Engine;
using Mirevo.Engine.Animation;

namespace Mirevo.SceneStaging.Props;

// Small movements that a room's or an effect's author hangs on objects.

/// <summary>Keeps its object turned to another.</summary>
public sealed class FaceTowards : Component
{
    public Transform? Target { get; set; }

    /// <summary>Degrees by which it turns away from there.</summary>
    public Vector3 Offset { get; init; }

    protected override void Update()
    {
        if (Target is null)
            return;
        Transform.LookAt(Target.Position);
        Transform.Rotation = Quaternion.Normalize(Transform.Rotation * Angles.FromEuler(Offset));
    }
}

/// <summary>Turns its object about its own axes.</summary>
public sealed class SimpleRotater : Component
{
    /// <summary>Degrees a second about x, y and z.</summary>
    public Vector3 Speed { get; init; }

    protected override void Update() =>
        Transform.LocalRotation = Quaternion.Normalize(Transform.LocalRotation * Angles.FromEuler(Speed * World.Clock.Delta));
}

/// <summary>Holds something at one place of the world, whatever else moves it.</summary>
public sealed class LateUpdateOverrideTransform : Component
{
    public Transform? Target { get; set; }

    public Vector3 Position { get; set; }

    protected override void LateUpdate() => Target?.Position = Position;
}

/// <summary>Lets its object pulse and turn.</summary>
public sealed class TwinkleAnimation : Component
{
    private float _scaleSpeed;
    private float _rotationSpeed;

    public Vector2 MinMaxScaleSpeed { get; init; } = new(5, 10);

    /// <summary>Degrees a second.</summary>
    public Vector2 MinMaxRotationSpeed { get; init; } = new(50, 100);

    protected override void OnStart() =>
        (_scaleSpeed, _rotationSpeed) = (Between(MinMaxScaleSpeed), Between(MinMaxRotationSpeed));

    protected override void Update()
    {
        float time = (float)World.Clock.Time;
        Transform.LocalScale = Vector3.One * MathF.Sin(time * _scaleSpeed);
        Transform.LocalEulerAngles = new Vector3(0, 0, time * _rotationSpeed);
    }

    private static float Between(Vector2 range) => float.Lerp(range.X, range.Y, Random.Shared.NextSingle());
}

/// <summary>Plays people's clips faster from the start.</summary>
public sealed class AnimatorSpeedup : Component
{
    public IReadOnlyList<AnimationPlayer?> Animators { get; init; } = [];

    public float Speed { get; init; } = 20;

    protected override void OnStart()
    {
        foreach (var layer in Animators.OfType<AnimationPlayer>().SelectMany(static player => player.Layers))
            layer.Speed = Speed;
    }
}

/// <summary>Plays somebody's clip faster, as soon as there is one.</summary>
public sealed class TimelineSpeedup : Component
{
    public required AnimationPlayer Director { get; init; }

    public float Speed { get; init; } = 20;

    protected override void Update()
    {
        if (Director.Current is not { } playing)
            return;
        playing.Speed = Speed;
        Enabled = false;
    }
}
