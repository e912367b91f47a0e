using Mirevo.Engine.Animation;

namespace Mirevo.Avatars.Hands;

/// <summary>
/// Lengthens an arm of the learner's body while they reach farther than it can, so that the hand stays at the controller.
/// To be added to a body that the learner is in.
/// </summary>
public sealed class VRArmStretch(VRArmStretch.ArmSide arm) : Component
{
    private LimbTarget _limb = null!;
    private float _length;
    private float _offset;

    public enum ArmSide
    {
        Left,
        Right,
    }

    /// <summary>Share of the arm's length from which on it stretches.</summary>
    public float StretchStartRatio { get; init; } = 0.8f;

    /// <summary>Metres for each metre beyond that.</summary>
    public float Multiplier { get; init; } = 1;

    /// <summary>Share of the way that the arm follows, a second; 0 to be there at once.</summary>
    public float SmoothingSpeed { get; init; } = 50;

    /// <summary>Bodies that are nobody else's are theirs, too.</summary>
    private bool IsOfLearner => Object.Find<Avatar>() is null or { EmbodiedByUser: true };

    protected override void OnStart()
    {
        if (!AppSettings.Features.VR || !IsOfLearner || Object.Find<FullBodyTargets>() is not { } body)
        {
            Enabled = false;
            return;
        }
        _limb = arm == ArmSide.Left ? body.LeftArm : body.RightArm;
        _length = Vector3.Distance(_limb.Upper.Position, _limb.Lower.Position) + Vector3.Distance(_limb.Lower.Position, _limb.End.Position);
        Object.Get<Skeleton>().Solved += Stretch;
    }

    protected override void OnDisable() => Object.Get<Skeleton>().Solved -= Stretch;

    private void Stretch()
    {
        if (_limb.Target is not { } target || !IsOfLearner)
        {
            (_limb.ExtraLength, _offset) = (0, 0); // Others see it replayed as it was made.
            return;
        }
        float reach = Vector3.Distance(_limb.Upper.Position, target.Position);
        float wanted = Math.Max(0, reach - (_length * StretchStartRatio)) * Multiplier;
        _offset += (wanted - _offset) * (SmoothingSpeed > 0 ? Math.Clamp(World.Clock.Delta * SmoothingSpeed, 0, 1) : 1);
        _limb.ExtraLength = _offset / Transform.LocalScale.Y;
    }
}
