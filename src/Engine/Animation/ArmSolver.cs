using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.Animation;

/// <summary>Brings a hand to its target. The shoulder helps, and the forearm turns along with the hand.</summary>
internal sealed class ArmSolver
{
    /// <summary>Degrees that the shoulder goes up, and ahead, at most.</summary>
    private const float MostLift = 24;
    private const float MostAhead = 18;

    /// <summary>Degrees that shoulders hang lower than in the resting pose.</summary>
    private const float Drop = 8;

    private readonly LimbTarget _arm;
    private readonly Skeleton _skeleton;
    private readonly LimbSolver _limb;
    private readonly Bone _shoulder;
    private readonly Bone _chest;
    private readonly Bone _forearm;
    private readonly float _side;

    /// <param name="side">-1 for the left one, 1 for the right one.</param>
    public ArmSolver(Skeleton skeleton, LimbTarget arm, float side)
    {
        (_skeleton, _arm, _side) = (skeleton, arm, side);
        _limb = LimbSolver.OfArm(skeleton, arm, side);
        _shoulder = arm.Upper.Parent!;
        _chest = _shoulder.Parent!;
        _forearm = arm.End.Parent!;
    }

    public void Solve()
    {
        if (_arm is not { Target: { } target, PositionWeight: > 0 })
            return;
        var goal = Placement.Of(target, _skeleton.Transform);
        var place = Vector3.Lerp(_arm.End.BodyPosition, goal.Position, _arm.PositionWeight);
        var rotation = Quaternion.Slerp(_arm.End.BodyRotation, goal.Rotation, _arm.PositionWeight * _arm.RotationWeight);
        MoveShoulder(place);
        _limb.Reach(place);
        TurnForearm(rotation);
        _arm.End.BodyRotation = rotation;
    }

    private void MoveShoulder(Vector3 place)
    {
        var chest = _chest.BodyRotation;
        var joint = _chest.BodyPosition + Vector3.Transform(_shoulder.LocalPosition + _arm.Upper.LocalPosition, chest);
        var way = Vector3.Transform(place - joint, Quaternion.Conjugate(chest)) / _limb.Length;
        float lift = Math.Clamp(way.Y + 0.1f, 0, 1) * MostLift - Drop;
        float ahead = Math.Clamp((way.Length() - 0.6f) / 0.4f, 0, 1) * Math.Clamp(way.Z, -0.5f, 1) * MostAhead;
        _shoulder.LocalRotation = Angles.FromEuler(0, -_side * ahead, _side * lift);
    }

    /// <summary>More than half of the hand's turn around the forearm begins below the elbow, or the wrist would be wrung.</summary>
    private void TurnForearm(Quaternion hand)
    {
        if (_forearm == _arm.Lower)
            return;
        var axis = Vector3.Normalize(_limb.Lower);
        var turn = Quaternion.Conjugate(_arm.Lower.BodyRotation) * hand;
        float twist = 2 * MathF.Atan2(Vector3.Dot(new Vector3(turn.X, turn.Y, turn.Z), axis), turn.W) * Angles.ToDegrees;
        twist = Angles.Difference(0, twist);
        // No arm turns that far; it goes back to nothing there, as the other way round begins.
        float share = MathF.Abs(twist) > 140 ? (180 - MathF.Abs(twist)) / 40 * 140 : MathF.Abs(twist);
        _forearm.LocalRotation = Quaternion.CreateFromAxisAngle(axis, MathF.CopySign(share, twist) * 0.6f * Angles.ToRadians);
    }
}
