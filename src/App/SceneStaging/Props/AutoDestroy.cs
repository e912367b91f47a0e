using Mirevo.Engine.Timing;

namespace Mirevo.SceneStaging.Props;

/// <summary>Takes its object away a moment after that has come.</summary>
public sealed class AutoDestroy : Component
{
    /// <summary>Seconds.</summary>
    public float Lifetime { get; init; } = 1;

    protected override void OnStart() => Tween.Float(0, 1, Lifetime, static _ => { }).For(this).Then(Object.Destroy);
}
