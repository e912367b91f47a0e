using Mirevo.Engine.Animation;
using Mirevo.Engine.Timing;
using Mirevo.People;
using Mirevo.People.Moves;

namespace Mirevo.Avatars;

/// <content>Movements are asked for by tag; the stance decides which clips fit.</content>
public sealed partial class Avatar
{
    private const string Freeze = "freeze";

    /// <summary>Seconds in which one movement becomes the next.</summary>
    private const float TransitionTime = 0.5f;

    /// <summary>How often somebody looks for a way to rest that nobody else there shows.</summary>
    private const int MostDraws = 8;

    /// <summary>Searched first; those of the gender follow. Null for who has none of their own.</summary>
    public AvatarAnimationSet? AnimationSet { get; set; }

    /// <summary>All movements that can be asked for.</summary>
    public IEnumerable<AvatarAnimation> Animations => (AnimationSet?.Animations ?? [])
        .Concat(SharedAnimations.Current.Get(CurrentSeat?.AvatarAnimationOverride ?? AvatarAnimationOverride.Default).For(Gender)?.Animations ?? []);

    public Stances CurrentStance { get; private set; } = Stances.Neutral;

    /// <summary>Also true for who lies.</summary>
    public bool IsStanding => CurrentStance >= Stances.Stand_Neutral;

    public bool IsInSittingStance => !IsStanding;

    /// <param name="stance"><see cref="Stances.NoChange"/> leaves it as it is.</param>
    public void SetBodyStance(Stances stance)
    {
        if (stance == Stances.NoChange)
            return;
        CurrentStance = stance;
        AnnounceClothingStance();
    }

    /// <summary>
    /// Plays a clip with this tag, or an idle one. "freeze" and "unfreeze" hold the pose and let it go on. A tag that
    /// nothing has, with "_" and the name of a seat behind it, moves there.
    /// </summary>
    public void Animate(string request, bool findExactMatch = false)
    {
        if (AppSettings.Features.VR && EmbodiedByUser)
            return; // The learner moves.
        if (request.Contains(Freeze, StringComparison.Ordinal))
        {
            SetFreezeState(request == Freeze);
            return;
        }
        IK?.Enabled = false;
        var animation = FindAnimation(request, CurrentStance, findExactMatch);
        if (animation is null && MoveSeat(request))
            return;
        animation ??= FindAnimation(AvatarAnimation.Idle, CurrentStance, findExactMatch);
        if (animation is not null)
            Animate(animation, animation.IsIdle);
    }

    /// <param name="fade">Seconds in which it takes over.</param>
    public void Animate(AvatarAnimation? animation, bool randomiseStartTime, float fade = TransitionTime)
    {
        if (AnimationPlayer is not { } player || animation is null || player.FindClip(animation.Clip) is not { } clip)
        {
            MVLogger.Warning("Avatars", $"Avatar {Object.Name}: Cannot animate with null animation or clip");
            return;
        }
        player.Enabled = true;
        if (player.Current?.Clip == clip)
        {
            player.Play(clip);
            return;
        }
        var state = FadeTo(player, clip, animation, fade);
        if (randomiseStartTime)
            state.Time = Random.Shared.NextSingle() * state.Length;
        if (!state.Loops)
            state.WhenEnded = ReturnToIdle;
    }

    /// <summary>Holds the pose, with open eyes.</summary>
    public void SetFreezeState(bool freeze)
    {
        Face?.BlinkingEnabled = !freeze;
        AnimationPlayer?.SetFrozen(freeze);
    }

    /// <summary>Waits, and looks at nobody.</summary>
    public void SetToWaitAnimation()
    {
        LookAt((Avatar?)null);
        Animate(AvatarAnimation.Wait);
        SetupDisabledAvatar(IsDisabled);
    }

    public void SetToIdleAnimation()
    {
        Animate(AvatarAnimation.Idle);
        SetupDisabledAvatar(IsDisabled);
    }

    /// <summary>Whoever rests does so like nobody else there, if possible: people who sit alike look like copies.</summary>
    private AvatarAnimation? FindAnimation(string tag, Stances stance, bool exactMatch)
    {
        var found = FindAnimationWithFallback(tag, stance, exactMatch);
        if (found is not { IsIdle: true })
            return found;
        var shown = World.Scenes.FindAll<Avatar>().Where(other => other != this)
            .Select(static other => other.AnimationPlayer?.Current?.Clip.Name).ToHashSet();
        for (int i = 0; i < MostDraws && shown.Contains(found?.Clip); i++)
            found = FindAnimationWithFallback(tag, stance, exactMatch);
        return found;
    }

    /// <summary>Special seats have clips of their own and borrow none: nobody sits up in a dentist's chair to nod.</summary>
    private AvatarAnimation? FindAnimationWithFallback(string tag, Stances stance, bool exactMatch)
    {
        var kind = CurrentSeat?.AvatarAnimationOverride ?? AvatarAnimationOverride.Default;
        var shared = SharedAnimations.Current.Get(kind);
        if (kind == AvatarAnimationOverride.Default)
        {
            return AnimationSet?.FindAnimation(tag, stance, exactMatch)
                ?? shared.For(Gender)?.FindAnimation(tag, stance, exactMatch)
                ?? shared.ForOthers(Gender)?.FindAnimation(tag, stance, exactMatch);
        }
        var found = shared.For(Gender)?.FindAnimation(tag, stance, exactMatch);
        if (found is null)
            MVLogger.Log($"[Avatar] '{tag}' not found for {Object.Name} in '{kind}'", LogClassification.Error);
        return found;
    }

    private void ReturnToIdle()
    {
        if (FindAnimation(AvatarAnimation.Idle, CurrentStance, exactMatch: false) is { } idle
            && AnimationPlayer!.FindClip(idle.Clip) is { } clip)
            FadeTo(AnimationPlayer, clip, idle, TransitionTime);
    }

    private PlayState FadeTo(AnimationPlayer player, Clip clip, AvatarAnimation animation, float fade)
    {
        if (EyesAndHead is { } gaze)
            Tween.Float(gaze.IKWeightScale, animation.IKStrength, TransitionTime, scale => gaze.IKWeightScale = scale).For(gaze);
        return player.Play(clip, fade);
    }
}
