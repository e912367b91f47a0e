using Mirevo.Engine.Drawing;
using SkiaSharp;

namespace Mirevo.Engine.UI.Painting;

/// <summary>The painted pixels of a sheet, here and on the graphics card.</summary>
internal sealed class SheetPixels : IDisposable
{
    private readonly SKBitmap _bitmap;
    private readonly SKCanvas _canvas;
    private bool _moved;

    /// <param name="area">In pixels from the panel's upper left corner.</param>
    public SheetPixels(SKRectI area, bool isInRoom)
    {
        Area = area;
        _bitmap = new SKBitmap(new SKImageInfo(area.Width, area.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        _canvas = new SKCanvas(_bitmap);
        Texture = new Texture(area.Width, area.Height) { HasMipmaps = isInRoom };
    }

    public SKRectI Area { get; }

    public Texture Texture { get; }

    /// <summary>There is room for that, and not far too much.</summary>
    public bool Fits(SKRectI area) =>
        Area.Contains(area) && Area.Width * Area.Height <= 2 * area.Width * area.Height;

    /// <summary>Moves the picture; what comes in at the edges must be painted.</summary>
    public void Move(SKPointI way)
    {
        // Whole rows in one go: what is carried round the edge lies in a strip that is painted anew.
        int bytes = way.Y * _bitmap.RowBytes + way.X * 4;
        var pixels = _bitmap.GetPixelSpan();
        int count = Math.Max(0, pixels.Length - Math.Abs(bytes));
        if (bytes > 0)
            pixels[..count].CopyTo(pixels[(pixels.Length - count)..]);
        else
            pixels[(pixels.Length - count)..].CopyTo(pixels);
        _moved = true;
    }

    /// <summary>Paints a part anew with all that touches it.</summary>
    public void Paint(SKRectI part, float density, List<Graphic> graphics)
    {
        if (part.IsEmpty)
            return;
        _canvas.Save();
        _canvas.Translate(-Area.Left, -Area.Top);
        _canvas.ClipRect(part);
        _canvas.Clear();
        _canvas.Scale(density);
        foreach (var graphic in graphics)
        {
            if (graphic.Placement.Bounds.ToPixels(density).IntersectsWith(part))
                Paint(graphic);
        }
        _canvas.Restore();
        if (!_moved)
            Upload(part);
    }

    /// <summary>After all parts are painted.</summary>
    public void Finish()
    {
        if (_moved)
            Upload(Area);
        _moved = false;
    }

    public void Dispose()
    {
        _canvas.Dispose();
        _bitmap.Dispose();
        Texture.Dispose();
    }

    private void Paint(Graphic graphic)
    {
        int before = _canvas.Save();
        graphic.Placement.Clip.Apply(_canvas);
        var matrix = graphic.Placement.Matrix.ToSkia();
        _canvas.Concat(in matrix);
        try
        {
            graphic.Paint(_canvas, graphic.Box.Area);
        }
        catch (Exception error) when (!graphic.World.StopsOnErrors)
        {
            Log.Error("Interface", $"{graphic} could not be painted", error);
        }
        _canvas.RestoreToCount(before);
    }

    private void Upload(SKRectI part)
    {
        part.Offset(-Area.Left, -Area.Top);
        nint first = _bitmap.GetPixels() + part.Top * _bitmap.RowBytes + part.Left * 4;
        Texture.Write(part, first, _bitmap.RowBytes);
    }
}
