using System.Collections;
using Mirevo.Core.Errors;
using Mirevo.Engine;
using Mirevo.Engine.Timing;
using Mirevo.People;
using Mirevo.SceneStaging.Cameras;
using Mirevo.SceneStaging.Rig;
using Mirevo.Sessions.Scripts;

namespace Mirevo.Avatars.Audience;

/// <summary>What a whole audience does at once, and how one of them gets the word. Scripts reach it as "Audience".</summary>
public sealed class LODAvatarActions : ScriptTarget
{
    /// <summary>Seconds from one look for a speaker to the next.</summary>
    private const float FOLLOW_CONVERSATION_POLL_INTERVAL = 0.15f;

    /// <summary>Seconds of silence after which people turn away from a speaker.</summary>
    private const float FOLLOW_CONVERSATION_SPEAKER_HOLD_TIME = 0.3f;

    /// <summary>Metres from a seat up to the face, and from there to the camera.</summary>
    private const float HeadHeight = 1.15f;
    private const float CameraDistance = 0.85f;

    /// <summary>Degrees: from so near, more would distort a face.</summary>
    private const float FieldOfView = 44;

    private Routine? _followConversationRoutine;

    /// <summary>Those who take part in a round of questions.</summary>
    public List<LODAvatar> ActiveAvatars { get; } = [];

    private LODAvatarSetup Setup => Object.Get<LODAvatarSetup>();

    private static CameraController? Camera => PlayerRigManager.Instance?.ActiveRig?.CameraController;

    /// <summary>Of a command's words, parted by "_", the first two count.</summary>
    public override void SetCommand(string command)
    {
        switch (string.Join('_', command.Split('_').Take(2)).ToLowerInvariant())
        {
            case "":
                break;
            case "cue_scanroom":
                GroupAnimation("scanRoom", Stances.Stand_Neutral, 1, 1.4f, randomSpeed: true);
                break;
            case "cue_clap":
                GroupAnimation("clap", Stances.Neutral);
                break;
            case "cue_distraction":
                GroupAnimation("distraction", Stances.Neutral);
                break;
            case "cue_followconversation":
                StartFollowConversation();
                break;
            default:
                MVLogger.Log($"[LODAvatarActions] Unknown command: {command}");
                break;
        }
    }

    /// <summary>Everybody does the same, each in a way and at a speed of their own.</summary>
    public void GroupAnimation(string animationTag, Stances stance, float minSpeed = 1, float maxSpeed = 1, bool randomSpeed = false)
    {
        if (Setup.GetActionAvailableAvatars().Count == 0)
        {
            ErrorHandlingManager.Instance?.HandleError(ErrorConsts.LOD_AVATARS_FAILED, $"No avatars loaded from {nameof(GroupAnimation)}");
            return;
        }
        foreach (var avatar in Setup.GetAllLoadedAvatars())
            avatar.Animate(animationTag, stance, randomSpeed ? Random.Shared.Between(minSpeed, maxSpeed) : 1);
    }

    /// <summary>One of them does something, such as raising a hand.</summary>
    /// <param name="groups">Clips of one group fit each other; empty for any.</param>
    public Task AnimateAvatarAsync(LODAvatar avatar, string animationID, string groups)
    {
        MVLogger.Log($"[LODAvatarActions] Animating avatar: {avatar.Object.Name} with {animationID}");
        avatar.Animate(animationID, Stances.Neutral, groups: groups);
        return Task.CompletedTask;
    }

    public void ToggleIndicatorState(LODAvatar avatar, bool enabled) => avatar.ToggleIndicator(enabled);

    /// <summary>Brings the learner's view before somebody's face.</summary>
    /// <param name="waitForCameraZoomComplete">Seconds.</param>
    public async Task ZoomInOnAvatarAsync(LODAvatar avatar, float waitForCameraZoomComplete)
    {
        MVLogger.Log($"[LODAvatarActions] Zooming in on avatar: {avatar.Object.Name}");
        if (Camera is not null)
            await avatar.ShowCloseUp(); // While the view stands still, nobody notices that it takes a moment.
        if (avatar.Exists() && Camera is { } camera)
        {
            var head = (avatar.CurrentSeat?.Transform ?? avatar.Transform).Position + (Vector3.UnitY * HeadHeight);
            var way = (camera.Transform.Position - head) with { Y = 0 };
            way = Vector3.Normalize(way.LengthSquared() < 0.0001f ? -avatar.Transform.Forward : way);
            camera.SetPositionAndRotation(head + (way * CameraDistance), Angles.Look(-way, Vector3.UnitY), animate: true);
            camera.SetFOV(FieldOfView, animate: true);
        }
        await Pause(waitForCameraZoomComplete);
    }

    /// <summary>Brings back the view that the content asked for last.</summary>
    /// <param name="waitForCameraZoomComplete">Seconds.</param>
    public async Task ZoomOutFromAvatarAsync(float waitForCameraZoomComplete)
    {
        MVLogger.Log("[LODAvatarActions] Zooming out from avatar");
        if (CameraDirector.Instance is { LastPlayedInstruction: { } view } director)
            director.PlayCameraInstruction(view with { Transition = CameraTransitionType.Lerp });
        else
            Camera?.ResetToDefaultAnimate();
        await Pause(waitForCameraZoomComplete);
        foreach (var avatar in this.Exists() ? Setup.GetAllLoadedAvatars() : [])
            avatar.HideCloseUp();
    }

    /// <summary>From now on everybody looks at whoever speaks, and at the learner when nobody does.</summary>
    public void StartFollowConversation() => _followConversationRoutine ??= StartRoutine(FollowConversationCR());

    private static Task Pause(float seconds) => MVAsyncUtilities.Delay((int)(seconds * 1000));

    private IEnumerator FollowConversationCR()
    {
        Component? speaker = null;
        Transform? target = null;
        for (float silence = 0; ; silence += FOLLOW_CONVERSATION_POLL_INTERVAL)
        {
            yield return Wait.Seconds(FOLLOW_CONVERSATION_POLL_INTERVAL);
            if (FindSpeaker() is var (found, face))
                (speaker, target, silence) = (found, face, 0);
            else if (silence >= FOLLOW_CONVERSATION_SPEAKER_HOLD_TIME || !speaker.Exists())
                (speaker, target) = (null, null);
            var learner = LODAvatarSetup.GetUserLookAtTransform();
            foreach (var avatar in Setup.GetAllLoadedAvatars().Where(static one => !one.IsChatting))
                avatar.SetLookAt(avatar == speaker ? learner : target ?? learner);
        }
    }

    private (Component Speaker, Transform Face)? FindSpeaker()
    {
        foreach (var avatar in Setup.GetAllLoadedAvatars())
        {
            if (avatar is { IsChatting: false, AudioSource.IsPlaying: true })
                return (avatar, avatar.GetHeadTransform());
        }
        foreach (var avatar in AvatarManager.Instance?.GetActiveAvatars(includeUser: false) ?? [])
        {
            if (avatar.VoiceSource is { IsPlaying: true })
                return (avatar, avatar.GazeTarget?.Transform ?? avatar.Transform);
        }
        return null;
    }
}
