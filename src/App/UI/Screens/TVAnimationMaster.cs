using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI;

namespace Mirevo.UI.Screens;

/// <summary>On the root of a screen in the room: plays animations of its parts by name.</summary>
public sealed class TVAnimationMaster : BoxComponent
{
    public List<TVAnimator> TVAnimators { get; private set; } = [];

    /// <summary>Looks for the parts again, after some were added or replaced.</summary>
    public void FindAllTVAnimatorsInChildren() => TVAnimators = Object.FindAllInChildren<TVAnimator>();

    /// <summary>Parts that do not know the id stay as they are.</summary>
    public void StartAnimation(string id)
    {
        foreach (var animator in TVAnimators)
            animator.DoAnimation(id);
    }

    protected override void OnCreate() => FindAllTVAnimatorsInChildren();
}
