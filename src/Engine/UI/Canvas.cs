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

    /// <summary>Degrees by which a canvas in the room is bent around whoever is before it; its middle stays where it is.</summary>
    public float Bend { get; set; }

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

    internal CanvasShape Shape => new(Box.SizeNow.X, Box.PivotFromCorner, Bend);

    /// <summary>The painted pictures, lowest first.</summary>
    internal List<Sheet> Sheets => _arranger.Sheets;

    /// <summary>Something on the canvas lies, shows or fades differently from now on.</summary>
    internal void MarkMoved() => _moved = true;

    /// <summary>Any of the sheet can be seen.</summary>
    internal bool Shows(Sheet sheet) => sheet.Opacity > 0
        && sheet.Place.IntersectsWith(SKRect.Create(Box.SizeNow.X * _density, Box.SizeNow.Y * _density));

    /// <summary>The point of a canvas in the room that the main camera sees at a pixel, if the canvas turns to it.</summary>
    internal Vector2? PointSeenAt(Vector2 pixel) => Camera.Main is { } camera ? PointOn(camera.ToRay(pixel))?.Point : null;

    /// <summary>Where a point of a canvas in the room is, in reference pixels from its upper left corner, and how it is turned there.</summary>
    public (Vector3 Position, Quaternion Rotation) FindPlace(Vector2 point)
    {
        var (position, turn) = Shape.PlaceOf(point);
        return (Transform.ToWorldPoint(position), Transform.Rotation * Angles.FromEuler(0, turn, 0));
    }

    /// <summary>Where a ray meets a canvas in the room that turns to it, and after how many metres.</summary>
    internal (Vector2 Point, float Distance)? PointOn((Vector3 Origin, Vector3 Direction) ray)
    {
        var origin = Transform.ToLocalPoint(ray.Origin);
        return Shape.Meet(origin, Transform.ToLocalPoint(ray.Origin + ray.Direction) - origin);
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
