/*
 * Asks the Text on its own object for the link under the pointer, both to choose the cursor and to
 * raise Clicked.
 */
using Mirevo.Engine.Input;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI.Events;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>Beside a text, tells which of its links are clicked.</summary>
public sealed class TextLinks : BoxComponent, IPressHandler
{
    /// <summary>With what the link's tag says.</summary>
    public Signal<string> Clicked { get; } = new();

    public bool IsInteractable => true;

    public MouseCursor CursorAt(PointerEvent pointer) =>
        LinkAt(pointer) is null ? MouseCursor.Arrow : MouseCursor.Hand;

    public void OnPointerDown(PointerEvent pointer)
    {
    }

    public void OnPointerUp(PointerEvent pointer)
    {
    }

    public void OnClick(PointerEvent pointer)
    {
        if (LinkAt(pointer) is { } link)
            Clicked.Raise(link);
    }

    /// <summary>
    /// Null where there is no text or no link at the point, which leaves the arrow and makes a
    /// click do nothing.
    /// </summary>
    private string? LinkAt(PointerEvent pointer) => Object.Find<Text>()?.LinkAt(pointer.On(Box));
}
