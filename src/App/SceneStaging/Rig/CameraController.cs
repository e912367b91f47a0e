using Mirevo.Controls;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Timing;

namespace Mirevo.SceneStaging.Rig;

/// <summary>Who turns the view, beside what the content asks for.</summary>
public enum CameraControlMode
{
    /// <summary>Nobody.</summary>
    None,

    /// <summary>The learner turns the device.</summary>
    Gyro,

    /// <summary>The learner drags, and the view springs back.</summary>
    Drag,

    /// <summary>Both; then the view stays where it was dragged to.</summary>
    GyroAndDrag,
}

/// <summary>
/// Aims the learner's view where they wear no headset: it sits on the eyes, with the camera below it. The content says
/// where to look, and the learner may look around from there.
/// </summary>
public sealed partial class CameraController : Component
{
    /// <summary>Degrees from the lower to the upper edge.</summary>
    public const float DefaultFOV = 60;

    /// <summary>Seconds.</summary>
    public const float DefaultTransitionTime = 0.7f;

    /// <summary>Where the content aims, as seen from the rig.</summary>
    private Quaternion _aim = Quaternion.Identity;

    /// <summary>Yaw and pitch of the camera itself, in degrees; a positive pitch looks down.</summary>
    private Vector2 _eyeAngle;

    private bool _wasLocked = true;
    private ITween? _return;

    public Camera? Camera { get; private set; }

    /// <summary>Metres per second along the view.</summary>
    public float Velocity { get; set; }

    private CameraControlMode Mode { get; set; }

    private bool LockTarget => Mode == CameraControlMode.None || LookLock.Of(World).IsHeld;

    public void SetUserControlMode(CameraControlMode mode)
    {
        Mode = mode;
        (_gyro, _drag) = (Quaternion.Identity, Vector3.Zero);
    }

    public CameraControlMode GetLookAtControl() => Mode;

    /// <summary>Puts the view together again, as each frame does.</summary>
    public void UpdateCamera()
    {
        Transform.LocalRotation = Quaternion.Normalize(_aim * _gyro * Angles.FromEuler(_drag));
        Camera?.Transform.LocalRotation = Angles.FromEuler(_eyeAngle.Y, _eyeAngle.X, 0);
    }

    protected override void OnCreate() => Camera = Object.FindInChildren<Camera>();

    protected override void Update()
    {
        if (AppSettings.Features.VR)
            return;
        if (LockTarget != _wasLocked)
            OnLockChanged();
        if (!LockTarget)
        {
            ReadDrag();
            ReadGyro();
        }
        if (Velocity != 0 && !AppSettings.SoftPaused)
            Transform.Position += Transform.Forward * Velocity * World.Clock.Delta;
        UpdateCamera();
    }

    private void OnLockChanged()
    {
        _wasLocked = LockTarget;
        _return?.Kill();
        if (!LockTarget)
            (_gyro, _drag) = (Quaternion.Identity, Vector3.Zero);
        else
            LetGo(seconds: 1);
    }

    /// <summary>What the learner has turned goes back.</summary>
    private void LetGo(float seconds)
    {
        var (gyro, drag) = (_gyro, _drag);
        _return = Tween.Float(1, 0, seconds, share =>
        {
            _gyro = Quaternion.Slerp(Quaternion.Identity, gyro, share);
            _drag = drag * share;
        }).For(this);
    }
}
