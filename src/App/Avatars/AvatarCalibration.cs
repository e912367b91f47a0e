using Mirevo.Controls;
using Mirevo.Engine.Animation;

namespace Mirevo.Avatars;

/// <summary>Makes a body that a headset moves as large as the learner, when asked to.</summary>
public sealed class AvatarCalibration : Component
{
    private bool _isAsked;

    public enum CalibrationMode
    {
        /// <summary>By how high the learner's head is.</summary>
        Height,

        /// <summary>By the stretched arms, whose span is about the height.</summary>
        ArmStretch,
    }

    public CalibrationMode Mode { get; init; } = CalibrationMode.ArmStretch;

    public float ScaleMultiplier { get; init; } = 1;

    /// <summary>The learner asks by holding both buttons of the hand they prefer.</summary>
    public bool RescaleWithHotkey { get; init; }

    public void AutocalibrateScale() => _isAsked = true;

    protected override void LateUpdate()
    {
        _isAsked |= RescaleWithHotkey && MVInput.Current is { } input
            && input.Get(ButtonType.One, HandType.Dominant) && input.Get(ButtonType.Two, HandType.Dominant);
        if (_isAsked && Object.Find<FullBodyTargets>() is { } body)
            Rescale(MeasureLearner(body) / (body.Spine.Head.Position.Y - Transform.Position.Y) * ScaleMultiplier);
        _isAsked = false;
    }

    /// <returns>0 while it is unknown where head and hands are.</returns>
    private float MeasureLearner(FullBodyTargets body) => Mode switch
    {
        CalibrationMode.Height when body.Spine.HeadTarget is { } head => head.Position.Y - Transform.Position.Y,
        CalibrationMode.ArmStretch when body.LeftArm.Target is { } left && body.RightArm.Target is { } right =>
            Vector3.Distance(left.Position, right.Position),
        _ => 0,
    };

    private void Rescale(float factor)
    {
        if (factor <= 0)
            return;
        Transform.LocalScale *= factor;
        MVLogger.Log($"Rescaled avatar to x{factor}");
    }
}
