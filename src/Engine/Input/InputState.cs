using Mirevo.Engine.Hosting;
using Mirevo.Engine.Input.Actions;
using Mirevo.Engine.Input.Headsets;
using SDL;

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
        Actions = new InputActions(world);
        Text = new TextEntry(window);
        Clipboard = new Clipboard(window);
        world.Phases.Input += MakeFrame;
        if (window is not null)
            window.Received += Receive;
    }

    public Keyboard Keyboard { get; } = new();

    public Mouse Mouse { get; } = new();

    /// <summary>The mouse in pixels, which high-density screens have more of than mouse units.</summary>
    public Vector2 MousePixel => _window is null
        ? Mouse.Position
        : Mouse.Position * _window.PixelSize.Width / _window.Size.Width;

    public MouseCursor MouseCursor
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _window?.ShowCursor(value);
        }
    }

    public Touchscreen Touchscreen { get; } = new();

    public Gamepad Gamepad { get; } = new();

    /// <summary>Null without one.</summary>
    public IHeadset? Headset { get; set; }

    /// <summary>How the device is held; null where nothing measures that.</summary>
    public Quaternion? Attitude { get; set; }

    public InputActions Actions { get; }

    public TextEntry Text { get; }

    public Clipboard Clipboard { get; }

    /// <summary>Width and height of the window in mouse units.</summary>
    public Vector2 ViewSize => _window is { Size: var (width, height) } ? new Vector2(width, height) : new(1280, 720);

    /// <summary>Takes one event for the next frame.</summary>
    public void Receive(SDL_Event received) => _waiting.Enqueue(InputEvent.From(received));

    public void Dispose()
    {
        _world.Phases.Input -= MakeFrame;
        if (_window is not null)
            _window.Received -= Receive;
    }

    internal Control? FindControl(string path) => path.Split('/', 2) switch
    {
        ["<Keyboard>", var name] => Keyboard.FindControl(name),
        ["<Mouse>", var name] => Mouse.FindControl(name),
        ["<Gamepad>", var name] => Gamepad.FindControl(name),
        _ => null,
    };

    private void MakeFrame()
    {
        Keyboard.BeginFrame();
        Mouse.BeginFrame();
        Touchscreen.BeginFrame();
        Gamepad.BeginFrame();
        while (_waiting.TryPeek(out var next) && !MustWait(next.Event))
            Apply(_waiting.Dequeue());
        Headset?.MakeFrame(this, _world.Clock.UnscaledDelta);
        Actions.MakeFrame(this);
    }

    private bool MustWait(in SDL_Event next) => Mouse.MustWait(next) || Touchscreen.MustWait(next);

    private void Apply(in InputEvent next)
    {
        Keyboard.Receive(next);
        Text.Receive(next);
        Mouse.Receive(next.Event);
        Touchscreen.Receive(next.Event, ViewSize);
        Gamepad.Receive(next.Event);
    }
}
