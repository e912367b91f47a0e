using Mirevo.Engine.Input;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI.Widgets;

namespace Mirevo.Engine.UI.Events;

/// <summary>
/// A mouse, finger or ray on the canvases. The input drives it; tests do so by hand. Places are screen pixels from the
/// upper left corner.
/// </summary>
public sealed class Pointer
{
    /// <summary>Reference pixels that a finger may slip before a press becomes a drag.</summary>
    private const float Slip = 6;

    private readonly UserInterface _interface;
    private readonly List<SceneObject> _entered = [];
    private readonly List<SceneObject> _entering = [];
    private Vector2? _pixel;
    private Hit _under;
    private Vector2 _last;
    private Vector2 _pressedAt;
    private Canvas? _dragCanvas;
    private SceneObject? _pressed;
    private SceneObject? _dragged;
    private int _clicks;
    private double _lastPress;

    internal Pointer(UserInterface owner) => _interface = owner;

    /// <summary>What a press would meet now; null over the room.</summary>
    public SceneObject? Under => _under.Item.Exists() ? _under.Item : null;

    /// <summary>It holds something down, which gets its click only if it is still there when the pointer lets go.</summary>
    public bool IsPressing => _pressed.Exists();

    /// <summary>What a mouse looks like now. What it holds decides that until it lets go.</summary>
    public MouseCursor Cursor
    {
        get
        {
            var item = _pressed.Exists() ? _pressed : Dispatch.HandlerOf<IPressHandler>(Under);
            return CanPress(item) ? item!.Get<IPressHandler>().CursorAt(Event()) : MouseCursor.Arrow;
        }
    }

    public void MoveTo(Vector2 pixel)
    {
        _pixel = pixel;
        Look();
        if (_dragged.Exists())
            Drag(_dragged, pixel);
    }

    /// <summary>The pointer left the screen.</summary>
    public void Leave()
    {
        _pixel = null;
        Look();
    }

    /// <param name="clicks">How many quick clicks this makes.</param>
    public void Press(int clicks = 1)
    {
        Look();
        _clicks = clicks;
        _interface.Selection.SelectByPress(Under);
        _pressed = Dispatch.HandlerOf<IPressHandler>(Under);
        _dragged = Dispatch.HandlerOf<IDragHandler>(Under);
        _dragCanvas = _under.Canvas;
        _pressedAt = _last = _under.Point;
        if (!CanPress(_pressed) || (clicks > 1 && HasJustCome(_pressed!)))
            _pressed = null;
        _lastPress = _interface.Now;
        Dispatch.Send<IPressHandler>(_pressed, handler => handler.OnPointerDown(Event()));
    }

    public void Release()
    {
        var pressed = _pressed;
        (_pressed, _dragged) = (null, null);
        Dispatch.Send<IPressHandler>(pressed, handler => handler.OnPointerUp(Event()));
        if (pressed.Exists() && Dispatch.HandlerOf<IPressHandler>(Under) == pressed && CanPress(pressed))
            Dispatch.Send<IPressHandler>(pressed, handler => handler.OnClick(Event()));
    }

    /// <param name="notches">Turned up and away from the hand, and to the right.</param>
    public void Scroll(Vector2 notches)
    {
        bool isTaken = false;
        for (var at = Under; at.Exists() && !isTaken; at = at.Parent)
            Dispatch.Send<IScrollHandler>(at, handler => isTaken |= handler.OnScroll(Event() with { Delta = notches }));
    }

    /// <summary>Finds what is under the pointer, which may have changed without it.</summary>
    internal void Look()
    {
        _under = _pixel is { } pixel ? _interface.HitAt(pixel) : default;
        _entering.Clear();
        for (var at = Under; at is not null; at = at.Parent)
        {
            if (at.Find<IHoverHandler>() is not null)
                _entering.Add(at);
        }
        for (int i = _entered.Count - 1; i >= 0; i--)
        {
            var item = _entered[i];
            if (_entering.Contains(item))
                continue;
            _entered.RemoveAt(i);
            Dispatch.Send<IHoverHandler>(item, handler => handler.OnPointerExit(Event()));
        }
        foreach (var item in _entering)
        {
            if (_entered.Contains(item))
                continue;
            _entered.Add(item);
            Dispatch.Send<IHoverHandler>(item, handler => handler.OnPointerEnter(Event()));
        }
    }

    private bool CanPress(SceneObject? item)
    {
        if (item is null || _interface.IsLocked || !HitTest.IsInteractable(item))
            return false;
        foreach (var component in item.ComponentList)
        {
            if (component is IPressHandler { IsInteractable: false })
                return false;
        }
        return true;
    }

    /// <summary>What the first click of a double click has opened is not meant by the second.</summary>
    private bool HasJustCome(SceneObject item) => item.Find<Control>() is { } control && control.ShownSince >= _lastPress;

    private PointerEvent Event() => new(_under.Point, Clicks: _clicks);

    private void Drag(SceneObject dragged, Vector2 pixel)
    {
        if (!_dragCanvas.Exists() || _interface.PointOn(_dragCanvas, pixel) is not { } point || point == _last)
            return;
        if (dragged != _pressed && _pressed is not null)
        {
            if ((point - _pressedAt).Length() < Slip)
                return;
            // The list moves, so the button in it is not meant.
            Dispatch.Send<IPressHandler>(_pressed, handler => handler.OnPointerUp(Event()));
            _pressed = null;
        }
        var drag = new PointerEvent(point, point - _last);
        _last = point;
        Dispatch.Send<IDragHandler>(dragged, handler => handler.OnDrag(drag));
    }
}
