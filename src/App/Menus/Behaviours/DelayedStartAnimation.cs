using Mirevo.Engine.Timing;
using Mirevo.Engine.UI.Animation;

namespace Mirevo.Menus.Behaviours;

/// <summary>Holds animations and a text below it back until somebody calls for them.</summary>
public sealed class DelayedStartAnimation : Component
{
    private Text? _text;
    private Vector3 _scale;

    public IReadOnlyList<StateAnimator> Animators { get; init; } = [];

    /// <summary>The state in which the animators begin.</summary>
    public string StartState { get; init; } = "Start";

    /// <summary>Seconds in which the text grows to its height.</summary>
    public float TextAnimationDuration { get; init; } = 1;

    public void MakeTextVisible()
    {
        if (_text is null)
            return;
        var place = _text.Transform;
        place.LocalScale = _scale with { Y = 0 };
        _text.Object.ActiveSelf = true;
        Tween.Float(0, _scale.Y, TextAnimationDuration, height => place.LocalScale = _scale with { Y = height }).For(this);
    }

    public void PlayDelayedAnimations()
    {
        foreach (var animator in Animators)
            animator.Play(StartState);
    }

    protected override void OnStart()
    {
        if (Object.FindInChildren<Text>() is not { } text)
            return;
        (_text, _scale) = (text, text.Transform.LocalScale);
        text.Object.ActiveSelf = false;
    }
}
