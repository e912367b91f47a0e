using Mirevo.Engine.UI.Animation;

namespace Mirevo.Menus.Behaviours;

/// <summary>Switches its object off once that has faded out.</summary>
public sealed class FadeAnimationListener : Component
{
    /// <summary>What the end of the animation calls.</summary>
    private const string HiddenMark = "Hidden";

    public void Hidden() => Object.ActiveSelf = false;

    protected override void OnEnable() => Object.Find<StateAnimator>()?.Marked.Add(Hear);

    protected override void OnDisable() => Object.Find<StateAnimator>()?.Marked.Remove(Hear);

    private void Hear(string mark)
    {
        if (mark == HiddenMark)
            Hidden();
    }
}
