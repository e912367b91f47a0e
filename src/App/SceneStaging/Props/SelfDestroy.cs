namespace Mirevo.SceneStaging.Props;

/// <summary>For events that take away what they belong to.</summary>
public sealed class SelfDestroy : Component
{
    public new void Destroy() => Object.Destroy();
}
