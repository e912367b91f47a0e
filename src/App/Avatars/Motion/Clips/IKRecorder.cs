/*
 * Records three body parts of one avatar into clips and plays them on another. Both sides go
 * through BoneObjects, scene objects that stand for the bones: while recording they follow the
 * bones, and during playback they lead them. Recorders and animators are matched by index, in the
 * order of _parts, so that order must be the same for both bodies. A recording has to exist before
 * PlayAnimation does anything.
 */
using Mirevo.Engine;
using Mirevo.Engine.Animation;

namespace Mirevo.Avatars.Motion.Clips;

/// <summary>Records how somebody moves their head and hands, fingers included, and lets somebody else move so.</summary>
public sealed class IKRecorder : Component
{
    private static readonly string[] _parts = ["Head", "LeftHand", "RightHand"];

    private SceneObjectAnimator[] _animators = [];

    /// <summary>Who is recorded.</summary>
    public FullBodyTargets? AvatarIk { get; init; }

    /// <summary>Who moves like them.</summary>
    public FullBodyTargets? TargetIk { get; init; }

    /// <summary>Of head, left and right hand; empty before the first recording.</summary>
    public IReadOnlyList<SceneObjectRecorder> Recorders { get; private set; } = [];

    public void PrepareToRecord()
    {
        // Recorders are made once and used again; if AvatarIk was null the list is still empty,
        // and the next call tries again.
        if (Recorders.Count > 0)
            return;
        // Index 0 is the head, recorded alone; the hands bring their child bones, the fingers.
        Recorders = [.. BonesOf(AvatarIk).Select(static (part, index) =>
            part.Object.Find<SceneObjectRecorder>() ?? part.Object.Add(new SceneObjectRecorder { IncludeChildren = index > 0 }))];
    }

    public void StartRecording()
    {
        PrepareToRecord();
        foreach (var recorder in Recorders)
            recorder.StartRecording();
    }

    public void StopRecording()
    {
        if (Recorders.Count == 0)
            Log.Error("Motion", "An error occurred with the recorders.");
        foreach (var recorder in Recorders)
            recorder.StopRecording();
    }

    public void PlayAnimation()
    {
        if (Recorders.Count == 0 || Recorders.Any(static recorder => recorder.Clip is null))
        {
            Log.Error("Motion", "Recorder or recording not found!");
            return;
        }
        _animators = [.. BonesOf(TargetIk).Select(static part =>
        {
            // Otherwise the object would go on copying the bone and overwrite what the clip sets.
            part.Leads = true;
            return part.Object.GetOrAdd<SceneObjectAnimator>();
        })];
        // Without a TargetIk there are no animators, so nothing plays.
        for (int i = 0; i < _animators.Length; i++)
            _animators[i].Play(Recorders[i].Clip!);
    }

    /// <summary>Gives head and hands back to whatever moved them before.</summary>
    public void StopAnimation()
    {
        foreach (var animator in _animators)
        {
            animator.Enabled = false;
            // From the next solve on, the objects follow the bones again.
            animator.Object.Get<BoneObjects>().Leads = false;
        }
    }

    /// <summary>
    /// A missing body is logged and gives an empty array, so callers simply loop over nothing.
    /// </summary>
    private static BoneObjects[] BonesOf(FullBodyTargets? body)
    {
        if (body is not null)
            return [.. _parts.Select(part => BoneObjects.Of(body.Object.Get<Skeleton>(), part, includeChildren: part != "Head"))];
        Log.Error("Motion", "IK missing references!");
        return [];
    }
}
