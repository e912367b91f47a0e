using System.Collections;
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
        StartRoutine(ActivateCR());
    }

    private IEnumerator ActivateCR()
    {
        yield return Wait.Seconds(Delay);
        Target.ActiveSelf = true;
    }
}
