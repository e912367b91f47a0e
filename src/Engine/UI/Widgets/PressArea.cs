using Mirevo.Engine.Input;
using Mirevo.Engine.UI.Events;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>Takes presses without showing anything: for "click anywhere", and to shield what lies behind.</summary>
public sealed class PressArea : BoxComponent, IPressHandler
{
    public Signal Clicked { get; } = new();

    public bool IsInteractable => true;

    public MouseCursor CursorAt(PointerEvent pointer) => MouseCursor.Arrow;

    public void OnPointerDown(PointerEvent pointer)
    {
    }

    public void OnPointerUp(PointerEvent pointer)
    {
    }

    public void OnClick(PointerEvent pointer) => Clicked.Raise();
}
