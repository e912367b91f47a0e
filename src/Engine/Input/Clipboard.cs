using Mirevo.Engine.Hosting;
using SDL;

namespace Mirevo.Engine.Input;

/// <summary>Text shared with other programs; without a window it stays within this one.</summary>
public sealed class Clipboard
{
    private readonly Window? _window;
    private string _text = "";

    internal Clipboard(Window? window) => _window = window;

    public string Text
    {
        get => _window is null ? _text : SDL3.SDL_GetClipboardText() ?? "";
        set
        {
            _text = value;
            if (_window is not null)
                SDL3.SDL_SetClipboardText(value);
        }
    }
}
