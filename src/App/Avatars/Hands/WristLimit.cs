namespace Mirevo.Avatars.Hands;

/// <summary>How far a hand turns from its forearm: farthest to the palm, and less to the back and the sides.</summary>
public sealed class WristLimit
{
    /// <summary>Degrees around the forearm to each side.</summary>
    private const float Twist = 80;

    /// <summary>A full turn from the back of the hand on, in degrees; the farthest swing there; and how that changes.</summary>
    private static readonly (float Direction, float Swing, float Slope)[] _defaultHandLimits =
        [(0, 45, 0.01f), (90, 50, 0.01f), (180, 115, 1), (270, 50, 0.01f), (360, 45, 0.01f)];

    private readonly Vector3 _along;
    private readonly Vector3 _back;
    private readonly Vector3 _side;

    /// <param name="along">From the wrist to the fingers while the hand rests.</param>
    /// <param name="back">Out of the back of the hand.</param>
    public WristLimit(Vector3 along, Vector3 back)
    {
        _along = Vector3.Normalize(along);
        _back = Vector3.Normalize(back - (_along * Vector3.Dot(back, _along)));
        _side = Vector3.Cross(_along, _back);
    }

    /// <param name="rotation">Of the hand in its forearm.</param>
    public Quaternion Apply(Quaternion rotation)
    {
        var pointing = Vector3.Transform(_along, rotation);
        var axis = Vector3.Cross(_along, pointing);
        float angle = MathF.Atan2(axis.Length(), Vector3.Dot(_along, pointing)) / Angles.ToRadians;
        var swing = angle < 0.01f ? Quaternion.Identity : Turn(axis, angle);
        var twist = Quaternion.Conjugate(swing) * rotation;
        float turned = 2 * MathF.Atan2(Vector3.Dot(new Vector3(twist.X, twist.Y, twist.Z), _along), twist.W) / Angles.ToRadians;
        float direction = MathF.Atan2(Vector3.Dot(pointing, _side), Vector3.Dot(pointing, _back)) / Angles.ToRadians;
        if (angle >= 0.01f)
            swing = Turn(axis, Math.Min(angle, FarthestSwing(Angles.Wrap(direction))));
        return swing * Turn(_along, Math.Clamp(Angles.Difference(0, turned), -Twist, Twist));
    }

    private static Quaternion Turn(Vector3 axis, float degrees) =>
        Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), degrees * Angles.ToRadians);

    private static float FarthestSwing(float direction)
    {
        int next = Math.Max(1, Array.FindIndex(_defaultHandLimits, key => key.Direction >= direction));
        var (from, to) = (_defaultHandLimits[next - 1], _defaultHandLimits[next]);
        float width = to.Direction - from.Direction, t = (direction - from.Direction) / width;
        float eased = t * t * (3 - (2 * t));
        return float.Lerp(from.Swing, to.Swing, eased) + (width * t * (1 - t) * ((from.Slope * (1 - t)) - (to.Slope * t)));
    }
}
