using Mirevo.Engine.Input;

namespace Mirevo.Engine.UI.Events;

// A component takes part in an event by its interface. An event goes to the object under the pointer, or to its nearest
// parent with a component that handles it.

/// <summary>Hears when the pointer comes over its object or anything below it, and when it leaves.</summary>
public interface IHoverHandler
{
    void OnPointerEnter(PointerEvent pointer);

    void OnPointerExit(PointerEvent pointer);
}

public interface IPressHandler
{
    /// <summary>Off, the press is lost: nothing behind is pressed either.</summary>
    bool IsInteractable { get; }

    /// <summary>What the mouse looks like over it, as long as it can be pressed.</summary>
    MouseCursor CursorAt(PointerEvent pointer) => MouseCursor.Hand;

    void OnPointerDown(PointerEvent pointer);

    void OnPointerUp(PointerEvent pointer);

    /// <summary>Pressed and let go on the same object.</summary>
    void OnClick(PointerEvent pointer);
}

/// <summary>Follows the pointer from a press until it is let go.</summary>
public interface IDragHandler
{
    void OnDrag(PointerEvent pointer);
}

public interface IScrollHandler
{
    /// <returns>False to leave it to a parent, as at the end of a list.</returns>
    bool OnScroll(PointerEvent pointer);
}

/// <summary>Can bring what lies in it into sight.</summary>
public interface IRevealHandler
{
    void Reveal(Box box);
}

/// <summary>Can be the selected object, by a press or by the keyboard.</summary>
public interface ISelectHandler
{
    bool CanBeSelected { get; }

    /// <param name="byKeyboard">Show where the keyboard is; the mouse needs no such sign.</param>
    void OnSelect(bool byKeyboard);

    void OnDeselect();
}

/// <summary>Enter or space while it is selected.</summary>
public interface ISubmitHandler
{
    void OnSubmit();
}

/// <summary>Escape while it is selected.</summary>
public interface ICancelHandler
{
    void OnCancel();
}

/// <summary>Gets all keys and text while it, or something below it, is selected.</summary>
public interface IKeyHandler
{
    /// <returns>False for what it has no use for; navigation gets it then.</returns>
    bool OnKey(Keystroke stroke);
}

/// <summary>Is typed into, with the help of the system's input method.</summary>
public interface ITypingHandler : IKeyHandler
{
    /// <summary>The input method shows what it is going to write; empty when it is done.</summary>
    void OnCompose(string text, int caret);
}

/// <summary>A press on it, or on what lies in it, leaves the selection where it is: for keys that type into a field.</summary>
public interface IKeepsSelection;
