namespace Mirevo.Engine.Scenes;

/// <summary>
/// An object's place in space: left-handed, x right, y up, z forward, metres and degrees. Euler angles apply z, then
/// x, then y.
/// </summary>
public sealed class Transform
{
    private readonly SceneObject _object;
    private Vector3 _localPosition;
    private Quaternion _localRotation = Quaternion.Identity;
    private Vector3 _localScale = Vector3.One;
    private Matrix4x4 _toWorld = Matrix4x4.Identity;
    private bool _moved = true;

    internal Transform(SceneObject owner) => _object = owner;

    /// <summary>Counts the changes of the place in the world, so that others can tell whether it moved.</summary>
    public int Version { get; private set; }

    public Vector3 LocalPosition { get => _localPosition; set => Set(ref _localPosition, value); }

    public Quaternion LocalRotation { get => _localRotation; set => Set(ref _localRotation, value); }

    public Vector3 LocalScale { get => _localScale; set => Set(ref _localScale, value); }

    public Vector3 LocalEulerAngles
    {
        get => Angles.ToEuler(_localRotation);
        set => LocalRotation = Angles.FromEuler(value);
    }

    public Vector3 Position
    {
        get => ToWorld.Translation;
        set => LocalPosition = Parent?.ToLocalPoint(value) ?? value;
    }

    public Quaternion Rotation
    {
        get => Parent is { } parent ? Quaternion.Normalize(parent.Rotation * _localRotation) : _localRotation;
        set => LocalRotation = Parent is { } parent
            ? Quaternion.Normalize(Quaternion.Conjugate(parent.Rotation) * value)
            : value;
    }

    public Vector3 EulerAngles
    {
        get => Angles.ToEuler(Rotation);
        set => Rotation = Angles.FromEuler(value);
    }

    /// <summary>Scale in the world; exact unless a rotated object lies below one that is scaled unevenly.</summary>
    public Vector3 Scale => Parent is { } parent ? parent.Scale * _localScale : _localScale;

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    /// <summary>Brings local points into the world (row vectors).</summary>
    public Matrix4x4 ToWorld
    {
        get
        {
            if (_moved)
                Compute();
            return _toWorld;
        }
    }

    private Transform? Parent => _object.Parent?.Transform;

    public Vector3 ToWorldPoint(Vector3 local) => Vector3.Transform(local, ToWorld);

    public Vector3 ToLocalPoint(Vector3 world) =>
        Matrix4x4.Invert(ToWorld, out var inverse) ? Vector3.Transform(world, inverse) : Vector3.Zero;

    /// <summary>Sets the place in the world in one go.</summary>
    public void Place(Vector3 position, Quaternion rotation)
    {
        Position = position;
        Rotation = rotation;
    }

    public void LookAt(Vector3 target, Vector3? up = null) =>
        Rotation = Angles.Look(target - Position, up ?? Vector3.UnitY);

    internal void Place(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        var outer = Parent?.Scale ?? Vector3.One;
        LocalScale = new Vector3(Divide(scale.X, outer.X), Divide(scale.Y, outer.Y), Divide(scale.Z, outer.Z));
        Place(position, rotation);
    }

    internal void MarkMoved()
    {
        Version++;
        if (_moved)
            return;
        _moved = true;
        foreach (var child in _object.Children)
            child.Transform.MarkMoved();
    }

    private static float Divide(float value, float by) => by == 0 ? value : value / by;

    private void Set<T>(ref T part, T value)
    {
        part = value;
        MarkMoved();
        _object.Watcher?.OnMoved();
    }

    private void Compute()
    {
        _toWorld = Matrix4x4.CreateScale(_localScale) * Matrix4x4.CreateFromQuaternion(_localRotation);
        _toWorld.Translation = _localPosition;
        if (Parent is { } parent)
            _toWorld *= parent.ToWorld;
        _moved = false;
    }
}
