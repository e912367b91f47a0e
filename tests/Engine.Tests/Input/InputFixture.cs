/*
 * Makes SDL events by hand and passes them to InputState.Receive, so tests can play mouse,
 * keyboard, touch, gamepad and text input without any device. Received events take effect when
 * Frame runs the world, so a test sends, runs a frame and then reads State. Text events hold
 * pointers to native memory, which the fixture owns until Dispose.
 */
using System.Runtime.InteropServices;
using Mirevo.Engine.Input;
using SDL;

namespace Mirevo.Engine.Tests.Input;

/// <summary>A world with input that the test makes.</summary>
public sealed unsafe class InputFixture : IDisposable
{
    private readonly TestWorld _test = new();
    /// <summary>
    /// An event holds only a pointer to its text and may be read in a later frame, so the copies
    /// live as long as the fixture.
    /// </summary>
    private readonly List<nint> _texts = [];

    public InputFixture() => State = _test.World.Services.Add(new InputState(_test.World));

    public InputState State { get; }

    public Mouse Mouse => State.Mouse;

    public Keyboard Keyboard => State.Keyboard;

    public IReadOnlyList<LogLine> Log => _test.Lines;

    public void Frame() => _test.Frame();

    /// <summary>
    /// The relative movement is 1 whatever the distance, so tests can rely only on the position.
    /// </summary>
    public void Move(float x, float y) => State.Receive(new SDL_Event
    {
        motion = new SDL_MouseMotionEvent { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = x, y = y, xrel = 1 },
    });

    /// <param name="notches">Up is positive.</param>
    public void Turn(float notches) => State.Receive(new SDL_Event
    {
        wheel = new SDL_MouseWheelEvent { type = SDL_EventType.SDL_EVENT_MOUSE_WHEEL, y = notches },
    });

    /// <summary>
    /// A click carries its own place: without x and y it happens at (0, 0), not where Move left the
    /// mouse.
    /// </summary>
    public void Click(bool down, float x = 0, float y = 0, int button = SDL3.SDL_BUTTON_LEFT) => State.Receive(new SDL_Event
    {
        button = new SDL_MouseButtonEvent
        {
            type = down ? SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP,
            button = (byte)button,
            down = down,
            clicks = 1,
            x = x,
            y = y,
        },
    });

    /// <summary>
    /// The cast works because Key uses SDL's key codes as its values. Modifiers are not worked out
    /// from keys held down, so a test has to pass them.
    /// </summary>
    public void Press(Key key, bool down, SDL_Keymod modifiers = 0) => State.Receive(new SDL_Event
    {
        key = new SDL_KeyboardEvent
        {
            type = down ? SDL_EventType.SDL_EVENT_KEY_DOWN : SDL_EventType.SDL_EVENT_KEY_UP,
            key = (SDL_Keycode)key,
            mod = modifiers,
            down = down,
        },
    });

    /// <summary>
    /// Both events come before one frame, and the release is seen only in the next. The key
    /// therefore still counts as held when this returns.
    /// </summary>
    public void Tap(Key key)
    {
        Press(key, down: true);
        Press(key, down: false);
        Frame();
    }

    /// <summary>
    /// x and y are fractions of the window from 0 to 1, not pixels.
    /// </summary>
    public void Touch(SDL_EventType type, int finger, float x, float y) => State.Receive(new SDL_Event
    {
        tfinger = new SDL_TouchFingerEvent { type = type, fingerID = (SDL_FingerID)finger, x = x, y = y, dx = 0.1f },
    });

    /// <summary>
    /// Takes -1 to 1, and more would not fit a short. 1 becomes 32767 and 0.1 becomes 3276, as the
    /// cast drops the fraction.
    /// </summary>
    public void Turn(SDL_GamepadAxis axis, float value) => State.Receive(new SDL_Event
    {
        gaxis = new SDL_GamepadAxisEvent
        {
            type = SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION,
            axis = (byte)axis,
            value = (short)(value * short.MaxValue),
        },
    });

    public void Type(string text) => State.Receive(new SDL_Event
    {
        text = new SDL_TextInputEvent { type = SDL_EventType.SDL_EVENT_TEXT_INPUT, text = Keep(text) },
    });

    public void Compose(string text, int caret) => State.Receive(new SDL_Event
    {
        edit = new SDL_TextEditingEvent
        {
            type = SDL_EventType.SDL_EVENT_TEXT_EDITING,
            text = Keep(text),
            start = caret,
        },
    });

    public void Dispose()
    {
        // The events' text pointers are invalid from here on, so no frame may run afterwards.
        _texts.ForEach(Marshal.FreeCoTaskMem);
        _test.Dispose();
    }

    private byte* Keep(string text)
    {
        // The copy ends with the zero byte that SDL's C strings need.
        _texts.Add(Marshal.StringToCoTaskMemUTF8(text));
        return (byte*)_texts[^1];
    }
}
