using Mirevo.Engine.Input;

namespace Mirevo.SceneStaging.Rig;

/// <content>The learner looks around, by dragging or by turning the device.</content>
public sealed partial class CameraController
{
    /// <summary>What is left of a drag after a 60th of a second.</summary>
    private const float SpringBack = 0.97f;

    /// <summary>Angles below this are no turn at all.</summary>
    private const float Rest = 0.01f;

    private Quaternion _gyro = Quaternion.Identity;

    /// <summary>Takes out where the device pointed when its turn began to count.</summary>
    private Quaternion _ahead = Quaternion.Identity;

    /// <summary>Degrees around x and y.</summary>
    private Vector3 _drag;

    /// <summary>What the drag that goes on has turned so far, before limits: yaw and pitch.</summary>
    private Vector2 _dragged;

    private bool _isDragging;

    public enum RotationAxes
    {
        MouseXAndY,
        MouseX,
        MouseY,
    }

    /// <summary>What dragging can turn.</summary>
    public RotationAxes Axes { get; set; }

    /// <summary>At 5, a drag across the window turns the view by 100 degrees.</summary>
    public float Sensitivity { get; set; } = 5;

    /// <summary>Farthest turn to each side, in degrees.</summary>
    public float MaximumX { get; set; } = 90;

    /// <summary>Farthest turn up and down, in degrees.</summary>
    public float MaximumY { get; set; } = 60;

    private InputState? Input => World.Services.Find<InputState>();

    private bool UsesDrag => Mode is CameraControlMode.Drag or CameraControlMode.GyroAndDrag;

    private bool UsesGyro => Mode is CameraControlMode.Gyro or CameraControlMode.GyroAndDrag;

    /// <summary>Where the device points now is straight ahead.</summary>
    public void ResetGyroOrientation() =>
        _ahead = Quaternion.Conjugate(Angles.FromEuler(0, Angles.ToEuler(GetGyro()).Y, 0));

    /// <summary>How the device is held, as a view: a phone that stands upright looks to the horizon.</summary>
    private Quaternion GetGyro() => Input?.Attitude is { } attitude
        ? Angles.FromEuler(90, 0, 0) * attitude * Angles.FromEuler(0, 0, 180)
        : Quaternion.Identity;

    private void ReadGyro()
    {
        if (UsesGyro)
            _gyro = _ahead * GetGyro();
    }

    private void ReadDrag()
    {
        if (!UsesDrag || Input is not { } input)
            return;
        if (input.Mouse.WasPressed(MouseButton.Left))
            _isDragging = UserInterface.Of(World).Pointer.Under is null;
        if (!input.Mouse.IsHeld(MouseButton.Left))
            _isDragging = false;
        if (_isDragging)
            Drag(input.Mouse.Delta * 20 * Sensitivity / input.ViewSize.X);
        else
            Return();
    }

    /// <param name="turn">Degrees to the right and down.</param>
    private void Drag(Vector2 turn)
    {
        var limit = new Vector2(MaximumX, MaximumY);
        _dragged = Vector2.Clamp(_dragged + turn, -limit, limit);
        _drag = Axes switch
        {
            RotationAxes.MouseX => new Vector3(0, turn.X, 0),
            RotationAxes.MouseY => new Vector3(_dragged.Y, _drag.Y, 0),
            _ => new Vector3(_dragged.Y, _dragged.X, 0),
        };
    }

    private void Return()
    {
        _dragged = Vector2.Zero;
        if (Mode == CameraControlMode.GyroAndDrag)
            return;
        _drag *= MathF.Pow(SpringBack, World.Clock.Delta * 60);
        if (_drag.Length() < Rest)
            _drag = Vector3.Zero;
    }
}
