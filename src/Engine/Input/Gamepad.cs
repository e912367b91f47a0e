/*
 * Merges the events of all connected gamepads into one set of buttons and axes, so for each axis
 * the latest event decides. Receive opens and closes devices as they come and go, passes buttons
 * to Change of the base class, and stores axis values. Triggers are stored as axes and also turned
 * into button presses.
 */
using Mirevo.Engine.Input.Actions;
using SDL;
using static SDL.SDL_GamepadAxis;
using static SDL.SDL_EventType;
using static SDL.SDL3;

namespace Mirevo.Engine.Input;

/// <summary>All connected gamepads as one.</summary>
public sealed unsafe class Gamepad : ButtonDevice<GamepadButton>
{
    /// <summary>Sticks rest a little beside their centre.</summary>
    private const float DeadZone = 0.15f;

    private readonly Dictionary<SDL_JoystickID, nint> _open = [];
    private readonly float[] _axes = new float[(int)SDL_GAMEPAD_AXIS_COUNT];

    public bool IsConnected => _open.Count > 0;

    /// <summary>-1 to 1, x right and y up.</summary>
    public Vector2 LeftStick => Stick(SDL_GAMEPAD_AXIS_LEFTX, SDL_GAMEPAD_AXIS_LEFTY);

    public Vector2 RightStick => Stick(SDL_GAMEPAD_AXIS_RIGHTX, SDL_GAMEPAD_AXIS_RIGHTY);

    /// <summary>0 to 1.</summary>
    public float LeftTrigger => _axes[(int)SDL_GAMEPAD_AXIS_LEFT_TRIGGER];

    public float RightTrigger => _axes[(int)SDL_GAMEPAD_AXIS_RIGHT_TRIGGER];

    internal override Control? FindControl(string name) => name switch
    {
        "leftStick" => new ValueControl(() => LeftStick),
        "rightStick" => new ValueControl(() => RightStick),
        _ => base.FindControl(name),
    };

    internal void Receive(in SDL_Event received)
    {
        switch (received.Type)
        {
            case SDL_EVENT_GAMEPAD_ADDED:
                Connect(received.gdevice.which);
                break;
            case SDL_EVENT_GAMEPAD_REMOVED:
                Disconnect(received.gdevice.which);
                break;
            case SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EVENT_GAMEPAD_BUTTON_UP:
                Change((GamepadButton)received.gbutton.button, received.gbutton.down);
                break;
            case SDL_EVENT_GAMEPAD_AXIS_MOTION:
                Receive(received.gaxis);
                break;
        }
    }

    private void Connect(SDL_JoystickID id)
    {
        if (!_open.ContainsKey(id))
            _open[id] = (nint)SDL_OpenGamepad(id);
    }

    private void Disconnect(SDL_JoystickID id)
    {
        if (!_open.Remove(id, out nint gamepad))
            return;
        SDL_CloseGamepad((SDL_Gamepad*)gamepad);
        // State is not kept per gamepad, so unplugging one lets go of what the others hold too.
        // The releases show up in WasReleased.
        ReleaseAll();
        Array.Clear(_axes);
    }

    private void Receive(in SDL_GamepadAxisEvent received)
    {
        // A short reaches from -32768 to 32767, so the lowest value would come out just below -1.
        float value = Math.Max(received.value / (float)short.MaxValue, -1);
        _axes[received.axis] = value;
        // Motion events can come many times during one pull, but Change ignores a state that is
        // already set, so the press counts once, on reaching half way.
        if (received.Axis == SDL_GAMEPAD_AXIS_LEFT_TRIGGER)
            Change(GamepadButton.LeftTrigger, value >= 0.5f);
        else if (received.Axis == SDL_GAMEPAD_AXIS_RIGHT_TRIGGER)
            Change(GamepadButton.RightTrigger, value >= 0.5f);
    }

    private Vector2 Stick(SDL_GamepadAxis x, SDL_GamepadAxis y)
    {
        // SDL counts y downwards, hence the minus. The dead zone measures both axes together:
        // (0.1, 0.1) has length 0.14 and gives zero, while (0.2, 0) passes unscaled.
        var stick = new Vector2(_axes[(int)x], -_axes[(int)y]);
        return stick.Length() < DeadZone ? Vector2.Zero : stick;
    }
}
