using Mirevo.Engine.Drawing;
using SkiaSharp;

namespace Mirevo.Engine.UI.Painting;

/// <summary>
/// A picture of graphics that move and fade together. It is kept from frame to frame, and only what changed is painted
/// and uploaded. Lengths are reference pixels from the panel's upper left corner.
/// </summary>
/// <param name="density">Pixels in a reference pixel.</param>
internal sealed class Sheet(float density, bool isInRoom) : IDisposable
{
    private readonly Damage _damage = new();
    private readonly SheetChanges _changes = new(density);
    private SheetPixels? _pixels;
    private PlainFill? _plain;
    private List<Graphic> _graphics = [];
    private List<Graphic> _before = [];
    private SKRectI _area;
    private long _walk;

    /// <summary>All that lies on it.</summary>
    public SKRect Bounds { get; private set; }

    /// <summary>Null for a plain colour.</summary>
    public Texture? Texture => _plain is { } plain ? plain.Texture : _pixels?.Texture;

    /// <summary>From the sheet to its canvas, after the scale.</summary>
    public Vector2 Offset { get; set; }

    public Vector2 Scale { get; set; }

    public float Opacity { get; set; }

    /// <summary>Tints the pixels, or fills the sheet if it has none. Not multiplied by its alpha.</summary>
    public Vector4 Colour
    {
        get
        {
            var colour = _plain?.Colour ?? SKColors.White;
            return new Vector4(colour.Red, colour.Green, colour.Blue, colour.Alpha * Opacity) / 255;
        }
    }

    /// <summary>The sheet on the canvas, in pixels.</summary>
    public SKRect Place
    {
        get
        {
            // Text stays sharp only where the sheet's pixels are the screen's.
            var corner = Offset * density;
            if (Scale == Vector2.One)
                corner = new Vector2(MathF.Round(corner.X), MathF.Round(corner.Y));
            var area = _pixels?.Area ?? _area;
            return new SKRect(
                corner.X + area.Left * Scale.X, corner.Y + area.Top * Scale.Y,
                corner.X + area.Right * Scale.X, corner.Y + area.Bottom * Scale.Y);
        }
    }

    /// <summary>Starts to collect what lies on the sheet now.</summary>
    public void Begin(long walk)
    {
        (_graphics, _before) = (_before, _graphics);
        _graphics.Clear();
        _changes.Clear();
        _walk = walk;
        Bounds = SKRect.Empty;
    }

    public void Add(Graphic graphic, in Matrix3x2 matrix, SKRect bounds, Clip clip)
    {
        var before = graphic.Placement;
        if (before.Sheet != this)
            before.Sheet?.Repaint(before.Bounds);
        var now = new Placement(this, matrix, graphic.Box.SizeNow, clip, bounds, _graphics.Count, _walk);
        _changes.Compare(before, now);
        graphic.Placement = now;
        _graphics.Add(graphic);
        Bounds = _graphics.Count == 1 ? bounds : SKRect.Union(Bounds, bounds);
    }

    /// <summary>Finds out what must be painted after the collecting.</summary>
    /// <param name="limit">Nothing outside of it can be seen.</param>
    public void End(SKRect limit)
    {
        foreach (var graphic in _before)
        {
            if (graphic.Placement.Sheet != this || graphic.Placement.Walk == _walk)
                continue;
            _changes.Remove(graphic.Placement);
            graphic.Placement = default;
        }
        _plain = _graphics is [var only] ? only.Plain : null;
        Bounds = Bounds.CutTo(limit);
        _area = Bounds.ToPixels(density);
        if (_pixels is null)
            return;
        if (!_pixels.Fits(_area) || _plain is not null)
        {
            DropPixels();
            return;
        }
        if (_changes.Way is var way && way != default)
        {
            _pixels.Move(way);
            _damage.Move(way, _pixels.Area);
        }
        _changes.AddTo(_damage);
    }

    public void Repaint(SKRect part) => _damage.Add(part, density, default);

    /// <summary>Paints and uploads what changed.</summary>
    public void Paint()
    {
        if (_plain is not null || _area.IsEmpty)
            return;
        if (_pixels is null)
        {
            _pixels = new SheetPixels(_area, isInRoom);
            _damage.Add(_area);
        }
        foreach (var part in _damage.Parts)
            _pixels.Paint(SKRectI.Intersect(part, _pixels.Area), density, _graphics);
        _pixels.Finish();
        _damage.Clear();
    }

    public void Dispose()
    {
        foreach (var graphic in _graphics)
        {
            if (graphic.Placement.Sheet == this)
                graphic.Placement = default;
        }
        DropPixels();
    }

    private void DropPixels()
    {
        _pixels?.Dispose();
        _pixels = null;
        _damage.Clear();
    }
}
