using Mirevo.Backend;
using Mirevo.Core.Errors;
using Mirevo.Core.Launching;
using Mirevo.Engine;
using Mirevo.Engine.Drawing;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.Input;
using Mirevo.Engine.Input.Headsets;
using Mirevo.Engine.Timing;
using Mirevo.Launch;
using Mirevo.UI;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Mirevo.App.Tests;

/// <summary>
/// The whole application in a window that nobody sees, played with the mouse. A process can show one at a time, so all tests
/// with a window belong to one collection.
/// </summary>
public sealed class WindowApp : IDisposable
{
    private const double FrameTime = 1 / 20.0;

    /// <summary>About a minute, or longer where others keep the machine busy.</summary>
    private const int MostFrames = 3000;

    private readonly string _pictures;
    private readonly ManualTime _time = new();
    private readonly Host _host;
    private int _count;

    /// <param name="folder">What the application keeps. Started again with the same, it goes on.</param>
    /// <param name="pictures">Name of the folder for pictures, which lies beside the tests.</param>
    /// <param name="arguments">The process arguments.</param>
    public WindowApp(string folder, string pictures, params string[] arguments)
    {
        // Without a screen, a window cannot grow beyond its first size.
        _host = new Host(new WindowOptions { Offscreen = true, Width = 2560, Height = 1440 }, _time);
        _host.Window.Size = (1280, 720);
        _pictures = Directory.CreateDirectory(Path.Combine(AppContext.BaseDirectory, "pictures", pictures)).FullName;
        Log.Sink = static line => TestContext.Current.TestOutputHelper?.WriteLine($"{line}"); // Shown only after a failure.
        var folders = ApplicationFolders.Below(folder);
        ApplicationCore.AddTo(_host.World, folders, new LaunchContext { Arguments = arguments });
        _host.World.Services.Add(new LocalBackend(folders));
        _host.World.Services.Add<IErrorScreen>(new ErrorDialogs());
        Keys.LanguageCode.Set("en", Layer.Static);
        if (arguments.Contains("-headset"))
        {
            _host.Input.Headset = new SimulatedHeadset();
            AppSettings.Features.VR = true;
        }
        _host.World.Scenes.Replace(FirstScene.Make(DeploymentOptions.LoadAll()));
    }

    public int Clicks { get; private set; }

    /// <summary>In pixels. Each picture is taken in all of them.</summary>
    public IReadOnlyList<(int Width, int Height)> PictureSizes { get; init; } = [(1280, 720)];

    /// <summary>Waits until a text can be seen, and saves a picture of that.</summary>
    public void See(string text)
    {
        WaitFor(text);
        TakePicture(text);
    }

    /// <summary>The same without a picture.</summary>
    public void WaitFor(string text)
    {
        Find(text);
        Run(0.6); // Until it has come to rest.
    }

    /// <summary>A text can be seen now, maybe as a part of a longer one.</summary>
    public bool Shows(string text) => _host.World.Scenes.FindAll<Text>().Exists(one => one.Value.Contains(text) && IsInSight(one));

    /// <summary>Waits for a text and clicks on it.</summary>
    public void Click(string text) => Click(Find(text));

    /// <summary>Waits for a sign of the icon font and clicks on it.</summary>
    public void ClickIcon(string name) => Click(Find<Icon>(icon => icon.Name == name, name));

    /// <summary>Presses a key for a moment.</summary>
    public void Press(Key key)
    {
        foreach (bool isDown in new[] { true, false })
        {
            var sent = new SDL_Event { type = (uint)(isDown ? SDL_EventType.SDL_EVENT_KEY_DOWN : SDL_EventType.SDL_EVENT_KEY_UP) };
            (sent.key.windowID, sent.key.key, sent.key.down) = (WindowID, (SDL_Keycode)key, isDown);
            Send(sent);
            RunFrame();
        }
    }

    public void Run(double seconds)
    {
        for (double end = _host.World.Clock.UnscaledTime + seconds; _host.World.Clock.UnscaledTime < end;)
            RunFrame();
    }

    public void Dispose()
    {
        _host.Dispose();
        Log.Sink = null;
    }

    /// <summary>Comes nearer step by step: a panel in the room is seen at an angle.</summary>
    private Vector2 PixelOf(BoxComponent item)
    {
        var pixel = new Vector2(_host.Window.PixelSize.Width, _host.Window.PixelSize.Height) / 2;
        for (int i = 0; i < 4; i++)
        {
            if (item.Box.FromScreen(pixel) is not { } at
                || item.Box.FromScreen(pixel + Vector2.UnitX) is not { } right
                || item.Box.FromScreen(pixel + Vector2.UnitY) is not { } below)
                return new Vector2(float.NaN);
            var (x, y) = (right - at, below - at);
            Matrix3x2.Invert(new Matrix3x2(x.X, x.Y, y.X, y.Y, 0, 0), out var toPixels);
            pixel += Vector2.Transform((item.Box.Size / 2) - at, toPixels);
        }
        return pixel;
    }

    /// <summary>Puts the mouse somewhere, in pixels.</summary>
    public void MoveTo(Vector2 place)
    {
        Send(SDL_EventType.SDL_EVENT_MOUSE_MOTION, place);
        Run(0.1);
    }

    private void Click(BoxComponent item)
    {
        var place = PixelOf(item);
        MoveTo(place);
        Send(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, place);
        Run(0.05);
        Send(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, place);
        Run(0.3);
        Clicks++;
    }

    private bool IsInSight(BoxComponent item)
    {
        if (item.Box.Canvas is null)
            return false;
        var (place, (width, height)) = (PixelOf(item), _host.Window.PixelSize);
        return place.X >= 0 && place.X < width && place.Y >= 0 && place.Y < height;
    }

    private Text Find(string text) => Find<Text>(one => one.Value == text, text);

    private T Find<T>(Predicate<T> isIt, string name) where T : BoxComponent
    {
        for (int frames = 0; frames < MostFrames; frames++)
        {
            RunFrame();
            if (_host.World.Scenes.FindAll<T>().FindLast(one => isIt(one) && IsInSight(one)) is { } found)
                return found;
        }
        TakePicture($"no {name}");
        throw new TimeoutException($"\"{name}\" did not appear.");
    }

    private void TakePicture(string name)
    {
        _count++;
        var usual = _host.Window.Size;
        foreach (var size in PictureSizes)
        {
            if (_host.Window.Size != size)
            {
                _host.Window.Size = size;
                RunFrame(); // Panels find their places in the new size.
            }
            RunFrame(showsRoom: true);
            using var picture = _host.Renderer.ReadScreen();
            string ending = PictureSizes.Count > 1 ? $" {size.Width}x{size.Height}" : "";
            using var file = File.Create(Path.Combine(_pictures, $"{_count:00} {name}{ending}.png"));
            picture.Encode(file, SKEncodedImageFormat.Png, 90);
        }
        if (_host.Window.Size == usual)
            return;
        _host.Window.Size = usual;
        RunFrame();
    }

    /// <param name="showsRoom">Draws the room as it is now. Only pictures need that, and it takes most of the time.</param>
    private void RunFrame(bool showsRoom = false)
    {
        Camera.Main?.IsStill = !showsRoom;
        _time.Advance(FrameTime);
        _host.RunFrame();
    }

    private unsafe SDL_WindowID WindowID => SDL_GetWindowID(_host.Window.Handle);

    private static unsafe void Send(SDL_Event sent) => SDL_PushEvent(&sent);

    private void Send(SDL_EventType type, Vector2 place)
    {
        var window = WindowID;
        var sent = new SDL_Event { type = (uint)type };
        if (type == SDL_EventType.SDL_EVENT_MOUSE_MOTION)
        {
            (sent.motion.windowID, sent.motion.x, sent.motion.y) = (window, place.X, place.Y);
        }
        else
        {
            (sent.button.windowID, sent.button.x, sent.button.y) = (window, place.X, place.Y);
            (sent.button.button, sent.button.clicks) = ((byte)SDLButton.SDL_BUTTON_LEFT, 1);
            sent.button.down = type == SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN;
        }
        Send(sent);
    }
}
