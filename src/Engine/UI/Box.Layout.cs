using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI.Painting;
using SkiaSharp;

namespace Mirevo.Engine.UI;

// How the settings become a rectangle: sizes are asked from the bottom up and given from the top down.
public sealed partial class Box
{
    /// <summary>Nothing in a row or column reaches further out of it.</summary>
    private const float FarAway = 40;

    private bool _needsLayout = true;
    private float? _contentWidth;
    private (float Width, float Height)? _heightAtWidth;
    private Vector2 _size;

    // The pivot without Position, from the parent's pivot, y up.
    private Vector2 _slot;
    private Vector2 _written;

    /// <summary>Width and height. Up to date at once, also right after children were added.</summary>
    public Vector2 Size
    {
        get
        {
            LayOutNow();
            return _size;
        }
    }

    // PERF: walks over all boxes ask for these too often to search the components.
    internal Group? Group { get => field is { IsRunning: true } ? field : null; set; }

    internal Mask? Mask { get => field is { IsRunning: true } ? field : null; set; }

    internal LayoutGroup? Layout { get => field is { Enabled: true } && field.Exists() ? field : null; set; }

    /// <summary>The size during layout.</summary>
    internal Vector2 SizeNow => _size;

    /// <summary>The box from its own upper left corner.</summary>
    internal SKRect Area => SKRect.Create(_size.X, _size.Y);

    /// <summary>The width that the box would like to have.</summary>
    internal float WantedWidth => _width ?? Math.Min(_maxWidth, _contentWidth ??= MeasureWidth());

    /// <summary>The pivot from the upper left corner, y down.</summary>
    internal Vector2 PivotFromCorner => PivotIn(_size) * new Vector2(1, -1);

    /// <summary>Brings points of this box to its canvas, both from the upper left corner and y down.</summary>
    internal Matrix3x2 ToCanvas => Parent is { } parent ? ToParent * parent.ToCanvas : Matrix3x2.Identity;

    /// <summary>The same to the parent's corner; position, rotation and scale of the transform are in it.</summary>
    internal Matrix3x2 ToParent
    {
        get
        {
            var pivot = PivotIn(_size);
            var outer = Parent is { } parent ? parent.PivotIn(parent._size) : Vector2.Zero;
            var (at, scale, turn) = (Transform.LocalPosition, Transform.LocalScale, Transform.LocalRotation);
            // Only turns around z show on a flat canvas; y points down from here on.
            float angle = -2 * MathF.Atan2(turn.Z, turn.W);
            return Matrix3x2.CreateTranslation(-pivot.X, pivot.Y)
                * Matrix3x2.CreateScale(scale.X, scale.Y)
                * Matrix3x2.CreateRotation(angle)
                * Matrix3x2.CreateTranslation(outer.X + at.X, -outer.Y - at.Y);
        }
    }

    /// <summary>So far from a point of its own that nothing below it can be there, if its parent lays it out.</summary>
    internal bool IsFarFrom(Vector2 point) =>
        IsLaidOut && !SKRect.Inflate(Area, FarAway, FarAway).Contains(point.X, point.Y);

    /// <summary>The same for a rectangle elsewhere.</summary>
    /// <param name="matrix">From this box to there.</param>
    internal bool IsFarFrom(in Matrix3x2 matrix, SKRect area) =>
        IsLaidOut && !matrix.Map(SKRect.Inflate(Area, FarAway, FarAway)).IntersectsWith(area);

    /// <summary>Brings this box, and all that its size depends on, up to date.</summary>
    public void LayOutNow()
    {
        Box? top = null;
        for (var box = this; box is not null; box = box.Parent)
        {
            if (box._needsLayout)
                top = box;
        }
        top?.PlaceByAnchors();
    }

    internal float WantedHeight(float width)
    {
        if (_height is { } height)
            return height;
        if (_heightAtWidth is not { } known || known.Width != width)
            _heightAtWidth = known = (width, MeasureHeight(width));
        return known.Height;
    }

    /// <summary>Puts the box to a place in its parent, measured from where reading starts and from the top.</summary>
    internal void Place(float start, float top, float width, float height)
    {
        if (Parent is { } parent)
        {
            if (_direction is null && parent.IsRightToLeft != IsRightToLeft)
                ForgetDirection();
            float left = parent.IsRightToLeft ? parent._size.X - start - width : start;
            _slot = new Vector2(left, -top) + PivotIn(new Vector2(width, height)) - parent.PivotIn(parent._size);
            WritePosition();
        }
        if (!_needsLayout && _size == new Vector2(width, height))
            return;
        _needsLayout = false;
        _size = new Vector2(width, height);
        LayOutChildren();
        Canvas?.MarkMoved();
    }

    internal void PlaceByAnchors()
    {
        var outer = Parent?._size ?? Vector2.Zero;
        var low = _anchorMin * outer;
        var high = _anchorMax * outer;
        float width = high.X > low.X ? high.X - low.X - _inset.Width : WantedWidth;
        float height = high.Y > low.Y ? high.Y - low.Y - _inset.Height : WantedHeight(width);
        float start = high.X > low.X ? low.X + _inset.Left : low.X - _pivot.X * width;
        float bottom = high.Y > low.Y ? low.Y + _inset.Bottom : low.Y - _pivot.Y * height;
        Place(start, outer.Y - bottom - height, width, height);
    }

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

    private bool IsLaidOut => !_isFree && Parent?.Layout is not null;

    private bool ParentIsMirrored => Parent?.IsRightToLeft == true;

    private void LayOutChildren()
    {
        var layout = Layout;
        layout?.Arrange(_size);
        foreach (var item in Object.ChildList)
        {
            if (item.Watcher is Box child && child.TakesPart && (layout is null || child._isFree))
                child.PlaceByAnchors();
        }
    }

    /// <summary>Switched on, and not about to be destroyed.</summary>
    internal bool TakesPart => Object is { ActiveSelf: true, IsLeaving: false };

    private float MeasureWidth()
    {
        float widest = 0;
        foreach (var component in Object.ComponentList)
        {
            if (component is IContent content && component.Enabled)
                widest = Math.Max(widest, content.ContentWidth);
        }
        return widest;
    }

    private float MeasureHeight(float width)
    {
        float highest = 0;
        foreach (var component in Object.ComponentList)
        {
            if (component is IContent content && component.Enabled)
                highest = Math.Max(highest, content.ContentHeight(width));
        }
        return highest;
    }

    /// <summary>The pivot of a box of this size, from its upper left corner, y up.</summary>
    private Vector2 PivotIn(Vector2 size)
    {
        float x = ParentIsMirrored ? 1 - _pivot.X : _pivot.X;
        return new Vector2(x * size.X, (_pivot.Y - 1) * size.Y);
    }

    private void WritePosition()
    {
        var way = _position + _shift;
        _written = _slot + (ParentIsMirrored ? way with { X = -way.X } : way);
        Transform.LocalPosition = new Vector3(_written, Transform.LocalPosition.Z);
    }

    /// <summary>Everything below depends on the reading direction.</summary>
    private void ForgetDirection()
    {
        _isRightToLeft = null;
        _needsLayout = true;
        foreach (var item in Object.ChildList)
            (item.Watcher as Box)?.ForgetDirection();
    }
}
