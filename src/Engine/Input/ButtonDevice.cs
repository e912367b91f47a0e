using Mirevo.Engine.Input.Actions;

namespace Mirevo.Engine.Input;

/// <summary>
/// Buttons of one device as they are in this frame. One that goes down and up between two frames counts as held for
/// a frame, so nothing that a person presses is missed.
/// </summary>
public abstract class ButtonDevice<TButton> where TButton : struct, Enum
{
    private readonly List<TButton> _held = [];
    private readonly List<TButton> _pressed = [];
    private readonly List<TButton> _released = [];

    /// <summary>Went down in this frame.</summary>
    public bool WasPressed(TButton button) => _pressed.Contains(button);

    public bool IsHeld(TButton button) => _held.Contains(button) || _pressed.Contains(button);

    /// <summary>Came up in this frame.</summary>
    public bool WasReleased(TButton button) => _released.Contains(button);

    /// <summary>The button that a binding names.</summary>
    internal virtual TButton? FindButton(string name) =>
        Enum.TryParse<TButton>(name, ignoreCase: true, out var button) ? button : null;

    internal virtual Control? FindControl(string name) =>
        FindButton(name) is { } button ? new ButtonControl<TButton>(this, button) : null;

    internal virtual void BeginFrame()
    {
        _pressed.Clear();
        _released.Clear();
    }

    internal void Change(TButton button, bool isDown)
    {
        if (!isDown)
        {
            if (_held.Remove(button))
                _released.Add(button);
        }
        else if (!_held.Contains(button))
        {
            _held.Add(button);
            _pressed.Add(button);
        }
    }

    /// <summary>Lets go of everything, as when the device is unplugged.</summary>
    internal void ReleaseAll()
    {
        while (_held.Count > 0)
            Change(_held[^1], isDown: false);
    }
}
