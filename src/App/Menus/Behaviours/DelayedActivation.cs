using Mirevo.Engine.Timing;

namespace Mirevo.Menus.Behaviours;

/// <summary>Shows something a while later.</summary>
public sealed class DelayedActivation : Component
{
    public required SceneObject Target { get; init; }

    /// <summary>Seconds.</summary>
    public float Delay { get; init; }

    protected override void OnStart()
    {
        Target.ActiveSelf = false;
        // No routine: the target may well be what this stands on.
        Tween.Float(0, 1, Delay, static _ => { }).For(this).Then(() => Target.ActiveSelf = true);
    }
}
