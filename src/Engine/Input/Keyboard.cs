/*
 * Keeps two views of the same key events: which keys are down, through Change of the base class,
 * and the ordered strokes of one frame, which also hold repeats and typed text. BeginFrame empties
 * the strokes, so they must be read before the next frame.
 */
using SDL;

namespace Mirevo.Engine.Input;

public sealed class Keyboard : ButtonDevice<Key>
{
    private readonly List<Keystroke> _strokes = [];

    /// <summary>What was typed in this frame, in order: for text fields. Shortcuts ask for single keys instead.</summary>
    public IReadOnlyList<Keystroke> Strokes => _strokes;

    public KeyModifiers Modifiers { get; private set; }

    internal override Key? FindButton(string name) => ControlNames.KeyOf(name);

    internal override void BeginFrame()
    {
        base.BeginFrame();
        _strokes.Clear();
    }

    internal void Receive(in InputEvent next)
    {
        if (next.Event.Type is SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP)
            Receive(next.Event.key);
        else if (next.Event.Type == SDL_EventType.SDL_EVENT_TEXT_INPUT)
            _strokes.Add(new Keystroke(Key.None, Modifiers, next.Text));
    }

    private void Receive(in SDL_KeyboardEvent received)
    {
        var key = (Key)received.key;
        Modifiers = Convert(received.mod);
        // A repeat finds the key already held, so Change does not count it as a new press, while
        // the stroke below is still added.
        Change(key, received.down);
        if (received.down && key != Key.None)
            _strokes.Add(new Keystroke(key, Modifiers, "", received.repeat));
    }

    private static KeyModifiers Convert(SDL_Keymod state) =>
        Flag(state, SDL_Keymod.SDL_KMOD_SHIFT, KeyModifiers.Shift)
        | Flag(state, SDL_Keymod.SDL_KMOD_CTRL, KeyModifiers.Ctrl)
        | Flag(state, SDL_Keymod.SDL_KMOD_ALT, KeyModifiers.Alt)
        | Flag(state, SDL_Keymod.SDL_KMOD_GUI, KeyModifiers.Meta);

    /// <summary>
    /// The SDL masks cover the left and the right key, so one matching bit is enough.
    /// </summary>
    private static KeyModifiers Flag(SDL_Keymod state, SDL_Keymod either, KeyModifiers flag) =>
        (state & either) != 0 ? flag : KeyModifiers.None;
}
