namespace Mirevo.SceneStaging.Props;

/// <summary>Shows some things and hides others as soon as it is there.</summary>
public sealed class InteractionModeDependentActivates : Component
{
    public IReadOnlyList<SceneObject> ActivatedObjects { get; init; } = [];

    public IReadOnlyList<SceneObject> DeactivatedObjects { get; init; } = [];

    protected override void OnStart()
    {
        foreach (var item in ActivatedObjects)
            item.ActiveSelf = true;
        foreach (var item in DeactivatedObjects)
            item.ActiveSelf = false;
    }
}
