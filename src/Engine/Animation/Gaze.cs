namespace Mirevo.Engine.Animation;

/// <summary>Both eyes on one point, as far as eyes turn in a resting head.</summary>
internal sealed class Gaze(Bone head, Bone left, Bone right)
{
    // Eyes jump: they are there after two or three frames.
    private const float TurnTime = 0.04f;

    private Spring _weight;

    /// <param name="target">In the person's own space.</param>
    public void Turn(Vector3 target, float weight, float seconds)
    {
        _weight.Follow(weight, TurnTime, seconds);
        if (_weight.Value < 0.001f)
            return;
        Turn(left, target);
        Turn(right, target);
    }

    private void Turn(Bone eye, Vector3 target)
    {
        var way = Vector3.Transform(target - eye.BodyPosition, Quaternion.Conjugate(head.BodyRotation));
        var turn = Direction.Of(way).Within(LookAt.EyesLimit) * _weight.Value;
        eye.LocalRotation = default(Direction).TurnTo(turn);
    }
}
