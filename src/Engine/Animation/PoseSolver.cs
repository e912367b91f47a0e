using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Animation;

/// <summary>Changes a person's pose after the clips, such as turning the head to a point.</summary>
public abstract class PoseSolver : Component
{
    protected Skeleton Skeleton { get; private set; } = null!;

    /// <summary>Lower ones solve first.</summary>
    internal virtual int Order => 0;

    /// <summary>Once a frame while somebody sees the person, or when the pose is wanted at once.</summary>
    protected internal abstract void Solve();

    protected override void OnCreate() => Skeleton = Object.Get<Skeleton>();

    protected override void OnEnable() => Skeleton.Add(this);

    protected override void OnDisable() => Skeleton.Remove(this);
}
