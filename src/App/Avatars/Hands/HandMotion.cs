namespace Mirevo.Avatars.Hands;

/// <summary>
/// How fast a hand moves. Frames and physics steps do not fall together, so what counts is the way over a few frames.
/// </summary>
internal sealed class HandMotion
{
    /// <summary>Seconds: long enough for frames of any length, short enough for a throw.</summary>
    private const double Window = 0.07;

    private readonly Queue<(double Time, Vector3 Place, Quaternion Rotation)> _poses = new();

    /// <summary>Metres a second.</summary>
    public Vector3 Velocity { get; private set; }

    /// <summary>Radians a second around each axis.</summary>
    public Vector3 AngularVelocity { get; private set; }

    public void Add(double time, Vector3 place, Quaternion rotation)
    {
        while (_poses.Count > 1 && time - _poses.Peek().Time > Window)
            _poses.Dequeue();
        if (_poses.Count > 0 && (float)(time - _poses.Peek().Time) is > 0 and var seconds)
        {
            var first = _poses.Peek();
            Velocity = (place - first.Place) / seconds;
            AngularVelocity = AxisTimesAngle(rotation * Quaternion.Conjugate(first.Rotation)) / seconds;
        }
        _poses.Enqueue((time, place, rotation));
    }

    private static Vector3 AxisTimesAngle(Quaternion turn)
    {
        var axis = new Vector3(turn.X, turn.Y, turn.Z) * (turn.W < 0 ? -1 : 1);
        float sine = axis.Length();
        return sine < 1e-6f ? Vector3.Zero : axis / sine * (2 * MathF.Atan2(sine, MathF.Abs(turn.W)));
    }
}
