using SkiaSharp;

namespace Mirevo.Engine.UI.Typography;

/// <summary>Glyphs side by side in one font, style and direction.</summary>
internal sealed class GlyphRun
{
    private SKTextBlob? _blob;

    /// <summary>From the upper left corner of the text.</summary>
    public float Left { get; set; }

    public required float Width { get; init; }

    public required SpanStyle Style { get; init; }

    public required SKFont Font { get; init; }

    public required ushort[] Glyphs { get; init; }

    /// <summary>From the run's left and the line's baseline.</summary>
    public required SKPoint[] Places { get; init; }

    /// <summary>In the order of the text, the end included. In Arabic they go from right to left.</summary>
    public required CaretStop[] Stops { get; init; }

    /// <summary>How deep the run is nested in text of other directions; odd runs read from right to left.</summary>
    public required int Level { get; init; }

    /// <summary>White space at the end of a line, which may hang out of the box.</summary>
    public bool Hangs { get; init; }

    public int Start => Stops[0].Index;

    public int End => Stops[^1].Index;

    public float Right => Left + Width;

    /// <summary>Where a caret before the character stands.</summary>
    public float XOf(int index)
    {
        int stop = Stops.Length - 1;
        while (stop > 0 && Stops[stop].Index > index)
            stop--;
        return Left + Stops[stop].X;
    }

    public void Paint(SKCanvas canvas, float baseline, SKPaint paint)
    {
        if (Glyphs.Length == 0 || Hangs)
            return;
        canvas.DrawText(_blob ??= MakeBlob(), Left, baseline, paint);
        if (Style.Underlined)
            canvas.DrawRect(Left, baseline + Font.Size * 0.12f, Width, Math.Max(1, Font.Size / 16), paint);
    }

    private SKTextBlob? MakeBlob()
    {
        using var builder = new SKTextBlobBuilder();
        builder.AddPositionedRun(Glyphs, Font, Places);
        return builder.Build();
    }
}
