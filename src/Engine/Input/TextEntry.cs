using Mirevo.Engine.Hosting;
using SDL;
using static SDL.SDL3;

namespace Mirevo.Engine.Input;

/// <summary>
/// Typing with the system's input method. Begin it when a text field takes the focus; the text arrives in
/// <see cref="Keyboard.Strokes"/>.
/// </summary>
public sealed unsafe class TextEntry
{
    private readonly Window? _window;

    internal TextEntry(Window? window) => _window = window;

    public bool IsActive { get; private set; }

    /// <summary>Text that the input method is still composing: shown at the caret, underlined, and not yet entered.</summary>
    public string Composition { get; private set; } = "";

    /// <summary>Place of the caret within the composition, in characters.</summary>
    public int CompositionCaret { get; private set; }

    /// <summary>Systems without a keyboard show one on the screen; off where that cannot be seen.</summary>
    public bool ShowsSystemKeyboard
    {
        set => SDL_SetHint(SDL_HINT_ENABLE_SCREEN_KEYBOARD, value ? "auto" : "0");
    }

    public void Begin()
    {
        IsActive = true;
        if (_window is not null)
            SDL_StartTextInput(_window.Handle);
    }

    /// <summary>Drops what is being composed.</summary>
    public void End()
    {
        IsActive = false;
        Compose("", 0);
        if (_window is not null)
            SDL_StopTextInput(_window.Handle);
    }

    /// <summary>Tells the input method where the text is, so that its list of words does not cover it.</summary>
    /// <param name="corner">Top left corner of the field, in mouse units.</param>
    /// <param name="caret">Distance of the caret from the corner.</param>
    public void SetArea(Vector2 corner, Vector2 size, float caret)
    {
        if (_window is null)
            return;
        var area = new SDL_Rect { x = (int)corner.X, y = (int)corner.Y, w = (int)size.X, h = (int)size.Y };
        SDL_SetTextInputArea(_window.Handle, &area, (int)caret);
    }

    internal void Receive(in InputEvent next)
    {
        if (next.Event.Type == SDL_EventType.SDL_EVENT_TEXT_EDITING)
            Compose(next.Text, next.Event.edit.start);
        else if (next.Event.Type == SDL_EventType.SDL_EVENT_TEXT_INPUT)
            Compose("", 0);
    }

    private void Compose(string text, int caret)
    {
        Composition = text;
        CompositionCaret = Math.Clamp(caret, 0, text.Length);
    }
}
