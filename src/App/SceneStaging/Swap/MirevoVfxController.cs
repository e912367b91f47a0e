namespace Mirevo.SceneStaging.Swap;

/// <summary>Says what a step's changes of body look like.</summary>
public sealed class MirevoVfxController : Component
{
    /// <summary>Has a <see cref="MirevoVfx"/> on its root.</summary>
    public Template? EffectTemplate { get; init; }
}
