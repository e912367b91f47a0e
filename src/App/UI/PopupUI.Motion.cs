using System.Collections;
using Mirevo.Engine.Timing;
using Mirevo.Engine.UI.Animation;

namespace Mirevo.UI;

// How a popup comes, goes and makes room for others. All of it goes on while game time stands still.
public partial class PopupUI
{
    /// <summary>Seconds after which it counts as open or closed, although its animation has not ended.</summary>
    private const float LongestTransition = 1;

    /// <summary>By which it steps back for each layer above it.</summary>
    private const float LayerDistance = 0.15f;
    private const float StepBackSeconds = 0.3f;

    private Routine? _transition;
    private float _restDepth;

    /// <summary>Answers to the triggers "Open" and "Close"; unless it is set, the popup moves as all panels do.</summary>
    public StateAnimator Animator
    {
        get => field ??= Object.Add(new StateAnimator { States = AnimatorState.OfPanel });
        set;
    }

    /// <summary>Another popup stands in the same place, so this one is out of sight until that is gone.</summary>
    internal bool IsCovered { get; private set; }

    internal void StepBack(int layersAbove, bool isCovered)
    {
        if (isCovered != IsCovered)
            Animator.SetTrigger(isCovered ? "Cover" : "Open");
        IsCovered = isCovered;
        Object.GetOrAdd<Group>().IsInteractable = layersAbove == 0;
        float depth = _restDepth + layersAbove * LayerDistance;
        if (depth != Transform.LocalPosition.Z)
            Tween.Float(Transform.LocalPosition.Z, depth, StepBackSeconds, SetDepth).Unscaled().For(this);
    }

    private void SetDepth(float depth) => Transform.LocalPosition = Transform.LocalPosition with { Z = depth };

    private void Animate(string trigger, Action whenDone)
    {
        _transition?.Stop();
        Animator.SetTrigger(trigger);
        _transition = StartRoutine(AnimateCR(whenDone));
    }

    private IEnumerator AnimateCR(Action whenDone)
    {
        bool hasEnded = false;
        double latestEnd = World.Clock.UnscaledTime + LongestTransition;
        void End(string state) => hasEnded = true;
        Animator.Ended.Add(End);
        try
        {
            yield return Wait.Until(() => hasEnded || World.Clock.UnscaledTime >= latestEnd);
        }
        finally
        {
            Animator.Ended.Remove(End);
        }
        whenDone();
    }
}
