/*
 * Turns moves, clicks, key presses and typing into SDL events and hands them to the InputState.
 * The sets of held keys and buttons pair each press with one release, and the last place gives
 * button events their position. Click and Press run frames between their events, while Hold, Turn,
 * Type and LetGo leave it to the caller to run one. Whatever Hold has pressed stays down until
 * LetGo, or until a Click or Press of the same button or key.
 */
using System.Runtime.InteropServices;
using Mirevo.Engine.Input;
using SDL;

namespace Mirevo.Monkey;

/// <summary>Mouse and keyboard, as a window would report them.</summary>
/// <param name="runFrame">A press and its end come in different frames.</param>
internal sealed class Hands(InputState devices, Action runFrame)
{
    private readonly HashSet<Key> _keys = [];
    private readonly HashSet<MouseButton> _buttons = [];
    /// <summary>
    /// Where the pointer was last sent, in pixels; zero until the first move.
    /// </summary>
    private Vector2 _place;

    /// <summary>
    /// Sends the new place and the way from the last one: from (100, 50) to (130, 40) is a motion
    /// of (30, -10).
    /// </summary>
    public void MoveTo(Vector2 place)
    {
        var sent = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_MOUSE_MOTION };
        (sent.motion.x, sent.motion.y) = (place.X, place.Y);
        (sent.motion.xrel, sent.motion.yrel) = (place.X - _place.X, place.Y - _place.Y);
        _place = place;
        devices.Receive(sent);
    }

    /// <summary>
    /// A button that is down already sends nothing, so there is no second press without a release.
    /// </summary>
    public void Hold(MouseButton button)
    {
        if (_buttons.Add(button))
            Send(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button);
    }

    public void Hold(Key key, SDL_Keymod modifiers = SDL_Keymod.SDL_KMOD_NONE)
    {
        if (_keys.Add(key))
            Send(SDL_EventType.SDL_EVENT_KEY_DOWN, key, modifiers);
    }

    /// <summary>
    /// The pointer moves a frame ahead, so that what lies under it is known before the press. If
    /// the button was held already, no new press is sent, and the click just ends the hold.
    /// </summary>
    public void Click(Vector2 place, MouseButton button = MouseButton.Left)
    {
        MoveTo(place);
        runFrame();
        Hold(button);
        runFrame();
        if (_buttons.Remove(button))
            Send(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, button);
        runFrame();
    }

    /// <summary>
    /// The release is sent only if the key is still held, since the frame between may have let it
    /// go.
    /// </summary>
    public void Press(Key key, SDL_Keymod modifiers = SDL_Keymod.SDL_KMOD_NONE)
    {
        Hold(key, modifiers);
        runFrame();
        if (_keys.Remove(key))
            Send(SDL_EventType.SDL_EVENT_KEY_UP, key, modifiers);
        runFrame();
    }

    public void Turn(float notches)
    {
        var sent = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_MOUSE_WHEEL };
        sent.wheel.y = notches;
        devices.Receive(sent);
    }

    /// <summary>
    /// The event carries a bare pointer to UTF-8 text outside the managed heap, which must stay
    /// allocated until Receive returns.
    /// </summary>
    public unsafe void Type(string text)
    {
        var memory = Marshal.StringToCoTaskMemUTF8(text);
        var sent = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_TEXT_INPUT };
        sent.text.text = (byte*)memory;
        devices.Receive(sent); // Copies the text.
        Marshal.FreeCoTaskMem(memory);
    }

    /// <summary>
    /// The sets are cleared after the loops, as they must not change while they are enumerated.
    /// </summary>
    public void LetGo()
    {
        foreach (var key in _keys)
            Send(SDL_EventType.SDL_EVENT_KEY_UP, key, SDL_Keymod.SDL_KMOD_NONE);
        foreach (var button in _buttons)
            Send(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, button);
        _keys.Clear();
        _buttons.Clear();
    }

    /// <summary>
    /// Clicks is 1 each time, so quick clicks in a row are not marked as a double click.
    /// </summary>
    private void Send(SDL_EventType type, MouseButton button)
    {
        var sent = new SDL_Event { type = (uint)type };
        (sent.button.x, sent.button.y, sent.button.button) = (_place.X, _place.Y, (byte)button);
        (sent.button.clicks, sent.button.down) = (1, type == SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN);
        devices.Receive(sent);
    }

    /// <summary>
    /// The cast passes the number of the key unchanged, so Key has to share its values with the SDL
    /// keycodes.
    /// </summary>
    private void Send(SDL_EventType type, Key key, SDL_Keymod modifiers)
    {
        var sent = new SDL_Event { type = (uint)type };
        (sent.key.key, sent.key.down, sent.key.mod) = ((SDL_Keycode)key, type == SDL_EventType.SDL_EVENT_KEY_DOWN, modifiers);
        devices.Receive(sent);
    }
}
