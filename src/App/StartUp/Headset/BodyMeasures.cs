namespace Mirevo.StartUp.Headset;

/// <summary>What one pose tells about a body: both hands before the eyes, as far apart as the shoulders.</summary>
/// <param name="ShoulderDistance">Metres.</param>
/// <param name="Height">Metres from the floor to the eyes.</param>
/// <param name="Problem">Why the pose tells nothing, for developers; null if it does.</param>
public readonly record struct BodyMeasures(float ShoulderDistance, float Height, string? Problem = null)
{
    private const float HAND_EYE_MISMATCH_TOLERANCE = 0.2f;
    private const float MIN_HAND_DISTANCE = 0.25f;
    private const float MAX_HAND_DISTANCE = 0.67f;
    private const float MIN_ARM_LENGTH = 0.5f;
    private const float MAX_ARM_LENGTH = 1.8f;
    private const float MAX_HEAD_HAND_YDISTANCE = 0.4f;
    private const float AVERAGE_HEIGHT = 1.6f;
    private const float AVERAGE_SHOULDER_WIDTH = 0.35f;

    public static BodyMeasures Of(Vector3 eyes, Vector3 left, Vector3 right, float heightFactor, float shoulderFactor)
    {
        float apart = Vector3.Distance(left, right);
        var (toLeft, toRight) = (Vector3.Distance(eyes, left), Vector3.Distance(eyes, right));
        if (MathF.Abs(toLeft - toRight) > HAND_EYE_MISMATCH_TOLERANCE)
            return Reject($"Hand Eye mismatch suggests bad pose, lHandEyeDistance = {toLeft} rHandEyeDistance = {toRight}");
        if (apart is < MIN_HAND_DISTANCE or > MAX_HAND_DISTANCE)
            return Reject($"handDistance out of bounds = {apart}");
        float toHands = (toLeft + toRight) / 2;
        float reach = MathF.Sqrt(Math.Max(0, (toHands * toHands) - (apart * apart / 4)));
        if (reach is < MIN_ARM_LENGTH or > MAX_ARM_LENGTH)
            return Reject($"Arm Length invalid = {reach}");
        if (MathF.Abs(eyes.Y - right.Y) > MAX_HEAD_HAND_YDISTANCE || MathF.Abs(eyes.Y - left.Y) > MAX_HEAD_HAND_YDISTANCE)
            return Reject("Arms too low");
        return new BodyMeasures(apart * shoulderFactor, heightFactor * (apart + (2 * reach)));
    }

    private static BodyMeasures Reject(string problem) => new(AVERAGE_SHOULDER_WIDTH, AVERAGE_HEIGHT, problem);
}
