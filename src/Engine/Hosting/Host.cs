using Mirevo.Engine.Audio;
using Mirevo.Engine.Audio.Devices;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Input;
using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Typography;
using SDL;

namespace Mirevo.Engine.Hosting;

/// <summary>
/// A world in a window with everything that belongs to one. The application, the scene browser, tests and benchmarks
/// all start through it.
/// </summary>
public sealed class Host : IDisposable
{
    private readonly MainLoop _loop;

    /// <param name="time">Where the clocks read the time; tests and benchmarks pass a <see cref="Timing.ManualTime"/>.</param>
    /// <exception cref="NoDisplayException">There is nothing to show a window on.</exception>
    public Host(WindowOptions options, TimeProvider? time = null)
    {
        // PERF: the first text loads and compiles for 0.1 s. That happens while window and world are made.
        Task.Run(static () => new TextLayout(RichText.Parse("Aa"), new TextSetting(TypeStyle.Body)));
        Window = new Window(options);
        World = new World(time);
        _loop = new MainLoop(World, Window) { FrameLimit = options.Offscreen ? 0 : 60 };
        Input = World.Services.Add(new InputState(World, Window));
        if (!options.Offscreen)
        {
            AddSound();
            World.Services.Add(new WebBrowser(static address => SDL3.SDL_OpenURL(address)));
        }
        Renderer = World.Services.Add(new Renderer(World, Window));
    }

    public Window Window { get; }

    public World World { get; }

    public InputState Input { get; }

    public Renderer Renderer { get; }

    /// <summary>Runs until the world quits.</summary>
    public void Run() => _loop.Run();

    /// <summary>One frame, shown in the window.</summary>
    public void RunFrame() => _loop.RunFrame();

    public void Dispose()
    {
        _loop.Dispose();
        World.Dispose();
        Window.Dispose();
    }

    private void AddSound()
    {
        IAudioOutput? loudspeakers = SdlOutput.Open();
        if (loudspeakers is null)
            Log.Warning("Audio", "There are no loudspeakers: all sounds stay silent.");
        World.Services.Add(new AudioSystem(World, loudspeakers ?? new SilentOutput()));
        World.Services.Add(new AudioRecorder(World, new SdlInput()));
    }
}
