using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI.Events;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>Beside a text, tells which of its links are clicked.</summary>
public sealed class TextLinks : BoxComponent, IPressHandler
{
    /// <summary>With what the link's tag says.</summary>
    public Signal<string> Clicked { get; } = new();

    public bool IsInteractable => true;

    public void OnPointerDown(PointerEvent pointer)
    {
    }

    public void OnPointerUp(PointerEvent pointer)
    {
    }

    public void OnClick(PointerEvent pointer)
    {
        if (Object.Find<Text>()?.LinkAt(pointer.On(Box)) is { } link)
            Clicked.Raise(link);
    }
}
