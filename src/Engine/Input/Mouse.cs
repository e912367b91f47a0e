using Mirevo.Engine.Input.Actions;
using SDL;
using static SDL.SDL_EventType;

namespace Mirevo.Engine.Input;

public enum MouseButton
{
    Left = SDL3.SDL_BUTTON_LEFT,
    Middle = SDL3.SDL_BUTTON_MIDDLE,
    Right = SDL3.SDL_BUTTON_RIGHT,
    Back = SDL3.SDL_BUTTON_X1,
    Forward = SDL3.SDL_BUTTON_X2,
}

/// <summary>What the system shows where the mouse is.</summary>
public enum MouseCursor
{
    Arrow,

    /// <summary>Over what can be pressed.</summary>
    Hand,

    /// <summary>Over what can be typed into.</summary>
    Text,
}

/// <summary>The mouse, and the first finger on a touch screen, which the system reports as a left button.</summary>
public sealed class Mouse : ButtonDevice<MouseButton>
{
    private bool _hasClicked;

    /// <summary>From the window's top left corner, y down, in the units of <see cref="Hosting.Window.Size"/>.</summary>
    public Vector2 Position { get; private set; }

    public Vector2 Delta { get; private set; }

    /// <summary>Notches turned in this frame, fractions included: y up and away from the hand, x to the right.</summary>
    public Vector2 Wheel { get; private set; }

    /// <summary>The pointer is over the window.</summary>
    public bool IsInside { get; private set; }

    /// <summary>1 for a single press, 2 for the second of a double click, and so on.</summary>
    public int Clicks { get; private set; }

    internal override Control? FindControl(string name) => name switch
    {
        "position" => new ValueControl(() => Position),
        "delta" => new ValueControl(() => Delta),
        "scroll" => new ValueControl(() => Wheel),
        _ => base.FindControl(name.Replace("Button", "", StringComparison.Ordinal)),
    };

    internal override void BeginFrame()
    {
        base.BeginFrame();
        Delta = default;
        Wheel = default;
        _hasClicked = false;
    }

    /// <summary>
    /// Once a button has changed, moves and presses that follow are for the next frame, so that a click happens where
    /// the pointer was.
    /// </summary>
    internal bool MustWait(in SDL_Event next) => _hasClicked
        && next.Type is SDL_EVENT_MOUSE_MOTION or SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EVENT_MOUSE_BUTTON_UP;

    internal void Receive(in SDL_Event received)
    {
        switch (received.Type)
        {
            case SDL_EVENT_MOUSE_MOTION:
                Receive(received.motion);
                break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EVENT_MOUSE_BUTTON_UP:
                Receive(received.button);
                break;
            case SDL_EVENT_MOUSE_WHEEL:
                Receive(received.wheel);
                break;
            case SDL_EVENT_WINDOW_MOUSE_LEAVE:
                IsInside = false;
                break;
        }
    }

    private void Receive(in SDL_MouseMotionEvent received)
    {
        MoveTo(received.x, received.y);
        Delta += new Vector2(received.xrel, received.yrel);
    }

    private void Receive(in SDL_MouseButtonEvent received)
    {
        MoveTo(received.x, received.y);
        if (received.down)
            Clicks = received.clicks;
        Change((MouseButton)received.button, received.down);
        _hasClicked = true;
    }

    private void Receive(in SDL_MouseWheelEvent received)
    {
        var turned = new Vector2(received.x, received.y);
        Wheel += received.direction == SDL_MouseWheelDirection.SDL_MOUSEWHEEL_FLIPPED ? -turned : turned;
    }

    private void MoveTo(float x, float y)
    {
        Position = new Vector2(x, y);
        IsInside = true;
    }
}
