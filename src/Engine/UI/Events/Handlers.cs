namespace Mirevo.Engine.UI.Events;

// A component takes part in an event by its interface. Events that nobody handles on the object under the pointer go
// up to the nearest parent that does.

public interface IHoverHandler
{
    void OnPointerEnter(PointerEvent pointer);

    void OnPointerExit(PointerEvent pointer);
}

public interface IPressHandler
{
    /// <summary>A disabled control swallows the press: nothing behind it is pressed either.</summary>
    bool IsInteractable => true;

    void OnPointerDown(PointerEvent pointer);

    void OnPointerUp(PointerEvent pointer);

    /// <summary>Pressed and let go on the same object.</summary>
    void OnClick(PointerEvent pointer);
}

public interface IDragHandler
{
    /// <summary>The pointer moved while pressed.</summary>
    void OnDrag(PointerEvent pointer);
}

public interface IScrollHandler
{
    void OnScroll(PointerEvent pointer);
}

/// <summary>Can be the one selected object, by a press or by the keyboard.</summary>
public interface ISelectHandler
{
    bool CanBeSelected { get; }

    void OnSelect();

    void OnDeselect();
}

public interface ISubmitHandler
{
    void OnSubmit();
}

public interface ICancelHandler
{
    void OnCancel();
}

/// <summary>Gets the keyboard while it is selected.</summary>
public interface ITypingHandler
{
    /// <returns>False for a key that it has no use for: navigation and shortcuts get it then.</returns>
    bool OnKey(KeyPress key);

    void OnText(string text);

    /// <summary>The input method shows what it will write; empty when it is done.</summary>
    void OnComposition(string text, int caret);
}
