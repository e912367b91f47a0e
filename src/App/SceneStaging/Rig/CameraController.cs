using Mirevo.Avatars;
using Mirevo.Engine.Drawing;

namespace Mirevo.SceneStaging.Rig;

/// <summary>Who turns the view, beside what the content asks for.</summary>
public enum CameraControlMode
{
    /// <summary>Nobody.</summary>
    None,

    /// <summary>The learner turns the device.</summary>
    Gyro,

    /// <summary>The learner drags; the view springs back.</summary>
    Drag,
    GyroAndDrag,
}

/// <summary>Aims the learner's view where they wear no headset.</summary>
public sealed partial class CameraController : Component
{
    /// <summary>Degrees from the lower to the upper edge.</summary>
    public const float DefaultFOV = 60;

    /// <summary>Seconds.</summary>
    public const float DefaultTransitionTime = 0.7f;

    public Camera? Camera { get; private set; }

    public void SetUserControlMode(CameraControlMode mode)
    {
    }

    public CameraControlMode GetLookAtControl() => CameraControlMode.None;

    public void LookAt(Vector3 point, bool animate)
    {
    }

    public void LookAt(Vector3 point, float fov, float verticalDisplacement, bool animate)
    {
    }

    public void LookAt(Avatar avatar, float fov, float verticalDisplacement, bool animate)
    {
    }

    public void SetFOV(float fov, bool animate)
    {
    }

    public void SetEyeAngle(float x, float y, bool animate)
    {
    }

    public void FrameAvatarsUsingFOV(IReadOnlyList<Avatar> avatars, bool animateTransition, float margin)
    {
    }

    public void ResetToDefault()
    {
    }

    public void ResetToDefaultAnimate()
    {
    }
}
