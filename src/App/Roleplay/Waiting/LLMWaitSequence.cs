/*
 * Keeps avatars looking thoughtful while FindStatus reports Waiting, and ends when that changes or
 * Config.Timeout has passed. TimelineCR starts the signs of thinking through LetThink, then polls
 * the status each frame and shows a loading popup if the wait grows long. Stop ends the
 * animations, the thinking behaviour and the popup, called by the timeline or by OnDestroy,
 * whichever comes first. Config and FindStatus have to be set before the timeline runs, since the
 * default status of null ends it at once.
 */
using System.Collections;
using Mirevo.Activities.Answers;
using Mirevo.Avatars;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.LanguageModel;
using Mirevo.SceneStaging.Rig;
using Mirevo.StepGraph;
using Mirevo.UI;
using Mirevo.UI.Placement;

namespace Mirevo.Roleplay.Waiting;

/// <summary>People look as if they think, until an answer of the language model is there, or time is up.</summary>
public sealed class LLMWaitSequence : Sequence
{
    private const string Thinking = "thinking";

    /// <summary>Seconds after which the last of them begins to think.</summary>
    private const float MaxDelay = 2;

    /// <summary>Metres from the middle of a head to its sign, and of a reference pixel.</summary>
    private const float SignDistance = 0.24f;
    private const float Metres = 0.0025f;

    private readonly List<Routine> _animations = [];
    /// <summary>
    /// Lets Stop do its work once, and not at all if nothing was awaited; otherwise it could hide a
    /// loading popup that this sequence did not show.
    /// </summary>
    private bool _isWaiting;

    public LLMWaitConfig Config { get; set; } = new();

    /// <summary>How far the answer is; null if nobody asked.</summary>
    public Func<LLMResponseStatus?> FindStatus { get; set; } = static () => null;

    private bool IsAwaited => FindStatus() == LLMResponseStatus.Waiting;

    protected override IEnumerator TimelineCR()
    {
        AppSettings.HardPauseAllowed = false;
        if (!IsAwaited)
            yield break;
        _isWaiting = true;
        foreach (var config in Config.AvatarsConfigs)
        {
            if (AvatarManager.Instance?.GetAvatar(config.Name) is { } avatar)
                LetThink(avatar, config);
        }
        bool isTold = false;
        // With a Timeout of 30 and a spawn time of 5, the popup comes after about 5 seconds and
        // the waiting ends just after 30. An answer within 5 seconds means no popup.
        for (float waited = 0; IsAwaited && waited <= Config.Timeout; waited += World.Clock.Delta)
        {
            if (!isTold && waited >= Config.LoadingPopupSpawnTime)
            {
                isTold = true;
                SystemUIManager.ShowLoading(Localisation.GetText(Config.LoadingPopupID), "");
            }
            yield return null;
        }
        Stop();
    }

    protected override void OnDestroy() => Stop();

    private void LetThink(Avatar avatar, AvatarWaitConfig config)
    {
        if (config.PlayAnimations)
            _animations.Add(StartRoutine(ThinkCR(avatar)));
        if (config is { PlayInterjections: true, InterjectionAudioData.Count: > 0 })
        {
            RecordingData.Interjections.Load(config.InterjectionAudioData, [avatar]).Forget("Loading the sounds of somebody who thinks");
            avatar.SetThinkingBehaviour(true);
        }
        if (config.ShowThinkingIcon && PlayerRigManager.Instance?.ActiveRig is { } rig)
            AddSign(avatar, config.IconSide, rig.EyeTransform);
    }

    private static IEnumerator ThinkCR(Avatar avatar)
    {
        yield return Wait.Seconds(Random.Shared.Between(0, MaxDelay));
        avatar.Animate(Thinking);
    }

    /// <summary>It goes with the step.</summary>
    private void AddSign(Avatar avatar, AvatarWaitConfig.Side side, Transform eyes)
    {
        var sign = new SceneObject("Thinking", Object).Add<Canvas>().Sized(Metrics.Strip, Metrics.Strip);
        sign.IsInRoom = true;
        sign.Transform.Position = avatar.AverageHeadPosition;
        sign.Transform.LocalScale = new Vector3(Metres);
        PositionHelper.UIBillboard(sign.Transform, eyes);
        // The sign's right depends on how the billboard call has turned it towards the eyes, so
        // the shift beside the head has to come after that call.
        sign.Transform.Position += sign.Transform.Right * (side == AvatarWaitConfig.Side.Left ? -SignDistance : SignDistance);
        sign.Object.Add<Background>().Surface = Surface.Strip;
        sign.AddIcon("more_horiz", Metrics.IconLarge).Pin(Anchor.Centre);
    }

    private void Stop()
    {
        if (!_isWaiting)
            return;
        _isWaiting = false;
        // A routine may still be in its random delay; left running, it would start the animation
        // after the avatar has gone back to idle.
        _animations.ForEach(static animation => animation.Stop());
        foreach (var config in Config.AvatarsConfigs)
        {
            // Somebody may be gone by now, which is not treated as an error here.
            if (AvatarManager.Instance?.GetAvatar(config.Name, errorOnNotFound: false) is not { } avatar)
                continue;
            if (config.PlayAnimations)
                avatar.SetToIdleAnimation();
            avatar.SetThinkingBehaviour(false);
        }
        SystemUIManager.HideLoading();
    }
}
