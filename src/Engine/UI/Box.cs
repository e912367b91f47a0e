using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.UI;

public enum Direction
{
    LeftToRight,
    RightToLeft,
}

/// <summary>
/// The rectangle of an interface object, in reference pixels. Its pivot lies <see cref="Position"/> away from the
/// anchor, x towards the end of the line and y up. Everything to the left is on the right in Arabic.
/// </summary>
public sealed partial class Box : Component, IObjectWatcher
{
    private Vector2 _anchorMin = new(0.5f);
    private Vector2 _anchorMax = new(0.5f);
    private Vector2 _pivot = new(0.5f);
    private Vector2 _position;
    private Vector2 _shift;
    private Edges _inset;
    private float? _width;
    private float? _height;
    private float _maxWidth = float.PositiveInfinity;
    private float _grow;
    private bool _isFree;
    private Direction? _direction;
    private bool? _isRightToLeft;

    public Box? Parent => Object.Parent?.Watcher as Box;

    /// <summary>Place in the parent that the lower left corner keeps to: 0, 0 is its lower left, 1, 1 its upper right.</summary>
    public Vector2 AnchorMin { get => _anchorMin; set => Set(ref _anchorMin, value); }

    /// <summary>The same for the upper right corner. Apart from <see cref="AnchorMin"/>, the box stretches.</summary>
    public Vector2 AnchorMax { get => _anchorMax; set => Set(ref _anchorMax, value); }

    /// <summary>The point of the box that is placed, and that it turns and scales around.</summary>
    public Vector2 Pivot { get => _pivot; set => Set(ref _pivot, value); }

    /// <summary>From where anchors or layout put the box. Moving it costs no layout.</summary>
    public Vector2 Position
    {
        get => _position;
        set
        {
            _position = value;
            WritePosition();
        }
    }

    /// <summary>A way from the position that only animations take, so that they never lose the place. Y is up.</summary>
    public Vector2 Shift
    {
        get => _shift;
        set
        {
            _shift = value;
            WritePosition();
        }
    }

    /// <summary>Distances from the anchors, where the box stretches.</summary>
    public Edges Inset { get => _inset; set => Set(ref _inset, value); }

    /// <summary>Null is as wide as the content.</summary>
    public float? Width { get => _width; set => Set(ref _width, value); }

    /// <summary>Null is as high as the content.</summary>
    public float? Height { get => _height; set => Set(ref _height, value); }

    /// <summary>The widest that content can make the box; text wraps there.</summary>
    public float MaxWidth { get => _maxWidth; set => Set(ref _maxWidth, value); }

    /// <summary>Share of what a row or column has left over; 0 takes none.</summary>
    public float Grow { get => _grow; set => Set(ref _grow, value); }

    /// <summary>Keeps to its anchors although the parent lays out its children.</summary>
    public bool IsFree { get => _isFree; set => Set(ref _isFree, value); }

    /// <summary>Reading direction inside the box; null is the parent's.</summary>
    public Direction? Direction
    {
        get => _direction;
        set
        {
            _direction = value;
            MarkLayout();
            ForgetDirection();
        }
    }

    /// <summary>The canvas that shows this box; null while it is on none.</summary>
    public Canvas? Canvas
    {
        get
        {
            var top = this;
            while (top.Parent is { } parent)
                top = parent;
            return top.Object.Find<Canvas>();
        }
    }

    public bool IsRightToLeft => _isRightToLeft
        ??= _direction is { } own ? own == UI.Direction.RightToLeft : Parent?.IsRightToLeft == true;

    void IObjectWatcher.OnChildrenChanged() => MarkLayout();

    void IObjectWatcher.OnMoved()
    {
        // Whoever moves the transform itself means this box's position.
        var at = Transform.LocalPosition;
        var moved = new Vector2(at.X, at.Y) - _written;
        if (moved != Vector2.Zero)
        {
            _written += moved;
            _position += ParentIsMirrored ? moved with { X = -moved.X } : moved;
        }
        Canvas?.MarkMoved();
    }

    internal override void Attach(SceneObject owner)
    {
        base.Attach(owner);
        owner.Watcher = this;
        Parent?.MarkLayout();
    }

    private void WritePosition()
    {
        var way = _position + _shift;
        _written = _slot + (ParentIsMirrored ? way with { X = -way.X } : way);
        Transform.LocalPosition = new Vector3(_written, Transform.LocalPosition.Z);
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkLayout();
    }
}
