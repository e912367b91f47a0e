using Mirevo.Engine.Drawing;
using Mirevo.Engine.Input;
using Mirevo.Engine.UI.Events;
using Mirevo.Engine.UI.Theme;
using Mirevo.Engine.UI.Widgets;

namespace Mirevo.Engine.UI;

/// <summary>All canvases of a world: sized, laid out and painted once a frame, and handed to the renderer.</summary>
public sealed class UserInterface : IDisposable
{
    private readonly World _world;
    private readonly List<Canvas> _canvases = [];

    private UserInterface(World world)
    {
        _world = world;
        Pointer = new Pointer(this);
        Selection = new Selection(this);
        world.Phases.Input += ReadInput;
        world.Phases.Interface += ShowAll;
    }

    /// <summary>The mouse or finger. A press on anything of the interface is none for the room.</summary>
    public Pointer Pointer { get; }

    public Selection Selection { get; }

    /// <summary>A button is new, so that the application can give it what all its buttons need.</summary>
    public Signal<Button> ButtonMade { get; } = new();

    /// <summary>Gives the text of a term.</summary>
    public Func<string, string> Translate { get; set; } = static term => term;

    /// <summary>In pixels.</summary>
    public Vector2 ScreenSize
    {
        get
        {
            var (width, height) = DrawingSet.Of(_world).ScreenSize;
            return OtherScreenSize ?? new Vector2(width, height);
        }
    }

    /// <summary>Panels are laid out as on a screen of this size, as for a picture of them.</summary>
    public Vector2? OtherScreenSize { get; set; }

    /// <summary>Screen pixels in a reference pixel.</summary>
    public float Scale => Math.Min(ScreenSize.X / Metrics.ScreenWidth, ScreenSize.Y / Metrics.ScreenHeight);

    /// <summary>Nothing can be pressed, by pointer or keyboard: for moments in which panels change.</summary>
    public bool IsLocked { get; set; }

    /// <summary>The learner wants nothing to move: panels only fade.</summary>
    public bool ReducesMotion { get; set; }

    /// <summary>A hand in the room moves the pointer, and the mouse does not.</summary>
    public bool IsUsedByHand { get; set; }

    internal List<Canvas> Canvases => _canvases;

    internal double Now => _world.Clock.UnscaledTime;

    public static UserInterface Of(World world) =>
        world.Services.Find<UserInterface>() ?? world.Services.Add(new UserInterface(world));

    /// <summary>Lays out, paints and uploads what changed. Each frame does so before it is drawn.</summary>
    public void Refresh()
    {
        foreach (var canvas in _canvases)
        {
            if (!canvas.IsInRoom)
                canvas.Fill(ScreenSize, Scale);
            canvas.BringUpToDate();
        }
    }

    /// <summary>Where a ray meets the nearest panel in the room, in metres from its origin; null if it meets none.</summary>
    /// <param name="direction">One metre long.</param>
    public float? FindPanel(Vector3 origin, Vector3 direction)
    {
        float? nearest = null;
        foreach (var canvas in _canvases)
        {
            if (canvas.IsInRoom && canvas.PointOn((origin, direction)) is var (point, distance)
                && !(distance >= nearest) && HitTest.Topmost(canvas.Box, point) is not null)
                nearest = distance;
        }
        return nearest;
    }

    public void Dispose()
    {
        _world.Phases.Input -= ReadInput;
        _world.Phases.Interface -= ShowAll;
    }

    /// <summary>The topmost object at a pixel of the screen, or what is seen there on a panel in the room.</summary>
    internal Hit HitAt(Vector2 pixel)
    {
        var top = default(Hit);
        foreach (var canvas in _canvases)
        {
            if (top.Canvas is not null && Covers(top.Canvas, canvas))
                continue;
            canvas.Box.LayOutNow();
            if (PointOn(canvas, pixel) is { } point && HitTest.Topmost(canvas.Box, point) is { } item)
                top = new Hit(canvas, item, point);
        }
        return top;
    }

    /// <summary>A pixel of the screen on a canvas, in reference pixels; null where that is not in sight.</summary>
    internal Vector2? PointOn(Canvas canvas, Vector2 pixel) =>
        canvas.IsInRoom ? canvas.PointSeenAt(pixel) : pixel / Scale;

    internal void Add(Canvas canvas) => _canvases.Add(canvas);

    internal void Remove(Canvas canvas) => _canvases.Remove(canvas);

    private static bool Covers(Canvas one, Canvas other) =>
        one.IsInRoom == other.IsInRoom ? one.Order > other.Order : other.IsInRoom;

    private void ReadInput()
    {
        if (_world.Services.Find<InputState>() is not { } input)
            return;
        Selection.HasCancelled = false;
        if (!IsUsedByHand)
            ReadMouse(input);
        for (int i = 0; i < input.Keyboard.Strokes.Count; i++)
            Selection.Type(input.Keyboard.Strokes[i]);
        Selection.Compose(input.Text);
    }

    private void ReadMouse(InputState input)
    {
        if (input.Mouse.IsInside)
            Pointer.MoveTo(input.MousePixel);
        else
            Pointer.Leave();
        if (input.Mouse.WasPressed(MouseButton.Left))
            Pointer.Press(input.Mouse.Clicks);
        if (input.Mouse.WasReleased(MouseButton.Left))
            Pointer.Release();
        if (input.Mouse.Wheel != Vector2.Zero)
            Pointer.Scroll(input.Mouse.Wheel);
        input.MouseCursor = Pointer.Cursor;
    }

    private void ShowAll()
    {
        Refresh();
        foreach (var canvas in _canvases)
        {
            if (canvas.IsInRoom)
                canvas.ShowInRoom();
            else if (_world.Services.Find<Renderer>() is { } renderer)
                Show(canvas, renderer.Overlay);
        }
    }

    private static void Show(Canvas canvas, Overlay overlay)
    {
        foreach (var sheet in canvas.Sheets)
        {
            if (!canvas.Shows(sheet))
                continue;
            overlay.Add(new OverlayItem(sheet.Texture, sheet.Place)
            {
                Colour = sheet.Colour,
                Order = canvas.Order,
            });
        }
    }
}
