using Mirevo.Engine.Drawing;
using Mirevo.Engine.Scenes;
using Mirevo.Engine.UI.Events;
using Mirevo.Engine.UI.Painting;
using SkiaSharp;

namespace Mirevo.Engine.UI;

/// <summary>Shows the boxes below it, on the screen or on a surface in the room.</summary>
public sealed class Canvas : BoxComponent
{
    private readonly Arranger _arranger;
    private readonly RoomSurface _surface;
    private bool _moved = true;
    private float _density = 2;

    public Canvas()
    {
        _arranger = new Arranger(this);
        _surface = new RoomSurface(this);
    }

    /// <summary>Higher ones cover lower ones.</summary>
    public int Order { get; set; }

    /// <summary>
    /// Stands at the place of its object, whose scale says how large a reference pixel is. Otherwise it fills the screen.
    /// </summary>
    public bool IsInRoom { get; set; }

    /// <summary>Nothing in the room hides the canvas.</summary>
    public bool IsOnTop { get; set; }

    /// <summary>Pixels in a reference pixel. On the screen its size decides.</summary>
    public float Density
    {
        get => _density;
        set
        {
            if (_density == value)
                return;
            _density = value;
            _arranger.Dispose();
            _moved = true;
        }
    }

    /// <summary>The painted pictures, lowest first.</summary>
    internal List<Sheet> Sheets => _arranger.Sheets;

    /// <summary>Something on the canvas lies, shows or fades differently from now on.</summary>
    internal void MarkMoved() => _moved = true;

    /// <summary>Any of the sheet can be seen.</summary>
    internal bool Shows(Sheet sheet) => sheet.Opacity > 0
        && sheet.Place.IntersectsWith(SKRect.Create(Box.SizeNow.X * _density, Box.SizeNow.Y * _density));

    /// <summary>The point of a canvas in the room that the main camera sees at a pixel, if the canvas turns to it.</summary>
    internal Vector2? PointSeenAt(Vector2 pixel) => Camera.Main is { } camera ? PointOn(camera.ToRay(pixel))?.Point : null;

    /// <summary>Where a ray meets a canvas in the room that turns to it, and after how many metres.</summary>
    internal (Vector2 Point, float Distance)? PointOn((Vector3 Origin, Vector3 Direction) ray)
    {
        float towards = Vector3.Dot(ray.Direction, Transform.Forward);
        float distance = Vector3.Dot(Transform.Position - ray.Origin, Transform.Forward) / towards;
        if (towards <= 0 || !(distance > 0))
            return null;
        var local = Transform.ToLocalPoint(ray.Origin + ray.Direction * distance);
        return (new Vector2(local.X, -local.Y) + Box.PivotFromCorner, distance);
    }

    internal void Fill(Vector2 screen, float scale)
    {
        Density = scale;
        (Box.Width, Box.Height) = (screen.X / scale, screen.Y / scale);
    }

    /// <summary>Brings layout and pictures up to date.</summary>
    internal void BringUpToDate()
    {
        Box.LayOutNow();
        if (_moved)
            _arranger.Run();
        _moved = false;
        foreach (var sheet in _arranger.Sheets)
        {
            if (Shows(sheet))
                sheet.Paint();
        }
    }

    internal void ShowInRoom() => _surface.Show();

    protected override void Build() => Object.GetOrAdd<UIWindow>();

    protected override void OnEnable()
    {
        // Inside another canvas it is a part of that one.
        if (Box.Parent is null)
            UserInterface.Of(World).Add(this);
    }

    protected override void OnDisable()
    {
        _arranger.Dispose();
        _surface.Hide();
        _moved = true;
        UserInterface.Of(World).Remove(this);
    }
}
