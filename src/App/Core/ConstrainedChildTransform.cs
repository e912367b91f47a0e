namespace Mirevo.Core;

/// <summary>
/// Lets its object follow another one within a box around where that was at first. Without a headset it also turns only so
/// far. Both limits move with a third object, such as a body whose head follows.
/// </summary>
public sealed class ConstrainedChildTransform : Component
{
    private Transform? _follow;
    private Transform? _frame;
    private Vector3 _centre;
    private Vector3 _point;
    private Vector3 _offset;
    private Quaternion _startRotation;

    /// <summary>Half the size of the box, in metres.</summary>
    public Vector3 MaxMovement { get; set; } = new(0.2f, 0, 0.1f);

    /// <summary>Degrees around each axis.</summary>
    public Vector3 MaxRotation { get; set; } = new(30, 60, 15);

    /// <summary>Turns a rotation towards another one, within limits for each axis.</summary>
    public static Quaternion ClampLocalRotation(Quaternion origin, Quaternion target, Vector3 limits)
    {
        var way = Angles.ToEuler(Quaternion.Conjugate(origin) * target);
        var signed = new Vector3(Angles.Difference(0, way.X), Angles.Difference(0, way.Y), Angles.Difference(0, way.Z));
        return origin * Angles.FromEuler(Vector3.Clamp(signed, -limits, limits));
    }

    /// <param name="point">What of it to follow, in its own axes.</param>
    public void Attach(Transform follow, Transform frame, Vector3 point = default)
    {
        (_follow, _frame, _point, _offset) = (follow, frame, point, Vector3.Zero);
        _centre = frame.ToLocalPoint(follow.ToWorldPoint(point));
        _startRotation = Quaternion.Conjugate(frame.Rotation) * Transform.Rotation;
    }

    /// <summary>Moves the box.</summary>
    public void Reattach(Vector3 position) => _centre = _frame?.ToLocalPoint(position) ?? _centre;

    /// <summary>Stays so far before what it follows, in metres.</summary>
    public void SetMaxMovementV05(float distance) => _offset = new Vector3(0, 0, distance);

    protected override void LateUpdate()
    {
        if (AppSettings.SoftPaused || _follow is null || _frame is null)
            return;
        var place = _frame.ToLocalPoint(_follow.ToWorldPoint(_point)) + _offset;
        Transform.Position = _frame.ToWorldPoint(Vector3.Clamp(place, _centre - MaxMovement, _centre + MaxMovement));
        var target = Quaternion.Conjugate(_frame.Rotation) * _follow.Rotation;
        Transform.Rotation = AppSettings.Features.VR
            ? _follow.Rotation
            : _frame.Rotation * ClampLocalRotation(_startRotation, target, MaxRotation);
    }
}
