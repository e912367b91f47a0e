using SDL;

namespace Mirevo.Engine.Input;

public sealed class Keyboard : ButtonDevice<Key>
{
    private readonly List<Keystroke> _strokes = [];

    /// <summary>What was typed in this frame, in order: for text fields. Shortcuts ask for single keys instead.</summary>
    public IReadOnlyList<Keystroke> Strokes => _strokes;

    public KeyModifiers Modifiers { get; private set; }

    internal override void BeginFrame()
    {
        base.BeginFrame();
        _strokes.Clear();
    }

    internal void Receive(in SDL_KeyboardEvent received)
    {
        var key = (Key)received.key;
        Modifiers = Convert(received.mod);
        Change(key, received.down);
        if (received.down)
            _strokes.Add(new Keystroke(key, Modifiers, "", received.repeat));
    }

    internal void ReceiveText(string text) => _strokes.Add(new Keystroke(Key.None, Modifiers, text));

    private static KeyModifiers Convert(SDL_Keymod state) =>
        Flag(state, SDL_Keymod.SDL_KMOD_SHIFT, KeyModifiers.Shift)
        | Flag(state, SDL_Keymod.SDL_KMOD_CTRL, KeyModifiers.Ctrl)
        | Flag(state, SDL_Keymod.SDL_KMOD_ALT, KeyModifiers.Alt)
        | Flag(state, SDL_Keymod.SDL_KMOD_GUI, KeyModifiers.Meta);

    private static KeyModifiers Flag(SDL_Keymod state, SDL_Keymod either, KeyModifiers flag) =>
        (state & either) != 0 ? flag : KeyModifiers.None;
}
