using Mirevo.Engine;

namespace Mirevo.Avatars.Motion.Clips;

/// <summary>Records how its object moves, and what lies below it, as a clip that any such object can play.</summary>
public sealed class SceneObjectRecorder : Component
{
    private SceneObjectAnimation[] _transformAnimations = [];
    private float _nowTime;

    public bool IncludeChildren { get; init; } = true;

    /// <summary>It stops by itself after one more.</summary>
    public int MaxFrames { get; init; } = 5000;

    public bool IsRecording { get; private set; }

    public int FrameIndex { get; private set; }

    /// <summary>The last one made.</summary>
    public SceneObjectClip? Clip { get; private set; }

    /// <summary>The names from just below an object down to another one, joined by "/".</summary>
    public static string GetTransformPathName(SceneObject root, SceneObject target) =>
        target == root ? "" : target.Parent == root ? target.Name : $"{GetTransformPathName(root, target.Parent!)}/{target.Name}";

    public void StartRecording() => IsRecording = true;

    /// <summary>Makes the clip; the next recording begins empty.</summary>
    public void StopRecording()
    {
        IsRecording = false;
        Clip = new SceneObjectClip($"{Object.Name}.anim", _transformAnimations);
        ResetRecorder();
    }

    /// <summary>Forgets what was recorded since the last clip.</summary>
    public void ResetRecorder()
    {
        var recorded = IncludeChildren ? Object.Tree() : [Object];
        _transformAnimations = [.. recorded.Select(item => new SceneObjectAnimation(item.Transform, GetTransformPathName(Object, item)))];
        (FrameIndex, _nowTime) = (0, 0);
    }

    protected override void OnCreate() => ResetRecorder();

    protected override void PhysicsStep()
    {
        if (!IsRecording)
            return;
        _nowTime += World.Clock.FixedStep;
        foreach (var one in _transformAnimations)
            one.AddFrame(_nowTime);
        if (++FrameIndex <= MaxFrames)
            return;
        Log.Warning("Motion", "SceneObjectRecorder maximum frames recorded. Stopping.");
        StopRecording();
    }
}
