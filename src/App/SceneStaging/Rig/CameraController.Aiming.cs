using Mirevo.Avatars;
using Mirevo.Engine;
using Mirevo.Engine.Timing;

namespace Mirevo.SceneStaging.Rig;

/// <content>Where the content lets the learner look. What was aimed last holds.</content>
public sealed partial class CameraController
{
    /// <summary>Seconds that the view takes to turn.</summary>
    private const float TurnTime = 1;

    /// <summary>Degrees below the aim, so that a face is above the middle of the picture.</summary>
    private const float FaceAngle = 7;

    private const float NarrowestFOV = 32;

    private ITween? _turn;
    private ITween? _tilt;
    private ITween? _zoom;
    private ITween? _walk;

    public void LookAt(Vector3 point, bool animate) => SetTargetDirection(point - Transform.Position, animate);

    /// <param name="verticalDisplacement">Degrees that the camera looks below the point.</param>
    public void LookAt(Vector3 point, float fov, float verticalDisplacement, bool animate)
    {
        LookAt(point, animate);
        SetEyeAngle(0, verticalDisplacement, animate);
        SetFOV(fov, animate);
        if (!animate)
            UpdateCamera();
    }

    public void LookAt(Avatar avatar, float fov, float verticalDisplacement, bool animate) =>
        LookAt(avatar.HeadTransform.Position, fov, verticalDisplacement, animate);

    /// <summary>Undoes what the learner has turned.</summary>
    public void SetTargetDirection(Vector3 direction, bool animate)
    {
        (_gyro, _drag) = (Quaternion.Identity, Vector3.Zero);
        Aim(FromWorld(Angles.Look(direction, Vector3.UnitY)), animate ? TurnTime : 0);
    }

    /// <summary>Turns the learner's eyes to somebody, such as whom they talk to, and leaves the picture as it is.</summary>
    public void MeetEyes(Vector3 point)
    {
        var picture = _aim * Angles.FromEuler(_eyeAngle.Y, _eyeAngle.X, 0);
        SetTargetDirection(point - Transform.Position, animate: false);
        var rest = Angles.ToEuler(Quaternion.Conjugate(_aim) * picture);
        SetEyeAngle(Angles.Difference(0, rest.Y), Angles.Difference(0, rest.X), animate: false);
        UpdateCamera();
    }

    /// <summary>A headset's own view never changes.</summary>
    public void SetFOV(float fov, bool animate)
    {
        if (Camera is { } camera && !AppSettings.Features.VR)
            Move(ref _zoom, Tween.Float(camera.FieldOfView, fov, DefaultTransitionTime, value => camera.FieldOfView = value), animate);
    }

    /// <summary>Degrees to the right and down from the aim.</summary>
    public void SetEyeAngle(float x, float y, bool animate) =>
        Move(ref _tilt, Tween.Vector(_eyeAngle, new Vector2(x, y), DefaultTransitionTime, value => _eyeAngle = value), animate);

    /// <summary>Shows all of them, as near as can be. One alone is always approached gently.</summary>
    /// <param name="margin">0.5 fills the picture with them.</param>
    public void FrameAvatarsUsingFOV(IReadOnlyList<Avatar> avatars, bool animateTransition, float margin)
    {
        if (avatars.Count == 0)
            Log.Warning("Camera", "Tried to frame no avatars - ignoring");
        else if (avatars.Count == 1)
            LookAt(avatars[0], 45, FaceAngle, animate: true);
        else
            FramePoints([.. avatars.Select(static avatar => avatar.HeadTransform.Position)], animateTransition, margin);
    }

    public void FramePoints(IReadOnlyList<Vector3> points, bool animateTransition, float margin)
    {
        if (points.Count == 0)
        {
            SetEyeAngle(0, 0, animateTransition);
            SetFOV(DefaultFOV, animateTransition);
            return;
        }
        var centre = points.Aggregate(static (sum, point) => sum + point) / points.Count;
        float radius = points.Max(point => Vector3.Distance(centre, point));
        float distance = Vector3.Distance(Transform.Position, centre);
        float halfHeight = radius / margin / (Camera?.ViewAspect ?? 1);
        float fov = 2 * MathF.Atan(halfHeight / distance) * Angles.ToDegrees;
        LookAt(centre, Math.Max(fov, NarrowestFOV), FaceAngle, animateTransition);
    }

    public void SetPosition(Vector3 point)
    {
        Velocity = 0;
        _walk?.Kill();
        Transform.Position = point;
    }

    /// <summary>Keeps the horizon level.</summary>
    public void SetWorldRotation(Quaternion rotation) =>
        Aim(Angles.FromEuler(Angles.ToEuler(FromWorld(rotation)) with { Z = 0 }), 0);

    public void SetPositionAndRotation(Vector3 position, Quaternion rotation, bool animate)
    {
        var place = Object.Parent?.Transform.ToLocalPoint(position) ?? position;
        Move(ref _walk, Tween.Vector(Transform.LocalPosition, place, DefaultTransitionTime, value => Transform.LocalPosition = value), animate);
        Aim(FromWorld(rotation), animate ? DefaultTransitionTime : 0);
    }

    /// <summary>Turns the aim by these angles as seen from the rig; a gentle turn ends at them.</summary>
    public void Rotate(float x, float y, float z, bool animate)
    {
        var turn = Angles.FromEuler(x, y, z);
        Aim(animate ? turn : turn * _aim, animate ? TurnTime : 0);
    }

    /// <summary>Looks straight ahead from the rig again. What the learner turns stays.</summary>
    public void ResetToDefault()
    {
        _walk?.Kill();
        Transform.LocalPosition = Vector3.Zero;
        SetEyeAngle(0, 0, animate: false);
        SetFOV(DefaultFOV, animate: false);
        Aim(Quaternion.Identity, 0);
    }

    /// <summary>The same as a gentle move, which also takes back what the learner has turned.</summary>
    public void ResetToDefaultAnimate()
    {
        Velocity = 0;
        _return?.Kill();
        Move(ref _walk, Tween.Vector(Transform.LocalPosition, Vector3.Zero, DefaultTransitionTime, value => Transform.LocalPosition = value), animate: true);
        SetEyeAngle(0, 0, animate: true);
        SetFOV(DefaultFOV, animate: true);
        Aim(Quaternion.Identity, DefaultTransitionTime);
        LetGo(DefaultTransitionTime);
    }

    /// <summary>Comes from another place to the default view of the rig, which has just been moved.</summary>
    public void GlideFrom(Vector3 position, Quaternion rotation)
    {
        SetPositionAndRotation(position, rotation, animate: false);
        ResetToDefaultAnimate();
    }

    /// <summary>
    /// Looks straight ahead, wherever the rig goes, until the result is disposed: then the view is as it was. Moves under way
    /// jump to their ends.
    /// </summary>
    public IDisposable LookAway() => new OtherView(this);

    private Quaternion FromWorld(Quaternion rotation) =>
        Quaternion.Conjugate(Object.Parent?.Transform.Rotation ?? Quaternion.Identity) * rotation;

    private void Aim(Quaternion aim, float seconds)
    {
        Move(ref _turn, Tween.Rotation(_aim, aim, seconds, value => _aim = value), animate: seconds > 0);
        if (seconds == 0)
            UpdateCamera();
    }

    /// <summary>The newest move of a value ends the one before.</summary>
    private void Move<T>(ref ITween? running, Tween<T> next, bool animate)
    {
        running?.Kill();
        running = next.For(this);
        if (!animate)
            next.Finish();
    }

    private sealed class OtherView : IDisposable
    {
        private readonly CameraController _owner;
        private readonly Vector3 _place;
        private readonly Quaternion _aim;
        private readonly Vector2 _eyeAngle;
        private readonly float _fieldOfView;
        private readonly CameraControlMode _mode;

        public OtherView(CameraController owner)
        {
            owner.World.Tweens.Finish(owner);
            _owner = owner;
            (_place, _aim, _eyeAngle) = (owner.Transform.LocalPosition, owner._aim, owner._eyeAngle);
            (_fieldOfView, _mode) = (owner.Camera?.FieldOfView ?? DefaultFOV, owner.Mode);
            owner.SetUserControlMode(CameraControlMode.None);
            owner.ResetToDefault();
        }

        public void Dispose()
        {
            _owner.Transform.LocalPosition = _place;
            _owner.SetFOV(_fieldOfView, animate: false);
            _owner.SetEyeAngle(_eyeAngle.X, _eyeAngle.Y, animate: false);
            _owner.SetUserControlMode(_mode);
            _owner.Aim(_aim, 0);
        }
    }
}
