using Mirevo.Engine.Drawing;

namespace Mirevo.Engine.UI;

/// <summary>All canvases of a world: sized, laid out and painted once a frame, and handed to the renderer.</summary>
public sealed class UserInterface : IDisposable
{
    public const float ReferenceWidth = 1024;
    public const float ReferenceHeight = 576;

    private readonly World _world;
    private readonly List<Canvas> _canvases = [];

    private UserInterface(World world)
    {
        _world = world;
        world.Phases.Interface += Refresh;
    }

    /// <summary>In pixels.</summary>
    public Vector2 ScreenSize
    {
        get
        {
            var (width, height) = DrawingSet.Of(_world).ScreenSize;
            return new Vector2(width, height);
        }
    }

    /// <summary>Screen pixels in a reference pixel.</summary>
    public float Scale => Math.Min(ScreenSize.X / ReferenceWidth, ScreenSize.Y / ReferenceHeight);

    internal IReadOnlyList<Canvas> Canvases => _canvases;

    public static UserInterface Of(World world) =>
        world.Services.Find<UserInterface>() ?? world.Services.Add(new UserInterface(world));

    /// <summary>Brings all canvases up to date before the frame does.</summary>
    public void Refresh()
    {
        foreach (var canvas in _canvases)
        {
            if (!canvas.IsInRoom)
                canvas.Fill(ScreenSize, Scale);
            canvas.BringUpToDate();
            if (!canvas.IsInRoom && _world.Services.Find<Renderer>() is { } renderer)
                Show(canvas, renderer.Overlay);
        }
    }

    public void Dispose() => _world.Phases.Interface -= Refresh;

    internal void Add(Canvas canvas) => _canvases.Add(canvas);

    internal void Remove(Canvas canvas) => _canvases.Remove(canvas);

    private static void Show(Canvas canvas, Overlay overlay)
    {
        foreach (var sheet in canvas.Sheets)
        {
            if (!canvas.Shows(sheet))
                continue;
            overlay.Add(new OverlayItem(sheet.Pixels?.Texture, sheet.Place)
            {
                Colour = sheet.Colour,
                Order = canvas.Order,
            });
        }
    }
}
