using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;

namespace Mirevo.Engine.Hosting;

/// <summary>Runs a world's frames in a window until it quits.</summary>
public sealed class MainLoop : IDisposable
{
    private readonly World _world;
    private readonly Window _window;
    private bool _wasAskedToEnd;

    public MainLoop(World world, Window window)
    {
        _world = world;
        _window = window;
        window.Received += Handle;
    }

    /// <summary>Frames a second at most; 0 for as many as there can be.</summary>
    public int FrameLimit { get; set; } = 60;

    public void Run()
    {
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, End);
        while (!_world.IsQuitting)
            RunFrame();
    }

    /// <summary>One frame, shown in the window, at its time.</summary>
    public void RunFrame()
    {
        long start = Stopwatch.GetTimestamp();
        _window.PumpEvents();
        _world.RunFrame();
        _window.Swap();
        if (FrameLimit > 0)
            Rest(1000.0 / FrameLimit - Stopwatch.GetElapsedTime(start).TotalMilliseconds);
    }

    public void Dispose() => _window.Received -= Handle;

    private static void Rest(double milliseconds)
    {
        if (milliseconds > 0)
            SDL3.SDL_DelayPrecise((ulong)(milliseconds * 1e6));
    }

    /// <summary>Somebody pressed Ctrl+C or shuts the computer down: the world quits in order. Asked twice, it just ends.</summary>
    private void End(PosixSignalContext signal)
    {
        signal.Cancel = !_wasAskedToEnd;
        _wasAskedToEnd = true;
        _world.Tasks.Post(_ => _world.Quit(), null); // Signals come on a thread of their own.
    }

    private void Handle(SDL_Event received)
    {
        switch (received.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                _world.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                _world.SetFocus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                _world.SetFocus(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                _world.SetPaused(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
                _world.SetPaused(false);
                break;
        }
    }
}
