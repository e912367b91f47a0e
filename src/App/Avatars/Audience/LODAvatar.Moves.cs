using System.Collections;
using Mirevo.Engine;
using Mirevo.Engine.Animation;
using Mirevo.Engine.Timing;
using Mirevo.People;
using Mirevo.People.Moves;

namespace Mirevo.Avatars.Audience;

/// <content>They sit idle, and now and then in another way, until they are told to do something.</content>
public sealed partial class LODAvatar
{
    /// <summary>Seconds in which one movement becomes the next.</summary>
    private const float AnimationTransitionTime = 0.5f;

    private readonly float _timerInterval = Random.Shared.Between(15, 40);
    private AnimationPlayer _player = null!;
    private ITween? _strengthFade;
    private float _ikStrength = 1;
    private float _timer;
    private bool _isIdle;

    /// <summary>Null for what all audiences can do.</summary>
    public AvatarAnimationSet? AnimationSet { get; set; }

    /// <summary>That of the clip which plays.</summary>
    public Stances CurrentStance { get; private set; } = Stances.Neutral;

    public Stances DefaultStance => CurrentSeat switch
    {
        { StandingSeat: true } => Stances.Stand_Neutral,
        { BedSeat: true } => Stances.Lay_Neutral,
        _ => Stances.Neutral,
    };

    /// <summary>Plays a clip with this tag, or an idle one.</summary>
    /// <param name="delay">Seconds.</param>
    /// <param name="groups">Separated by commas; empty for any clip.</param>
    public void Animate(string animation, Stances stance, float speed = 1, float delay = 0, string groups = "")
    {
        var found = string.IsNullOrWhiteSpace(groups)
            ? AnimationSet?.FindAnimation(animation, stance, exactMatch: false)
            : AnimationSet?.FindAnimationByTagAndGroups(animation, groups, stance, exactMatch: false);
        found ??= FindIdle();
        if (delay > 0)
            StartRoutine(PlayLaterCR(found, speed, delay));
        else
            Play(found, found is { IsIdle: true }, speed);
    }

    private IEnumerator PlayLaterCR(AvatarAnimation? animation, float speed, float delay)
    {
        yield return Wait.Seconds(delay);
        Play(animation, animation is { IsIdle: true }, speed);
    }

    private void Play(AvatarAnimation? animation, bool randomiseStartTime, float speed = 1)
    {
        if (animation is null || _player.FindClip(animation.Clip) is not { } clip)
        {
            MVLogger.Warning("Avatars", $"[LODAvatar:{Object.Name}] No animation/clip available to play.");
            return;
        }
        _isIdle = animation.IsIdle;
        bool isNew = _player.Current?.Clip != clip;
        var state = _player.Play(clip, AnimationTransitionTime);
        if (isNew)
        {
            (state.Speed, CurrentStance) = (speed, animation.Stances[0]);
            if (randomiseStartTime)
                state.Time = Random.Shared.NextSingle() * state.Length;
        }
        _strengthFade?.Kill();
        _strengthFade = Tween.Float(_ikStrength, animation.IKStrength, AnimationTransitionTime, strength => _ikStrength = strength).For(this);
        state.WhenEnded = state.Loops ? null : () => Play(FindIdle(), randomiseStartTime: false);
    }

    private AvatarAnimation? FindIdle() =>
        AnimationSet?.FindAnimation(AvatarAnimation.Idle, DefaultStance, exactMatch: false)
        ?? AnimationSet?.FindAnimation(AvatarAnimation.Idle, Stances.Neutral, exactMatch: false);

    /// <summary>A raised hand stays up: lowered in between, it would fly up again before it is lowered.</summary>
    private void VaryIdle()
    {
        if (!_isIdle || CurrentStance != DefaultStance || (_timer += World.Clock.Delta) < _timerInterval)
            return;
        _timer = 0;
        Play(AnimationSet?.FindRandomAnimationOfStance(DefaultStance, idleOnly: true) ?? FindIdle(), randomiseStartTime: false);
        SetEmotionTo(Emotions.Neutral);
    }
}
