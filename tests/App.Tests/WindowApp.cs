using System.Diagnostics;
using Mirevo.Backend;
using Mirevo.Core.Errors;
using Mirevo.Core.Launching;
using Mirevo.Engine.Hosting;
using Mirevo.Engine.UI.Widgets;
using Mirevo.UI;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Mirevo.App.Tests;

/// <summary>The whole application in a window that nobody sees, played with the mouse in real time.</summary>
public sealed class WindowApp : IDisposable
{
    private const int Patience = 60;

    private readonly string _folder;
    private readonly Host _host = new(new WindowOptions { Offscreen = true });
    private int _pictures;

    /// <param name="folder">What the application keeps. Started again with the same, it goes on.</param>
    public WindowApp(string folder)
    {
        _folder = folder;
        var folders = ApplicationFolders.Below(folder);
        ApplicationCore.AddTo(_host.World, folders, new LaunchContext());
        _host.World.Services.Add(new LocalBackend(folders));
        _host.World.Services.Add<IErrorScreen>(new ErrorDialogs());
        ConfigManager.Set(Keys.LanguageCode, "en", Layer.Static);
        _host.World.Scenes.Replace(FirstScene.Make(DeploymentOptions.LoadAll()));
    }

    /// <summary>Where the pictures go.</summary>
    public static string Pictures { get; } = Path.Combine(AppContext.BaseDirectory, "pictures");

    public int Clicks { get; private set; }

    /// <summary>Waits until a text can be seen, and saves a picture of that.</summary>
    public void See(string text)
    {
        Find(text);
        Run(0.6); // Until it has come to rest.
        using var picture = _host.Renderer.ReadScreen();
        Directory.CreateDirectory(Pictures);
        using var file = File.Create(Path.Combine(Pictures, $"{++_pictures:00} {text}.png"));
        picture.Encode(file, SKEncodedImageFormat.Png, 90);
    }

    /// <summary>Waits for a text and clicks on it.</summary>
    public void Click(string text)
    {
        var place = PixelOf(Find(text));
        Send(SDL_EventType.SDL_EVENT_MOUSE_MOTION, place);
        Run(0.1);
        Send(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, place);
        Run(0.05);
        Send(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, place);
        Run(0.3);
        Clicks++;
    }

    public void Dispose() => _host.Dispose();

    private static Vector2 PixelOf(Text text)
    {
        var corner = text.Box.FromScreen(Vector2.Zero)!.Value;
        float scale = text.Box.FromScreen(Vector2.UnitX)!.Value.X - corner.X;
        return (text.Box.Size / 2 - corner) / scale;
    }

    private bool IsInSight(Text text)
    {
        if (text.Box.Canvas is null)
            return false;
        var (place, (width, height)) = (PixelOf(text), _host.Window.PixelSize);
        return place.X >= 0 && place.X < width && place.Y >= 0 && place.Y < height;
    }

    private Text Find(string text)
    {
        long start = Stopwatch.GetTimestamp();
        while (true)
        {
            _host.RunFrame();
            if (_host.World.Scenes.FindAll<Text>().FindLast(one => one.Value == text && IsInSight(one)) is { } found)
                return found;
            if (Stopwatch.GetElapsedTime(start).TotalSeconds > Patience)
                throw new TimeoutException($"\"{text}\" did not appear.");
        }
    }

    private void Run(double seconds)
    {
        long start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start).TotalSeconds < seconds)
            _host.RunFrame();
    }

    private unsafe void Send(SDL_EventType type, Vector2 place)
    {
        var window = SDL_GetWindowID(_host.Window.Handle);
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
        SDL_PushEvent(&sent);
    }
}
