using Mirevo.Engine.Scenes;

namespace Mirevo.Engine.UI;

// How the settings become a rectangle: sizes are asked from the bottom up and given from the top down.
public sealed partial class Box
{
    private bool _needsLayout = true;

    /// <summary>Somebody above counts on the wanted size, so a change must reach them.</summary>
    private bool _isMeasured;
    private float? _contentWidth;
    private (float Width, float Height)? _heightAtWidth;
    private Vector2 _size;

    // Without Position: from the parent's pivot to this one, y up. Then what the transform was given.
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

    /// <summary>The size as it is while layout runs.</summary>
    internal Vector2 SizeNow => _size;

    /// <summary>Switched on, and not about to be destroyed.</summary>
    internal bool TakesPart => Object is { ActiveSelf: true, IsLeaving: false };

    private bool ParentIsMirrored => Parent?.IsRightToLeft == true;

    /// <summary>Brings this box, and all that its size depends on, up to date.</summary>
    public void LayOutNow()
    {
        // Parents leave out what is switched off: that has its turn after them.
        while (FindHighestInNeed() is { } box)
            box.PlaceByAnchors();
    }

    /// <summary>Asks for layout, after a change in what the content needs.</summary>
    public void MarkLayout()
    {
        for (var box = this; box is not null && (!box._needsLayout || box._isMeasured); box = box.Parent)
            box.Forget();
    }

    internal float WantedWidth()
    {
        _isMeasured = true;
        return _width ?? Math.Min(_maxWidth, _contentWidth ??= MeasureWidth());
    }

    internal float WantedHeight(float width)
    {
        _isMeasured = true;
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
        float width = high.X > low.X ? high.X - low.X - _inset.Width : WantedWidth();
        float height = high.Y > low.Y ? high.Y - low.Y - _inset.Height : WantedHeight(width);
        float start = high.X > low.X ? low.X + _inset.Left : low.X - _pivot.X * width;
        float bottom = high.Y > low.Y ? low.Y + _inset.Bottom : low.Y - _pivot.Y * height;
        Place(start, outer.Y - bottom - height, width, height);
    }

    private Box? FindHighestInNeed()
    {
        Box? highest = null;
        for (var box = this; box is not null; box = box.Parent)
        {
            if (box._needsLayout)
                highest = box;
        }
        return highest;
    }

    private void LayOutChildren()
    {
        var layout = Layout;
        layout?.Arrange(_size);
        foreach (var item in Object.ChildList)
        {
            if (item.Watcher is Box { TakesPart: true } child && (layout is null || child._isFree))
                child.PlaceByAnchors();
        }
    }

    private float MeasureWidth()
    {
        float widest = 0;
        foreach (var component in Object.ComponentList)
        {
            if (component is IContent { Enabled: true } content)
                widest = Math.Max(widest, content.ContentWidth);
        }
        return widest;
    }

    private float MeasureHeight(float width)
    {
        float highest = 0;
        foreach (var component in Object.ComponentList)
        {
            if (component is IContent { Enabled: true } content)
                highest = Math.Max(highest, content.ContentHeight(width));
        }
        return highest;
    }

    private void Forget()
    {
        (_needsLayout, _isMeasured) = (true, false);
        (_contentWidth, _heightAtWidth) = (null, null);
    }

    /// <summary>Everything below depends on the reading direction.</summary>
    private void ForgetDirection()
    {
        Forget();
        _isRightToLeft = null;
        foreach (var item in Object.ChildList)
            (item.Watcher as Box)?.ForgetDirection();
    }
}
