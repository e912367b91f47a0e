using SkiaSharp;

namespace Mirevo.Engine.UI.Painting;

/// <summary>
/// What is painted together below a box. One sheet does, unless a panel inside is covered by something that comes
/// after it: that goes on a further sheet.
/// </summary>
internal sealed class Panel : IDisposable
{
    private readonly List<Sheet> _sheets = [];
    private readonly List<SKRect> _inner = [];
    private SKRect _covered;
    private int _used;

    /// <summary>From the panel's corner, without turns, to the canvas.</summary>
    public Vector2 Offset { get; private set; }

    public Vector2 Scale { get; private set; }

    /// <summary>Where its sheets are cut off.</summary>
    public SKRect Limit { get; private set; }

    public long Walk { get; private set; }

    public void Begin(long walk, Vector2 offset, Vector2 scale, SKRect limit)
    {
        (Walk, Offset, Scale, Limit) = (walk, offset, scale, limit);
        _used = 0;
        _covered = SKRect.Empty;
        _inner.Clear();
    }

    /// <summary>The sheet for something with these bounds, which is on top of all that came before.</summary>
    public Sheet SheetFor(SKRect bounds, Arranger arranger)
    {
        bool covers = false;
        foreach (var inner in _inner)
            covers |= inner.IntersectsWith(bounds);
        if (_used > 0 && !covers)
            return _sheets[_used - 1];
        _inner.Clear();
        if (_used == _sheets.Count)
            _sheets.Add(arranger.NewSheet());
        var sheet = _sheets[_used++];
        arranger.Begin(sheet, this);
        return sheet;
    }

    /// <summary>A panel inside this one took this place.</summary>
    public void AddInner(SKRect onCanvas)
    {
        if (onCanvas.IsEmpty)
            return;
        _inner.Add(FromCanvas(onCanvas));
        Cover(onCanvas);
    }

    public SKRect FromCanvas(SKRect area) => new(
        (area.Left - Offset.X) / Scale.X, (area.Top - Offset.Y) / Scale.Y,
        (area.Right - Offset.X) / Scale.X, (area.Bottom - Offset.Y) / Scale.Y);

    public SKRect ToCanvas(SKRect area) => new(
        area.Left * Scale.X + Offset.X, area.Top * Scale.Y + Offset.Y,
        area.Right * Scale.X + Offset.X, area.Bottom * Scale.Y + Offset.Y);

    /// <summary>For panels inside, whose sheets are not cut off with those of this one.</summary>
    public Clip Cut(Clip clip) => Limit == Clip.None.Area ? clip : new Clip(Limit, 0).Within(clip);

    public Clip ToCanvas(Clip clip) => new(ToCanvas(clip.Area), clip.Radius * Scale.X);

    public Matrix3x2 ToCanvas(in Matrix3x2 place) =>
        place * Matrix3x2.CreateScale(Scale) * Matrix3x2.CreateTranslation(Offset);

    /// <summary>All that it covers of the canvas, with the panels inside.</summary>
    public SKRect End()
    {
        for (int i = 0; i < _used; i++)
        {
            _sheets[i].End(Limit);
            Cover(ToCanvas(_sheets[i].Bounds));
        }
        for (int i = _sheets.Count - 1; i >= _used; i--)
        {
            _sheets[i].Dispose();
            _sheets.RemoveAt(i);
        }
        return _covered;
    }

    public void Dispose()
    {
        foreach (var sheet in _sheets)
            sheet.Dispose();
        _sheets.Clear();
    }

    private void Cover(SKRect onCanvas) =>
        _covered = _covered.IsEmpty ? onCanvas : SKRect.Union(_covered, onCanvas);
}
