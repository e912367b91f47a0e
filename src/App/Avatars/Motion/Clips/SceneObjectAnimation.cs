namespace Mirevo.Avatars.Motion.Clips;

/// <summary>How one object moves in its parent.</summary>
/// <param name="PathName">From the topmost object of the recording; empty for that itself.</param>
public sealed record SceneObjectAnimation(Transform ObserveSceneObject, string PathName)
{
    private static readonly string[] _properties =
    [
        "localPosition.x", "localPosition.y", "localPosition.z",
        "localRotation.x", "localRotation.y", "localRotation.z", "localRotation.w",
        "localScale.x", "localScale.y", "localScale.z",
    ];

    private Quaternion _last = Quaternion.Identity;

    public AnimationCurveContainer[] Curves { get; } = [.. _properties.Select(static name => new AnimationCurveContainer(name))];

    public void AddFrame(float time)
    {
        var (position, rotation, scale) =
            (ObserveSceneObject.LocalPosition, ObserveSceneObject.LocalRotation, ObserveSceneObject.LocalScale);
        // The same rotation has two signs; between them the way would lead once around.
        _last = Quaternion.Dot(_last, rotation) < 0 ? -rotation : rotation;
        float[] values = [position.X, position.Y, position.Z, _last.X, _last.Y, _last.Z, _last.W, scale.X, scale.Y, scale.Z];
        for (int i = 0; i < values.Length; i++)
            Curves[i].AddValue(time, values[i]);
    }

    public void Apply(Transform target, float time)
    {
        target.LocalPosition = new Vector3(At(0), At(1), At(2));
        target.LocalRotation = Quaternion.Normalize(new Quaternion(At(3), At(4), At(5), At(6)));
        target.LocalScale = new Vector3(At(7), At(8), At(9));

        float At(int curve) => Curves[curve].Evaluate(time);
    }
}
