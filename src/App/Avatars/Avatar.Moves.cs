using Mirevo.Avatars.Moves;

namespace Mirevo.Avatars;

/// <content>Movements are asked for by tag; the stance decides which clips fit.</content>
public sealed partial class Avatar
{
    /// <summary>Searched first; those of the gender follow. A unit may bring its own.</summary>
    public AvatarAnimationSet? AnimationSet { get; set; }

    /// <summary>
    /// Plays a clip with this tag, or an idle one. "freeze" and "unfreeze" hold the pose and let it go on. A tag that
    /// nothing has, with "_" and the name of a seat behind it, moves there.
    /// </summary>
    public void Animate(string request, bool findExactMatch = false)
    {
    }

    public void Animate(AvatarAnimation? animation, bool randomiseStartTime)
    {
    }

    public void SetFreezeState(bool freeze)
    {
    }

    /// <summary>Waits, and looks at nobody.</summary>
    public void SetToWaitAnimation()
    {
    }

    public void SetToIdleAnimation()
    {
    }
}
