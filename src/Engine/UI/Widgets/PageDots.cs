/*
 * Paints a row of dots, one for each page, the current one longer and in the accent colour. Count
 * marks a resize because the width depends on it; Page marks only a change, since the row is
 * equally wide whichever page is current.
 */
using Mirevo.Engine.UI.Theme;
using SkiaSharp;

namespace Mirevo.Engine.UI.Widgets;

/// <summary>Which of several pages shows.</summary>
public sealed class PageDots : Graphic
{
    private const float Dot = 8;
    private const float Current = 22;

    private int _count = 1;
    private int _page;

    public int Count
    {
        get => _count;
        set
        {
            _count = value;
            MarkResized();
        }
    }

    /// <summary>From 0.</summary>
    public int Page { get => _page; set => Change(ref _page, value); }

    /// <summary>
    /// Three pages take three dots, two gaps and the extra 14 of the current one: 38 plus the gaps.
    /// </summary>
    public override float ContentWidth => Count * (Dot + Space.Tiny) - Space.Tiny + Current - Dot;

    public override float ContentHeight(float width) => Dot;

    public override void Paint(SKCanvas canvas, SKRect bounds)
    {
        using var paint = new SKPaint { IsAntialias = true };
        float at = 0;
        for (int i = 0; i < Count; i++)
        {
            float width = i == Page ? Current : Dot;
            paint.Color = i == Page ? Palette.Accent : Palette.ControlLine;
            float left = Box.IsRightToLeft ? bounds.Right - at - width : at;
            canvas.DrawRoundRect(left, bounds.MidY - Dot / 2, width, Dot, Dot / 2, Dot / 2, paint);
            at += width + Space.Tiny;
        }
    }
}
