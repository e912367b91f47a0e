using Mirevo.Engine.Input;
using Mirevo.Engine.UI.Events;
using Mirevo.Engine.UI.Painting;
using Mirevo.Engine.UI.Theme;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>
/// Shows a part of a column that is higher than its box. Add what it holds to <see cref="Content"/>. With the keyboard it
/// scrolls by pages, and by lines from its bar.
/// </summary>
public sealed class ScrollView : BoxComponent, IScrollHandler, IDragHandler, IRevealHandler, IKeyHandler
{
    private const float Notch = 3 * Metrics.Row;

    private ScrollBar _bar = null!;
    private Group _view = null!;
    private float _offset;

    public Column Content { get; private set; } = null!;

    /// <summary>Off where the content has a margin in which the bar can stand.</summary>
    public bool MakesRoomForBar { get; set; } = true;

    /// <summary>Reference pixels of the content above the box.</summary>
    public float Offset
    {
        get => _offset;
        set
        {
            // Whole pixels of the screen, so that what is painted can move along.
            float density = Box.Canvas?.Density ?? 1;
            _offset = MathF.Round(Math.Clamp(value, 0, Hidden) * density) / density;
            Content.Box.Position = new Vector2(0, _offset);
            _bar.MarkChanged();
        }
    }

    /// <summary>1 at the top, 0 at the end.</summary>
    public float NormalisedPosition
    {
        get => Hidden > 0 ? 1 - _offset / Hidden : 1;
        set => Offset = (1 - value) * Hidden;
    }

    /// <summary>How much of the content is out of sight, above and below.</summary>
    public float Hidden => Math.Max(0, Content.Box.Size.Y - Box.Size.Y);

    /// <summary>Scrolls as little as it takes to show the box and the ring around it.</summary>
    public void Reveal(Box box)
    {
        box.LayOutNow();
        var area = (box.ToCanvas * Inverse(Content.Box.ToCanvas)).Map(box.Area);
        area.Inflate(0, Surface.FocusReach);
        if (area.Top < _offset)
            Offset = area.Top;
        else if (area.Bottom > _offset + Box.Size.Y)
            Offset = area.Bottom - Box.Size.Y;
    }

    public bool OnScroll(PointerEvent pointer)
    {
        float before = _offset;
        Offset -= pointer.Delta.Y * Notch;
        return _offset != before;
    }

    public void OnDrag(PointerEvent pointer) => Offset -= pointer.Delta.Y;

    public bool OnKey(Keystroke stroke)
    {
        float before = _offset;
        bool isOnBar = _bar.IsFocused;
        Offset = stroke.Key switch
        {
            Key.PageUp => _offset - Box.Size.Y + Notch,
            Key.PageDown => _offset + Box.Size.Y - Notch,
            Key.Home when isOnBar => 0,
            Key.End when isOnBar => Hidden,
            Key.UpArrow when isOnBar => _offset - Notch,
            Key.DownArrow when isOnBar => _offset + Notch,
            _ => _offset,
        };
        return _offset != before;
    }

    protected override void Build()
    {
        _bar = this.AddChild<ScrollBar>().FillAlong(Anchor.Right);
        // A group of its own is a sheet of its own, whose pixels can scroll.
        _view = this.AddChild<Group>("View").Fill();
        _view.Object.Add<Mask>();
        Content = _view.AddColumn().FillAlong(Anchor.Top);
    }

    protected override void LateUpdate()
    {
        // Content or box may have another height now.
        if (_offset > Hidden)
            Offset = _offset;
        _bar.Object.ActiveSelf = Hidden > 0;
        _view.Box.Inset = Hidden > 0 && MakesRoomForBar ? new Edges(0, 0, _bar.ContentWidth, 0) : default;
    }

    private static Matrix3x2 Inverse(Matrix3x2 matrix) => Matrix3x2.Invert(matrix, out var inverse) ? inverse : default;
}
