namespace Mirevo.SceneStaging.Props;

/// <summary>Takes its object away when it is told to.</summary>
public sealed class SelfDestroy : Component
{
    public new void Destroy() => Object.Destroy();
}
