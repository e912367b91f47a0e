using Mirevo.Avatars;
using Mirevo.Engine;
using Mirevo.SceneStaging.Cameras;
using Mirevo.SceneStaging.Directions;
using Mirevo.SceneStaging.Triggers;
using Mirevo.Sessions.Scripts;

namespace Mirevo.Dialogs.Speaking;

/// <summary>What people, camera and room do during a line.</summary>
/// <param name="context">The section around it, if directions from before the line have to be made up for.</param>
/// <param name="length">Seconds of the recording.</param>
internal sealed class PartCues(SpeechPart part, Speaker speaker, ScriptSection? context, float length)
{
    private static readonly AvatarDirection _default = new() { Animation = "idle" };

    private readonly Cues<AvatarDirection> _directions = new(part.Animations);
    private readonly Cues<CameraInstruction> _cameras = new(part.CameraInstructions);
    private readonly Cues<Trigger> _triggers = new(part.Triggers);

    public bool MovesCamera { get; init; }

    public void Begin(float time)
    {
        if (time > 0)
        {
            _directions.Skip(time);
            _cameras.Skip(time);
            _triggers.Skip(time);
        }
        if (part.Animations.Count == 0)
            AvatarDirection.Play(speaker.Avatar, _default, length, skipAnimations: false);
        Do(time);
    }

    /// <summary>Does what is due at this moment of the line.</summary>
    public void Do(float time)
    {
        while (_directions.TryTake(time, out var direction))
            Direct(direction, time);
        // One a frame: the next would hide this one.
        if (MovesCamera && _cameras.TryTake(time, out var camera))
            CameraDirector.Instance?.PlayCameraInstruction(camera);
        while (_triggers.TryTake(time, out var trigger))
            TriggerManager.InitTrigger(trigger);
    }

    private void Direct(AvatarDirection direction, float time)
    {
        var subject = direction.Subject.Length == 0
            ? speaker.Avatar
            : AvatarManager.Instance?.GetAvatar(direction.Subject, errorOnNotFound: false);
        if (context is not null)
            direction = AvatarDirection.FixUpAvatarDirectionForReplays(context, direction) ?? direction;
        if (direction.Animation.Length == 0)
            direction = direction with { Animation = _default.Animation };
        if (subject is not null)
            AvatarDirection.Play(subject, direction, subject == speaker.Avatar ? length - time : 0, skipAnimations: false);
        else if (ScriptTarget.Find(direction.Subject, warnIfMissing: false) is { } target)
            target.SetCommand(direction.Animation);
        else if (direction.Subject.Length > 0)
            Log.Error("Dialogs", $"Could not find target : {direction.Subject}");
    }
}
