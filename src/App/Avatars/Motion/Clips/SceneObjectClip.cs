namespace Mirevo.Avatars.Motion.Clips;

/// <summary>A movement of an object and of those below it, which are found by their paths.</summary>
public sealed record SceneObjectClip(string Name, IReadOnlyList<SceneObjectAnimation> Objects)
{
    /// <summary>Seconds; 0 for a recording without a frame.</summary>
    public float Length { get; } = Objects.Max(static one => one.Curves[0].AnimCurve is [.., var last] ? last.Time : 0);

    /// <summary>What has no object of its path is left out.</summary>
    public void Apply(SceneObject root, float time)
    {
        if (Length <= 0)
            return;
        foreach (var one in Objects)
        {
            if ((one.PathName.Length == 0 ? root : root.FindPath(one.PathName)) is { } target)
                one.Apply(target.Transform, time);
        }
    }
}
