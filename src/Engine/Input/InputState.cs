using Mirevo.Engine.Hosting;
using SDL;
using static SDL.SDL_EventType;

namespace Mirevo.Engine.Input;

/// <summary>What the learner does with all devices, as it stands in this frame. Made from the window's events.</summary>
public sealed class InputState : IDisposable
{
    private readonly World _world;
    private readonly Window? _window;
    private readonly Queue<InputEvent> _waiting = new();

    /// <param name="window">Tests have none and hand over events themselves.</param>
    public InputState(World world, Window? window = null)
    {
        _world = world;
        _window = window;
        Text = new TextEntry(window);
        Clipboard = new Clipboard(window);
        world.Phases.Input += MakeFrame;
        if (window is not null)
            window.Received += Receive;
    }

    public Keyboard Keyboard { get; } = new();

    public Mouse Mouse { get; } = new();

    public TextEntry Text { get; }

    public Clipboard Clipboard { get; }

    /// <summary>Takes one event for the next frame.</summary>
    public void Receive(SDL_Event received) => _waiting.Enqueue(InputEvent.From(received));

    public void Dispose()
    {
        _world.Phases.Input -= MakeFrame;
        if (_window is not null)
            _window.Received -= Receive;
    }

    private void MakeFrame()
    {
        Keyboard.BeginFrame();
        Mouse.BeginFrame();
        while (_waiting.TryPeek(out var next) && !MustWait(next.Event.Type))
            Apply(_waiting.Dequeue());
    }

    private bool MustWait(SDL_EventType type) => Mouse.IsSettled
        && type is SDL_EVENT_MOUSE_MOTION or SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EVENT_MOUSE_BUTTON_UP;

    private void Apply(InputEvent next)
    {
        var received = next.Event;
        switch (received.Type)
        {
            case SDL_EVENT_KEY_DOWN or SDL_EVENT_KEY_UP:
                Keyboard.Receive(received.key);
                break;
            case SDL_EVENT_TEXT_INPUT:
                Text.Compose("", 0);
                Keyboard.ReceiveText(next.Text);
                break;
            case SDL_EVENT_TEXT_EDITING:
                Text.Compose(next.Text, received.edit.start);
                break;
            case SDL_EVENT_MOUSE_MOTION:
                Mouse.Receive(received.motion);
                break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EVENT_MOUSE_BUTTON_UP:
                Mouse.Receive(received.button);
                break;
            case SDL_EVENT_MOUSE_WHEEL:
                Mouse.Receive(received.wheel);
                break;
            case SDL_EVENT_WINDOW_MOUSE_LEAVE:
                Mouse.Leave();
                break;
        }
    }
}
